/*
 * Runs useComments on a test page, with the backend's replies and the user's answers queued
 * beforehand. The cases cover how the address chooses item and tab, how the two lists load apart
 * from each other, and how members edit or delete a comment of their own. What the user got to see
 * is read from phone.seen.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { useComments } from './useComments'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

async function open(query: Record<string, string>) {
  const { state } = openTestPage(useComments, query)
  // Waits for the list of the active tab alone; the other may still be loading when this returns.
  await vi.waitFor(() => expect(state.state.value).not.toBe('loading'))
  return state
}

describe('opening', () => {
  it.each([
    [{ items_id: '1002', tab: 'REVIEW' }, 'review', [3, 3]],
    [{ id: '1002' }, 'consult', [3, 3]],
    [{}, 'consult', [0, 0]],
  ])('%j shows the tab %s', async (query, tab, counts) => {
    const { activeTab, consultCount, reviewCount } = await open(query)
    expect(activeTab.value).toBe(tab)
    await vi.waitFor(() => expect([consultCount.value, reviewCount.value]).toEqual(counts))
    // Without an item the counts of 0 must come from the page itself, not from a request.
    if (!('id' in query) && !('items_id' in query)) expect(phone.service.calls).toEqual([])
  })

  it('shows one list when the other fails, and tries that again', async () => {
    // Meant for one call only, so the retry below gets the normal list.
    phone.service.next({ action: 'items/items_consult', error: '出错了' })
    const { state, retry, consults, reviews } = await open({ id: '1002' })
    await vi.waitFor(() => expect(reviews.value).toHaveLength(3))
    // The consult tab is active, so the state is that of the failed list although the reviews have
    // come.
    expect(state.value).toBe('error')
    await retry()
    expect(consults.value).toHaveLength(3)
  })
})

describe("a member's own comment", () => {
  // The login has to come before the page opens, because the list is fetched on opening and tells
  // which comments are the member's.
  async function openOwn() {
    await phone.login('xiaomei')
    const state = await open({ id: '1002' })
    const own = () => state.consults.value.find(({ user }) => user === '小梅')
    return { ...state, own, manage: () => state.openActions(own()!) }
  }

  it('shows its new text, also when the backend only nods', async () => {
    const { own, manage } = await openOwn()
    phone.service.next({ action: 'items/items_consult_edit', data: { consult: null } })
    // Index 0 of the sheet is edit and 1 is delete. There are two answers because the comment is
    // managed twice.
    phone.answers.actionSheet.push(0, 0)
    // The first text is saved without its outer spaces. The second is blank: it brings a message
    // and leaves the comment as it was.
    phone.answers.prompt.push(' 还能便宜吗？ ', '  ')
    await manage()
    expect(own()).toMatchObject({ content: '还能便宜吗？', canEdit: true })
    await manage()
    expect(phone.seen.at(-1)).toBe('toast 请输入评论内容')
    expect(own()?.content).toBe('还能便宜吗？')
  })

  // Without a usable count in the reply the page counts for itself, 3 - 1 = 2. A count that the
  // backend sends wins, even 9.
  it.each([
    [{}, 2],
    [{ consult_count: null }, 2],
    [{ consult_count: 9 }, 9],
  ])('goes, and the item page hears the count: %j', async (data, count) => {
    const heard = vi.fn()
    phone.platform.bus.on('used-comment-updated', heard)
    const { own, manage, consultCount } = await openOwn()
    phone.service.next({ action: 'items/items_consult_delete', data })
    phone.answers.actionSheet.push(1)
    phone.answers.confirm.push(true)
    await manage()
    expect(own()).toBeUndefined()
    expect(consultCount.value).toBe(count)
    // The id goes out as a number, although the address held it as text, and the event is sent
    // just once.
    expect(heard).toHaveBeenCalledExactlyOnceWith({ itemsId: 1002, count })
  })

  it('stays when the backend refuses, whose reason shows', async () => {
    const { own, manage } = await openOwn()
    phone.service.next({ action: 'items/items_consult_delete', error: '评论不存在或已删除' })
    phone.answers.actionSheet.push(1)
    phone.answers.confirm.push(true)
    await manage()
    expect(phone.seen.at(-1)).toBe('toast 评论不存在或已删除')
    expect(own()).toBeDefined()
  })
})

// Nobody logs in here, and not even an action sheet may open.
it("somebody else's comment offers nothing", async () => {
  const { consults, openActions } = await open({ id: '1002' })
  await openActions(consults.value[0]!)
  expect(phone.seen).toEqual([])
})
