/*
 * Runs the review list and the review form in a test page against a simulated platform, whose
 * service, pickers and action sheet take their answers from queues the tests fill beforehand. The
 * list test compares counts given by the backend with counts made from the rows. The form tests
 * start from a logged-in member with one draft, then follow its photos and text through uploading,
 * saving and failing. They judge the outcome by the calls the service received and by the toasts
 * and page changes in `phone.seen`.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { useReviewForm } from './useReviewForm'
import { useReviewList } from './useReviewList'

let phone: TestPlatform
// A new platform for each test keeps queued answers and recorded calls from reaching the next one.
beforeEach(() => {
  phone = createTestPlatform()
})

it('sorts reviews by their stars, and counts what the backend has not counted', async () => {
  const scores = [5, 4, 3.5, 2, 1.5, 0]
  const list = scores.map((geval_scores, geval_id) => ({ geval_id: geval_id + 1, geval_scores }))
  // Only `good` has a usable number, and it wins over the two rows that fit (5 and 4). The null
  // and zero counts fall back to the rows: six in all, three normal (3.5, 2 and 0) and one bad
  // (1.5).
  const counts = { count: null, all: null, good: 7, normal: 0, bad: null }
  phone.service.next({ action: 'items/items_evaluate', data: { list, ...counts } })
  const { state } = openTestPage(() => useReviewList(5005))
  await vi.waitFor(() => expect(state.state.value).toBe('done'))
  expect(state.tabs.value.map(({ name }) => name)).toEqual(['全部 6', '好评 7', '中评 3', '差评 1'])
  state.active.value = 'normal'
  expect(state.reviews.value.map(({ score }) => score)).toEqual([3.5, 2, 0])
})

describe('the review of an order', () => {
  async function open() {
    await phone.login()
    const { state } = openTestPage(() => useReviewForm(6005))
    await vi.waitFor(() => expect(state.drafts.value).toHaveLength(1))
    // Reloading the order keeps this same draft, found by its `recId`, so the tests can go on
    // reading it after a failed submit.
    return { ...state, draft: state.drafts.value[0]! }
  }
  const sent = () => phone.service.calls.filter(({ action }) => action === 'member_evaluate/save')

  it('takes the photos along that are still on their way, and is sent once', async () => {
    const { draft, addMedia, submit } = await open()
    phone.answers.actionSheet.push(0)
    phone.answers.pickImages.push(['a.jpg', 'b.jpg'])
    // `addMedia` resolves once the photos are picked, not when they are up. The delay keeps the
    // first one on its way while both submits begin.
    phone.service.next({ action: 'member_evaluate/save_img', delay: 30 })
    await addMedia(draft)
    Object.assign(draft, { score: 4, content: '背着舒服', anonymous: true })
    await Promise.all([submit(), submit()])

    expect(sent()).toHaveLength(1)
    const { items, ...fields } = sent()[0]!.fields
    expect(fields).toMatchObject({ order_id: '6005', store_desccredit: '5' })
    expect(JSON.parse(String(items))).toEqual({
      60051: {
        ...{ score: 4, comment: '背着舒服', anony: 1 },
        evaluate_image: [1, 2].map(() => ({ file_name: expect.any(String), file_type: 'image' })),
      },
    })
    expect(phone.seen.slice(-2)).toEqual([
      'toast 评价提交成功',
      'replace /pages/mall/orders/orders?state_type=5',
    ])
  })

  it('waits for the member when a photo is lost, and keeps what was written', async () => {
    const { draft, addMedia, submit } = await open()
    phone.answers.actionSheet.push(0)
    phone.answers.pickImages.push(['a.jpg', 'b.jpg', 'c.jpg'])
    phone.service.next({ action: 'member_evaluate/save_img' })
    // This answer makes the second upload fail, so the third photo is not tried. `uploading` goes
    // from 3 to 2 to 0, and one photo stays.
    phone.service.next({
      action: 'member_evaluate/save_img',
      data: { file_name: '', file_path: '' },
    })
    await addMedia(draft)
    draft.content = '背着舒服'
    await submit()
    expect(phone.seen.at(-1)).toBe('toast 图片/视频上传失败')
    expect(sent()).toEqual([])
    expect(draft).toMatchObject({ content: '背着舒服', uploading: 0, media: [{}] })
  })

  it('has room for five', async () => {
    const { draft, addMedia, submit } = await open()
    phone.answers.actionSheet.push(0)
    phone.answers.pickImages.push(['1', '2', '3', '4', '5', '6'])
    // Six are picked but five are taken. The second call finds no room, even with uploads still
    // under way, and stops before the action sheet.
    await addMedia(draft)
    await addMedia(draft)
    expect(phone.seen.at(-1)).toBe('toast 最多上传 5 个图片/视频')
    phone.service.next({ action: 'member_evaluate/save', error: '系统繁忙' })
    await submit()
    expect(draft.media).toHaveLength(5)
    expect(phone.seen.at(-1)).toBe('toast 系统繁忙')
  })

  it('asks after the order when it is refused: a lost answer may have stored the review', async () => {
    const { draft, drafts, state, loadFailure, submit } = await open()
    draft.content = '背着舒服'
    phone.service.next({ action: 'member_evaluate/save', error: '系统繁忙' })
    await submit()
    expect([state.value, drafts.value[0]?.content]).toEqual(['done', '背着舒服'])

    // After the lost answer the form still stands. The next submit is refused, and asking after
    // the order then shows that it can't be reviewed any more.
    phone.service.next({ action: 'member_evaluate/save', lose: true })
    await submit()
    expect(state.value).toBe('done')
    await submit()
    expect([state.value, loadFailure.value]).toEqual(['error', '这个订单现在不能评价'])
  })
})
