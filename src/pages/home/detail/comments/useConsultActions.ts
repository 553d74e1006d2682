/*
 * Lets members edit or delete a comment from an action sheet and keeps the list in step.
 * `openConsultActions` is the way in: it leads to a prompt or a confirm dialog, then to the
 * request, and only after that to a change of `consults`. The ref belongs to the caller, so the
 * new list and count show there directly. Failures are caught and told in a toast.
 */
import type { Ref } from 'vue'
import { failureText } from '~/common/records'
import { deleteGoodsConsult, editGoodsConsult, type GoodsConsult } from '~/data/shop/goods/consults'
import { emitEvent } from '~/platform/bus'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { word } from './words'

export interface ConsultList {
  list: GoodsConsult[]
  count: number
}

/**
 * One of the three flags is enough to open the sheet.
 */
export const canManageConsult = ({ canEdit, canDelete, viewerIsOwner }: GoodsConsult): boolean =>
  canEdit || canDelete || viewerIsOwner

/** What members do with their own comments. A failure leaves the list as it was. */
export function useConsultActions(itemsId: Ref<number>, consults: Ref<ConsultList | undefined>) {
  const { feedback } = platform()

  async function updateConsult({ id }: GoodsConsult, content: string) {
    try {
      const { consult } = await editGoodsConsult({
        itemsId: itemsId.value,
        consultId: id,
        content,
      })
      // Read after the request rather than before it, so a list that was reloaded meanwhile is the
      // one that gets changed.
      const { list, count } = consults.value ?? { list: [], count: 0 }
      // The backend's version of the comment wins; if it sends none, only the text is replaced.
      // The id is written last, so the entry can still be found under the id it had in the list.
      const changed = list.map((each) =>
        each.id === id ? { ...each, ...(consult ?? { content }), id } : each,
      )
      consults.value = { list: changed, count }
      toast(word('edited'))
    } catch (failure) {
      toast(failureText(failure, 'message') || word('editFailed'))
    }
  }

  async function promptEditConsult(consult: GoodsConsult) {
    const typed = await feedback.prompt({
      title: word('editTitle'),
      placeholder: word('placeholder'),
      initial: consult.content,
      confirmText: word('save'),
      cancelText: word('cancel'),
    })
    // Null means that the prompt was cancelled, which is different from an empty text: that one
    // gets a toast below and sends nothing.
    if (typed === null) return
    const content = typed.trim()
    if (content) await updateConsult(consult, content)
    else toast(word('placeholder'))
  }

  async function deleteConsult({ id }: GoodsConsult) {
    try {
      const reply = await deleteGoodsConsult({ itemsId: itemsId.value, consultId: id })
      const { list, count: before } = consults.value ?? { list: [], count: 0 }
      // A count above 0 from the backend is used as it is. Otherwise one is taken off the known
      // count: 3 becomes 2, and 0 stays 0 instead of turning negative.
      const count = reply.count > 0 ? reply.count : Math.max(0, before - 1)
      consults.value = { list: list.filter((each) => each.id !== id), count }
      // Tells listeners elsewhere the same count that this list now shows.
      emitEvent('used-comment-updated', { itemsId: itemsId.value, count })
      toast(word('removed'))
    } catch (failure) {
      toast(failureText(failure, 'message') || word('removeFailed'))
    }
  }

  async function confirmDeleteConsult(consult: GoodsConsult) {
    const agreed = await feedback.confirm({
      title: word('removeTitle'),
      text: word('removeQuestion'),
      confirmText: word('remove'),
      cancelText: word('cancel'),
      confirmColor: '#d84f4f',
    })
    if (agreed) await deleteConsult(consult)
  }

  return {
    async openConsultActions(consult: GoodsConsult) {
      if (!consult.id || !canManageConsult(consult)) return
      // The order must match the labels of the sheet below, because the chosen index picks the
      // action. An index with no entry here, such as -1, does nothing.
      const actions = [promptEditConsult, confirmDeleteConsult]
      const index = await feedback.actionSheet([word('edit'), word('remove')])
      await actions[index]?.(consult)
    },
  }
}
