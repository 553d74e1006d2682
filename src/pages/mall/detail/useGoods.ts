/*
 * Loads one article by the id in the page's query, together with the questions asked about it.
 * `reload` runs on page load and may be called again; success records a visit and then starts the
 * questions, failure shows a toast. Each later show of the page asks for the questions anew, but
 * only once goods are there. The article never waits for the questions, and their failure leaves
 * an empty list.
 */
import { computed } from 'vue'
import { useLatest, type LoadState } from '~/common/loader'
import { asRecord, failureText } from '~/common/records'
import { shopItemPage } from '~/common/routes'
import { unlessGone } from '~/common/v1Api'
import { fetchGoodsConsults } from '~/data/shop/goods/consults'
import { fetchGoodsDetail, type MallGoodsDetail } from '~/data/shop/goods/detail'
import { recordVisit } from '~/data/visits'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'

const visitOf = ({ id, title, desc, price, images, seller }: MallGoodsDetail) => ({
  id,
  title,
  desc,
  price,
  images,
  cover: images[0] ?? '',
  storeName: seller.name,
  route: shopItemPage(id),
})

async function fetchGoods(itemsId: number) {
  const detail = await fetchGoodsDetail(itemsId)
  return unlessGone(detail, detail.title, detail.images.length)
}

/** The article that the page shows, and what is asked about it. */
export function useGoods() {
  const { query } = usePage()
  // `id` wins over `items_id`. Text that is no number, a missing id and a negative one all end as
  // 0, which means that there is nothing to load.
  const itemsId = Math.max(0, Number(query.id || query.items_id) || 0)
  const { data: goods, state, error, load } = useLatest(() => fetchGoods(itemsId))
  const consults = useLatest(() => fetchGoodsConsults(itemsId))

  async function reload() {
    const loaded = await load()
    // An empty result alone is no reason for a toast: the state has to say "error" too.
    if (loaded) {
      recordVisit('mall', visitOf(loaded))
      // Not awaited, so `reload` is done as soon as the article is.
      void consults.load()
    } else if (state.value === 'error') {
      toast(failureText(error.value, 'message') || t('mall.detail.loadFailed'))
    }
  }
  onPageLoad(() => void (itemsId && reload()))
  // Somebody may have asked or answered in the meantime.
  onPageShow(() => void (goods.value && consults.load()))

  return {
    itemsId,
    goods,
    /** For `DetailState`: "error" says that nobody has answered, "done" that there is no such thing. */
    state: computed<LoadState>(() =>
      !itemsId || asRecord(error.value).isApiError ? 'done' : state.value,
    ),
    reload,
    consults: computed(() =>
      consults.state.value === 'error' ? [] : (consults.data.value?.list ?? []).slice(0, 2),
    ),
    consultCount: computed(() => consults.data.value?.count ?? goods.value?.consultCount ?? 0),
    // Before the goods have come the id from the query serves; without any id this leads to the
    // mall's front page.
    pageUrl: () => (itemsId ? shopItemPage(goods.value?.id ?? itemsId) : '/pages/mall/mall'),
  }
}

export type GoodsPage = ReturnType<typeof useGoods>
