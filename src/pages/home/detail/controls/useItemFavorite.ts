/*
 * Keeps the heart of the shown item right and lets members toggle it. The state is looked up when
 * another item shows and whenever the page is shown, and is written into the item with
 * `patchFeedItemById`. A toggle asks the backend first, and only then updates the phone's record
 * and the item together.
 */
import { watch } from 'vue'
import { redirectToLogin } from '~/common/loginGuard'
import { failureText } from '~/common/records'
import { hasMemberSession } from '~/common/session'
import { isAuthError } from '~/common/v1Api'
import {
  addGoodsFavorite,
  checkGoodsFavorites,
  favoriteStateFromError,
  removeGoodsFavorite,
} from '~/data/shop/favorites/changes'
import { resolveGoodsFavorite, setGoodsFavoriteState } from '~/data/shop/favorites/states'
import { toast } from '~/platform/feedback'
import { onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import type { FeedItem } from '../item/feedItem'
import type { ItemDetail } from '../item/useItemDetail'

/** Whether the item is a favourite: the phone's own record first, then the backend's, then the item's. */
async function isFavorite({ id, isLiked }: FeedItem): Promise<boolean> {
  // A guest has nothing to ask the backend about, so only the phone's record and the item's own
  // value count.
  if (!hasMemberSession()) return resolveGoodsFavorite(id, isLiked)
  // A failed check isn't an error for the page; the item's own value stands in for the answer.
  const asked = await checkGoodsFavorites([id]).then(
    (favorites) => favorites.includes(id),
    () => isLiked,
  )
  return resolveGoodsFavorite(id, asked)
}

/** The heart of the item that shows. */
export function useItemFavorite({
  detailItem,
  patchFeedItemById,
  currentPageUrl,
}: Pick<ItemDetail, 'detailItem' | 'patchFeedItemById' | 'currentPageUrl'>) {
  const page = usePage()

  async function applyGoodsFavoriteState() {
    const item = detailItem.value
    if (!item) return
    const isLiked = await isFavorite(item)
    // The answer may come after the page has closed, and is then dropped. The id was taken before
    // the wait, so it can't land on another item.
    if (!page.closed) patchFeedItemById(item.id, { isLiked })
  }
  // Watches the id and not the whole item, so that patching `isLiked` doesn't start another check.
  watch(() => detailItem.value?.id, applyGoodsFavoriteState)
  // Another page may have changed it, or somebody has logged in.
  onPageShow(() => void applyGoodsFavoriteState())

  async function toggleGoodsFavorite() {
    const item = detailItem.value
    if (!item) return
    if (!hasMemberSession()) return redirectToLogin(currentPageUrl())

    // Fixed before the request, so a change of the item meanwhile can't turn the request and the
    // result against each other.
    const wanted = !item.isLiked
    const take = (isLiked: boolean) => {
      setGoodsFavoriteState(item.id, isLiked, item)
      patchFeedItemById(item.id, { isLiked })
    }
    try {
      await (wanted ? addGoodsFavorite(item.id) : removeGoodsFavorite(item.id))
      take(wanted)
      toast(t(wanted ? 'usedDetail.favoriteAdded' : 'usedDetail.favoriteRemoved'))
    } catch (failure) {
      // It had been done already.
      if (favoriteStateFromError(failure, !wanted) === wanted) take(wanted)
      else if (isAuthError(failure)) redirectToLogin(currentPageUrl())
      else toast(failureText(failure, 'message') || t('usedDetail.favoriteFailed'))
    }
  }

  return { toggleGoodsFavorite }
}
