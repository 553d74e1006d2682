/*
 * Runs `useCommentActions` on a test page as a logged-in member, with two own comments, a count of
 * 40 and mocked calls. The tests follow a comment through writing, failing, mending and removing,
 * and compare list, count, draft and toasts after each step.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { useCommentActions, type ManagedComment } from './useCommentActions'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login('xiaomei')
})

const own = (id: number, content: string): ManagedComment => ({
  id,
  content,
  canEdit: true,
  canDelete: true,
  viewerIsOwner: true,
})

function openComments() {
  const list = ref([own(2, '二'), own(1, '一')])
  const count = ref(40)
  // The replies tell as little as they may: a count of 0 makes the composable reckon from its own
  // 40, and an edit without a comment makes it keep the typed text.
  const calls = {
    add: vi.fn(async (content: string) => ({ comment: own(3, content), count: 0 })),
    edit: vi.fn(async () => ({ comment: null })),
    remove: vi.fn(async () => ({ count: 0 })),
  }
  const onCount = vi.fn()
  const { state } = openTestPage(() =>
    useCommentActions<ManagedComment>({
      change: (edit) => void (list.value = [...edit(list.value)]),
      count,
      calls,
      onCount,
    }),
  )
  return { list, count, calls, onCount, ...state }
}

test('a comment is written once, comes first and counts', async () => {
  const { draft, submit, list, count, calls, onCount } = openComments()
  await submit()
  expect(phone.seen).toEqual(['toast 请输入评论内容'])
  draft.value = ' 三 '
  // The second call comes while the first is still busy and has to be dropped, or the comment
  // would be sent twice.
  await Promise.all([submit(), submit()])
  expect(calls.add).toHaveBeenCalledExactlyOnceWith('三')
  expect(list.value.map(({ id }) => id)).toEqual([3, 2, 1])
  expect([draft.value, count.value]).toEqual(['', 41])
  expect(onCount).toHaveBeenCalledExactlyOnceWith(41)
})

test('a text that could not be sent stays in the field', async () => {
  const { draft, submit, calls, count } = openComments()
  calls.add.mockRejectedValueOnce(new Error('系统繁忙'))
  draft.value = '三'
  await submit()
  expect(phone.seen).toEqual(['toast 系统繁忙'])
  expect([draft.value, count.value]).toEqual(['三', 40])
})

test('the field takes the text of a comment, until it is mended or gone', async () => {
  const { openActions, editing, draft, submit, cancelEdit, list, onCount } = openComments()
  const [second, first] = list.value
  // Answers for the three menus below, in order: edit the first comment, edit the second, delete
  // the second.
  phone.answers.actionSheet.push(0, 0, 1)
  draft.value = '还没写完'
  await openActions(first!)
  expect([editing.value, draft.value]).toEqual([1, '一'])
  draft.value = '一！'
  await submit()
  expect(list.value[1]).toEqual(own(1, '一！'))
  // Saving ends the edit and gives the field back the new comment that had been put aside.
  expect([editing.value, draft.value]).toEqual([0, '还没写完'])
  expect(onCount).not.toHaveBeenCalled()

  // The second comment is in the field when it is deleted, so removing it has to end the edit as
  // well.
  await openActions(second!)
  phone.answers.confirm.push(true)
  await openActions(second!)
  expect(list.value).toHaveLength(1)
  expect([editing.value, draft.value]).toEqual([0, '还没写完'])
  // Only the removal reports a number, 40 - 1; the edit before it changed none.
  expect(onCount).toHaveBeenCalledExactlyOnceWith(39)
  await submit()
  // The text put aside has been sent by now, and a further cancel must not bring it back.
  cancelEdit()
  expect(draft.value).toBe('')
})
