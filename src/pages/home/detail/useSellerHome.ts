import { ref } from 'vue'
import { useBackToClose } from '~/components/backToClose'
import { useMemberHome } from '~/components/memberHome/useMemberHome'
import { mapMemberHomeTab, type MemberHomeTab } from '~/data/memberHome'
import type { PageItem } from '~/data/usedGoods/pageItem'
import { sellerName } from './itemTexts'
import type { ItemDetail } from './useItemDetail'

/** The item that led here, in place of a home that shows nothing. */
const tabOfItem = (item: PageItem): MemberHomeTab =>
  mapMemberHomeTab({
    key: 'personal_used',
    type: 'used',
    title_zh: '二手',
    title_ko: '중고',
    count: 1,
    items: [
      {
        id: item.id,
        common_id: item.commonId,
        sale_scene: item.saleScene,
        type: 'used',
        title: item.title,
        cover: item.images[0],
        price: item.price,
        views: item.views,
        region_text: item.region,
      },
    ],
  })

/** The page shows the item (0), or the home of its seller (1), which system back leaves first. */
export function useSellerHome({
  detailItem: item,
  currentPageUrl,
}: Pick<ItemDetail, 'detailItem' | 'currentPageUrl'>) {
  const scene = ref(0)
  const backToItem = () => void (scene.value = 0)
  useBackToClose(() => scene.value === 1, backToItem)

  const home = useMemberHome({
    member: () => item.value && { ...item.value.seller, name: sellerName(item.value) },
    shown: () => scene.value === 1,
    knownTabs: () => (item.value ? [tabOfItem(item.value)] : []),
    pageUrl: currentPageUrl,
  })
  return { scene, backToItem, home }
}
