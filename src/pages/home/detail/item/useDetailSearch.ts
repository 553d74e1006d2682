import { textOf } from '~/data/values'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow } from '~/platform/page'
import { readStored, removeStored } from '~/platform/store'
import { t } from '~/texts/translate'
import type { ItemDetail } from './useItemDetail'

const PENDING_KEYWORD = 'HOME_DETAIL_PENDING_SEARCH_KEYWORD'

/** The search page leaves its keyword behind; the item page below it shows what the word finds. */
export function useDetailSearch({ applyDetailSearch }: ItemDetail) {
  let applied = ''

  // What was searched for elsewhere must not replace the item that is opened next.
  onPageLoad(() => removeStored(PENDING_KEYWORD))

  onPageShow(async () => {
    const keyword = textOf(readStored(PENDING_KEYWORD)).trim()
    removeStored(PENDING_KEYWORD)
    if (!keyword || keyword === applied) return
    const found = await applyDetailSearch(keyword)
    if (found) applied = keyword
    else if (found === false) toast(t('common.noData'))
  })
}
