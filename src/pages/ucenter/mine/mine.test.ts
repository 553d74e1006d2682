/*
 * Runs the tab's composables on a test platform whose service can delay, fail or drop an answer,
 * and which records calls and what was seen. The first tests follow loading through a change of
 * member, failures and the stored copy; the later ones follow the entries to the pages they open.
 * Most start with a login, then open the tab, whose first showing begins the load.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { endMember } from '~/common/memberSession'
import {
  drawerQuickItems,
  drawerRows,
  orderItems,
  serviceCards,
  walletItems,
  type MineEntry,
} from './entries'
import { latestPublished } from './parts'
import { useMine } from './useMine'
import { useOpening } from './useOpening'

let phone: TestPlatform
// Each test gets its own platform, so that no login, stored parts or recorded calls carry over.
beforeEach(() => {
  phone = createTestPlatform()
})

const openTab = () => openTestPage(useMine).state
type Tab = ReturnType<typeof openTab>
/**
 * Applications are fetched only after the summary's call is over, so their presence shows that
 * loading got past it.
 */
const isThrough = (tab: Tab) => vi.waitFor(() => expect(tab.parts.value.applications).toBeDefined())
const summary = 'member_index/index'

test('answers for the last member never show', async () => {
  await phone.login('xiaomei')
  phone.service.next({ action: summary, delay: 60 })
  const tab = openTab()
  // The call must be on its way before the logout, or there would be no late answer to turn away.
  await vi.waitFor(() => expect(phone.service.calls.map(({ action }) => action)).toContain(summary))
  phone.platform.bus.emit('account-logout')
  await phone.login('sora')
  phone.platform.bus.emit('account-login')
  // The events only empty the tab and show who is logged in; they fetch nothing. So the new name
  // is there while the parts are still {}.
  expect([tab.profile.value.name, tab.parts.value]).toEqual(['소라', {}])

  await tab.load()
  // 80 ms outlast the delay of 60, so the first member's summary has arrived by now and would show
  // if it were taken.
  await new Promise((resolve) => setTimeout(resolve, 80))
  expect(tab.parts.value.summary?.orderNoPayCount).toBe(0)
  expect(latestPublished(tab.parts.value)).toEqual([])
})

test('one failing call leaves the rest, and what was known of it', async () => {
  await phone.login('xiaomei')
  const tab = openTab()
  await isThrough(tab)
  const before = tab.parts.value
  phone.service.next({ action: 'member_lesson/host_posts', error: '系统繁忙' })
  await tab.load()
  // Each answer makes a new object, so another identity proves that the second load put something
  // in. Equal contents then prove that the failed part kept its earlier value.
  expect(tab.parts.value).not.toBe(before)
  expect(tab.parts.value).toEqual(before)
  // One answer is enough to keep the failure quiet.
  expect(phone.seen.join()).not.toContain('toast')

  // The next time they stand there before any answer. Nobody else sees them.
  phone.service.next({ action: '*', times: 50, drop: true })
  // With every call dropped, what shows can only come from what the load before has stored.
  const again = openTab()
  await vi.waitFor(() => expect(again.parts.value).toEqual(before))
  // The summary and all twelve loaders fail, yet the member is told once, after the last of them.
  await vi.waitFor(() =>
    expect(phone.seen.filter((each) => each.startsWith('toast'))).toHaveLength(1),
  )
  // Stored parts hold texts of the language they were saved in, so under another one they are left
  // aside.
  phone.setLocale('ko')
  expect(openTab().parts.value).toEqual({})
  endMember()
  expect(phone.stored.keys().join()).not.toContain('MINE_PAGE_CACHE')
})

// Needs no waiting: without a session, load empties the tab and returns before its first await.
test('a guest asks for nothing and sees nothing', () => {
  const tab = openTab()
  expect([tab.hasLogin.value, tab.parts.value, phone.service.calls]).toEqual([false, {}, []])
})

const tools = '/pages/mall/member-tools/member-tools?mode='
const orders = '/pages/mall/orders/orders?'
const content = '/pages/ucenter/my-content/list?mode='
/**
 * The pairs hold where a guest gets to, then where a member does; here both are the same.
 */
const forAll = (page: string) => [page, page]

test('every entry leads to its page; guests log in first where it is a member’s', async () => {
  // Empty parts are enough, as the addresses don't depend on them. Only the two seller items are
  // missing, and the last test looks at those.
  const all: MineEntry[] = [
    ...walletItems({}),
    ...orderItems({}),
    ...serviceCards({}),
    ...drawerQuickItems(),
    ...drawerRows(),
  ]
  const opened = async (entry: MineEntry) => {
    const { state } = openTestPage(useOpening)
    // Opened beforehand, so that the check after the tap shows that the entry closed it.
    state.drawerVisible.value = true
    await state.open(entry)
    expect(state.drawerVisible.value).toBe(false)
    await vi.waitFor(() => expect(phone.seen.at(-1)).toMatch(/^(open|sheet) /))
    // Emptying what was seen keeps one entry's page from passing for the next one's. The address
    // is decoded because the login page carries it encoded: a guest's tap on the cart ends as
    // "login /pages/mall/cart/cart".
    return decodeURIComponent(phone.seen.splice(0).at(-1) ?? '')
      .replace('open ', '')
      .replace('/pages/account/login?returnUrl=', 'login ')
  }
  const leadsTo: Record<string, string[]> = {}
  for (const entry of all) leadsTo[entry.key] = [await opened(entry)]
  await phone.login('xiaomei')
  for (const entry of all) leadsTo[entry.key]?.push(await opened(entry))

  const forMembers = (page: string) => [`login ${page}`, page]
  // Compares only the entries named here; the others must merely open something and close the
  // drawer.
  expect(leadsTo).toMatchObject({
    points: forMembers(`${tools}points`),
    wallet: forMembers(`${tools}predeposit`),
    '2': forMembers(`${orders}state_type=2`),
    refund_return: forMembers(`${orders}state_type=refund_return`),
    car: forMembers('/pages/usedCar/manage'),
    group: forMembers(`${content}joinedCafes`),
    review: forMembers('/pages/ucenter/used-reviews/list'),
    recent: forAll('/pages/ucenter/history/history'),
    cart: forMembers('/pages/mall/cart/cart'),
    address: forMembers('/pages/mall/address/address'),
    accountSecurity: forMembers('/pages/ucenter/settings/settings?type=security'),
    general: forAll('/pages/ucenter/settings/settings?type=general'),
    languageSettings: forAll('sheet 朝鲜语 · 한국어 / 简体中文'),
    contentSettings: forAll('sheet 全部 / 只看中文 / 只看朝鲜语'),
    theme: forAll('sheet 跟随系统 / 浅色 / 深色'),
    safetyManage: forAll('/pages/ucenter/safety/safety'),
    reports: forAll('/pages/ucenter/safety/safety?mode=reports'),
    browseHistory: forMembers(`${tools}recent`),
    about: forAll('/pages/ucenter/about/about'),
  })
})

test('only who sells in the shop finds the way to its orders', async () => {
  await phone.login('wangshifu')
  const tab = openTab()
  await isThrough(tab)
  expect(
    orderItems(tab.parts.value)
      .slice(5)
      .map(({ page }) => page),
  ).toEqual([`${orders}scope=seller`, `${orders}scope=seller&view=items`])
})
