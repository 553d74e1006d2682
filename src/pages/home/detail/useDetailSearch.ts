import { notes } from '~/config/signals'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow } from '~/platform/page'
import { takeNote } from '~/platform/store'
import { t } from '~/texts/translate'
import type { ItemDetail } from './useItemDetail'

/** The search page leaves its keyword behind; the item page below it shows what the word finds. */
export function useDetailSearch({ applyDetailSearch }: ItemDetail) {
  let applied = ''

  // What was searched for elsewhere must not replace the item that is opened next.
  onPageLoad(() => void takeNote(notes.itemSearch))

  onPageShow(async () => {
    const keyword = takeNote(notes.itemSearch)?.trim()
    if (!keyword || keyword === applied) return
    const found = await applyDetailSearch(keyword)
    if (found) applied = keyword
    else if (found === false) toast(t('common.noData'))
  })
}
