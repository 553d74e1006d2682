import { computed, ref, type Ref } from 'vue'
import { addressOf } from '~/common/loginGuard'
import { textForGuest, useMemberAction } from '~/common/memberAction'
import { usePrompt } from '~/common/prompt'
import { withoutMarks } from '~/common/text'
import { isUnanswered } from '~/common/v1Api'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { word } from './words'

export interface ManagedComment {
  id: number
  content: string
  canEdit: boolean
  canDelete: boolean
  viewerIsOwner: boolean
}

/** A count of 0 tells nothing. */
interface Reply<Comment> {
  comment?: Comment | null
  count: number
}

export interface CommentOptions<Comment extends ManagedComment> {
  /** Changes the list that shows, the newest first. */
  change: (edit: (comments: readonly Comment[]) => readonly Comment[]) => void
  count: Ref<number>
  calls: {
    add?: (content: string) => Promise<Reply<Comment>>
    edit: (id: number, content: string) => Promise<Pick<Reply<Comment>, 'comment'>>
    remove: (id: number) => Promise<Reply<Comment>>
  }
  /** Where it isn't called a comment. */
  texts?: { added: string; failed: string; empty: string }
  /** Guests read this and stay; without it the login page opens. */
  guestText?: string
  /** The new comment isn't in the answer: the list has to be asked for it. */
  reload?: () => unknown
  /** One has come or gone: for the other pages that show the number. */
  onCount?: (count: number) => void
}

export const canManageComment = ({ canEdit, canDelete, viewerIsOwner }: ManagedComment): boolean =>
  canEdit || canDelete || viewerIsOwner

/**
 * What members do with comments: write, mend and take back. `CommentField` shows `draft` and
 * `editing`; a page without a field mends in a dialog. A failure leaves list and draft as they were.
 */
export function useCommentActions<Comment extends ManagedComment>(
  options: CommentOptions<Comment>,
) {
  const { change, count, calls, texts, guestText = '', reload, onCount } = options
  const { run, isBusy } = useMemberAction(addressOf(usePage()))
  const ask = usePrompt()
  const draft = ref('')
  /** The id of the comment whose text is in the field; 0 for a new one. */
  const editing = ref(0)
  /** A new comment that gives way to an old one for as long as that is mended. */
  let unfinished = ''

  const act = (task: () => Promise<unknown>, failed: string) =>
    run('comment', task, { guestText: textForGuest(guestText), failed, renew: reload })

  function setCount(told: number, known: number) {
    count.value = told > 0 ? told : Math.max(0, known)
    onCount?.(count.value)
  }

  function cancelEdit() {
    editing.value = 0
    draft.value = unfinished
    unfinished = ''
  }

  const add = (content: string) =>
    act(
      async () => {
        const reply = await calls.add?.(content).catch((failure: unknown) => {
          // It may have arrived: whoever sees it above the field won't send it again.
          if (isUnanswered(failure)) void reload?.()
          throw failure
        })
        if (!reply) return
        draft.value = ''
        const { comment } = reply
        if (comment) change((comments) => [comment, ...comments])
        setCount(reply.count, count.value + 1)
        toast(texts?.added ?? t('nearbyDetail.commentAdded'))
        if (!comment) await reload?.()
      },
      texts?.failed ?? t('nearbyDetail.commentFailed'),
    )

  const runEdit = (task: () => Promise<unknown>) => act(task, texts?.failed ?? word('editFailed'))

  /** Of the answer only the text counts: it knows less of the comment than the list. */
  async function saveEdit(id: number, content: string) {
    const { comment } = await calls.edit(id, content)
    const text = comment?.content || content
    change((comments) =>
      comments.map((each) => (each.id === id ? { ...each, content: text } : each)),
    )
    if (editing.value === id) cancelEdit()
    toast(word('edited'))
  }

  const remove = (id: number) =>
    act(async () => {
      const reply = await calls.remove(id)
      change((comments) => comments.filter((each) => each.id !== id))
      if (editing.value === id) cancelEdit()
      setCount(reply.count, count.value - 1)
      toast(word('removed'))
    }, word('removeFailed'))

  const sayEmpty = () => toast(texts?.empty ?? word('empty'))

  /** Sends what was typed, as a new comment or in place of the old text. */
  async function submit() {
    const content = withoutMarks(draft.value).trim()
    const id = editing.value
    if (!content) sayEmpty()
    else if (id) await runEdit(() => saveEdit(id, content))
    else await add(content)
  }

  async function startEdit({ id, content }: Comment) {
    if (calls.add) {
      if (!editing.value) unfinished = draft.value
      editing.value = id
      draft.value = content
      return
    }
    const question = {
      title: word('editTitle'),
      placeholder: word('empty'),
      initial: content,
      confirmText: t('common.save'),
      cancelText: t('common.cancel'),
    }
    await runEdit(() =>
      ask(id, question, async (typed) => {
        const text = typed.trim()
        if (text) await saveEdit(id, text)
        else sayEmpty()
      }),
    )
  }

  async function askToRemove({ id }: Comment) {
    const agreed = await platform().feedback.confirm({
      title: word('removeTitle'),
      text: word('removeQuestion'),
      confirmText: t('common.delete'),
      cancelText: t('common.cancel'),
      confirmColor: '#d84f4f',
    })
    if (agreed) await remove(id)
  }

  return {
    draft,
    editing,
    busy: computed(() => isBusy('comment')),
    submit,
    cancelEdit,
    /** The menu of the member's own comment. */
    async openActions(comment: Comment) {
      if (!comment.id || !canManageComment(comment) || isBusy('comment')) return
      const actions = [startEdit, askToRemove]
      const index = await platform().feedback.actionSheet([word('edit'), t('common.delete')], {
        danger: 1,
      })
      await actions[index]?.(comment)
    },
  }
}
