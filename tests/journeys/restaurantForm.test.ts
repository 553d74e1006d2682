/*
 * Logs in on a Korean phone, adds a menu with one dish and a closed day to an existing restaurant,
 * saves, and opens the form again to find them. The dish is filled in while its menu is still
 * open, so it has to be added before the menu is saved.
 */
import { expect, test } from 'vitest'
import { serveApp } from '../support/browser'

const app = await serveApp()

test('a host adds a menu and a closed day to her restaurant, and finds them again', async () => {
  const form = '/pages/publish/pension/form?mode=edit&items_id=2008'
  const login = `#/pages/account/login?returnUrl=${encodeURIComponent(form)}`
  const page = await app.openPhone(login, { locale: 'ko-KR' })
  // The same name can stand on several layers at once, and a click on more than one match is
  // refused; the last one in the document is taken.
  const button = (name: string | RegExp) => page.getByRole('button', { name }).last()
  const sheet = (name: string) => page.getByRole('dialog', { name })
  const type = async (amount: string) => {
    for (const digit of amount) await button(digit).click()
    await button('금액 적용').click()
  }
  async function pickPicture(label: RegExp) {
    const dialog = page.waitForEvent('filechooser')
    await button(label).click()
    await (await dialog).setFiles('public/static/logo.png')
  }
  await page.getByLabel('아이디', { exact: true }).fill('haneul')
  await page.getByLabel('비밀번호', { exact: true }).fill('kelmo123')
  await page.getByRole('checkbox').check()
  await button('로그인').click()

  await button('패키지 메뉴 추가').click()
  await page.getByLabel('패키지 메뉴명').fill('냉면 두 그릇')
  await button(/^패키지 금액/).click()

  // Back closes the keypad, and the menu that lies below it stays
  await page.goBack()
  await sheet('패키지 금액').waitFor({ state: 'detached' })
  expect(await page.getByLabel('패키지 메뉴명').inputValue()).toBe('냉면 두 그릇')
  await button(/^패키지 금액/).click()
  await type('56')
  await pickPicture(/^패키지 사진/)

  await button('구성 메뉴 추가').click()
  await page.getByLabel('구성 메뉴명').fill('물냉면')
  await button(/^표시 금액/).click()
  await type('28')
  await pickPicture(/^구성 메뉴 사진/)
  // pickPicture returns once the file is handed over, not when it has been dealt with, so this
  // waits until nothing on the page is marked busy.
  await expect.poll(() => page.locator('[aria-busy="true"]').count()).toBe(0)
  await button('구성 메뉴 추가').click()
  await button('패키지 저장').click()

  await button('날짜 추가').click()
  await button('다음 달').click()
  const now = new Date()
  // In December the month becomes 12, which Date carries over into January. The Swedish format
  // gives year-month-day, as the calendar's labels have it.
  const day = new Date(now.getFullYear(), now.getMonth() + 1, 15).toLocaleDateString('sv')
  await page.getByLabel(day).click()
  await button('예약 불가').click()
  await button('날짜 설정 저장').click()

  await button('수정 저장').click()
  await page.getByText('등록 완료').waitFor()
  await page.getByText('등록 완료').waitFor({ state: 'detached' })

  await page.goto(`${app.address}#${form}`)
  await page.getByText('냉면 두 그릇').waitFor()
  await page.getByText('· 물냉면 ¥ 28').waitFor()
  await page.getByText(day).waitFor()
  await page.getByText('예약 불가').waitFor()
})
