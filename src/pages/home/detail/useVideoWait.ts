/*
 * Asks for the current item on a single timer while its video is pending and the page is shown.
 * Showing the page or a change of the detail state starts the wait, and every answer either plans
 * the next request or ends in onReady.
 */
import { watch } from 'vue'
import { findUsedItem } from '~/data/usedGoods/calls'
import { pageItemFromDetail, type PageItem } from '~/data/usedGoods/pageItem'
import { videoSourceList } from '~/data/videoSources'
import { onPageHide, onPageShow, onPageUnload } from '~/platform/page'
import type { ItemDetail } from './useItemDetail'

const isVideoProcessingPending = (item: PageItem): boolean =>
  item.videoProcessing && !videoSourceList(item).length

/**
 * The backend converts an uploaded video for a while. The page asks for it again until it can be
 * played, as long as somebody looks.
 */
export function useVideoWait(detail: ItemDetail, onReady: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let shown = false
  let asking = false

  const waitingItem = () => {
    const item = detail.findItem(detail.currentId.value)
    return item && isVideoProcessingPending(item) ? item : undefined
  }

  function askIn(ms: number) {
    // Clears even when nothing new is planned, so at most one timer waits.
    clearTimeout(timer)
    if (shown && waitingItem()) timer = setTimeout(ask, ms)
  }

  async function ask() {
    const item = waitingItem()
    // A cleared timer can't call back a request already under way; this keeps a second from
    // starting beside it.
    if (!item || asking) return
    asking = true
    const answer = await findUsedItem(item.id).catch(() => undefined)
    asking = false
    if (!answer) return askIn(4000)
    const fresh = pageItemFromDetail(answer, detail.feedSaleScene.value)
    // The like comes from the item as it is now, not from the answer.
    detail.patchItems(
      ({ id }) => id === item.id,
      ({ isLiked }) => ({ ...fresh, isLiked }),
    )
    // Looked up again, because the item or the page may have changed during the request.
    if (waitingItem()) askIn(2500)
    else if (shown) onReady()
  }

  function stop() {
    shown = false
    clearTimeout(timer)
  }

  onPageShow(() => {
    shown = true
    askIn(1200)
  })
  onPageHide(stop)
  onPageUnload(stop)
  watch(detail.detailState, () => askIn(1500))
}
