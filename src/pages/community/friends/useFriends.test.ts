/*
 * Exercises the friends page's state on a test platform that is made anew for each test. A test
 * logs somebody in, or leaves them a guest, opens the page, calls its functions, and checks the
 * lists, the toasts and the recorded calls. Answers to prompts and confirmations are queued first
 * and used up in order by the calls that follow.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { useFriends } from './useFriends'

let phone: TestPlatform
beforeEach(() => void (phone = createTestPlatform()))

const open = () => openTestPage(useFriends).state
const toasts = () => phone.seen.filter((what) => what.startsWith('toast'))

it('finds a neighbour, who becomes a friend with an alias, then a blocked one', async () => {
  await phone.login('sora')
  const page = open()
  page.keyword.value = ' 大刘 '
  await page.search()
  await page.add(page.found.value[0]!)
  expect(page.found.value).toMatchObject([{ name: '大刘', friendStatus: 'accepted' }])

  phone.answers.prompt.push(null, '修车的刘哥')
  // This call meets the null, which leaves the name as it was. The next one gets the alias.
  await page.editAlias(page.friends.value[0]!)
  expect(page.friends.value).toMatchObject([{ name: '大刘' }])
  await page.editAlias(page.friends.value[0]!)
  expect(page.friends.value).toMatchObject([{ name: '修车的刘哥', rawName: '大刘' }])

  phone.answers.prompt.push('13800001234')
  await page.editAlias(page.friends.value[0]!)
  // No answer is queued for the prompt that follows. It only has to show that the field starts
  // with the full number, while the list shows it masked.
  const prompt = vi.spyOn(phone.platform.feedback, 'prompt')
  await page.editAlias(page.friends.value[0]!)
  expect(page.friends.value).toMatchObject([{ name: '138****1234' }])
  expect(prompt).toHaveBeenCalledWith(expect.objectContaining({ initial: '13800001234' }))

  // The refusal goes to the first block, which changes nothing. The second block and the removal
  // get one yes each.
  phone.answers.confirm.push(false, true, true)
  await page.block(page.friends.value[0]!)
  expect(page.friends.value).toMatchObject([{ friendStatus: 'accepted' }])
  await page.block(page.friends.value[0]!)
  expect(page.friends.value).toMatchObject([{ friendStatus: 'blocked' }])
  await page.remove(page.friends.value[0]!)
  expect(page.friends.value).toEqual([])
  // Removing repeats the search too, so the row that was found goes back to "none" under the raw
  // name.
  expect(page.found.value).toMatchObject([{ name: '大刘', friendStatus: 'none' }])
  expect(toasts()).toEqual(['toast 已添加好友'])
})

it('finds a neighbour by a number that was copied from another phone', async () => {
  await phone.login('sora')
  const page = open()
  // useFriends only trims these words, so the prefix and the hyphens reach searchMembers as they
  // are.
  page.keyword.value = '+86 138-0000-1234'
  await page.search()
  expect(page.found.value).toMatchObject([{ mobile: '138****1234' }])
})

it('says when nobody has that name, until the search is cleared', async () => {
  await phone.login('sora')
  const page = open()
  page.keyword.value = '没有这个人'
  await page.search()
  expect(page.isNobody.value).toBe(true)

  // The answer comes too late.
  page.keyword.value = '大刘'
  const late = page.search()
  // Clearing starts a newer load while the search still runs, and the older answer must not fill
  // the list again.
  page.clearSearch()
  await late
  expect([page.isNobody.value, page.found.value]).toEqual([false, []])
})

it('keeps the list when the next one fails to come', async () => {
  await phone.login('xiaomei')
  const page = open()
  // The first load starts with the page and isn't awaited by open().
  await vi.waitFor(() => expect(page.friends.value).toHaveLength(2))
  phone.service.next({ action: 'member_friend/list', error: '系统繁忙' })
  await page.reload()
  expect([page.friends.value.length, toasts()]).toEqual([2, ['toast 系统繁忙']])

  phone.service.expire()
  // The text of this error must not show: an ended session asks the member to log in instead.
  phone.service.next({ action: 'qm-auth-co/syncSession', error: 'token expired' })
  await page.reload()
  expect(toasts().at(-1)).toBe('toast 请登录')
})

it('asks for words before it searches, and guests to log in', async () => {
  const page = open()
  page.keyword.value = '  '
  await page.search()
  page.keyword.value = '小梅'
  await page.search()
  expect(toasts()).toEqual(['toast 请输入搜索关键词', 'toast 请登录'])
  // A guest causes no call at all, neither by opening the page nor by searching.
  expect([page.emptyText.value, phone.service.calls]).toEqual(['请登录', []])
})
