/*
 * Lists a store's goods by tab and lets the seller show, hide, delete or open one. Rows come from
 * `fetchSellerGoods`, the numbers on the tabs from the statistics behind `counted`. A change is
 * sent first, then confirmed with a toast, and then `changed` loads the list and the numbers anew.
 */
import { useMemberAction } from '~/common/memberAction'
import { ordersPage, shopItemPage } from '~/common/routes'
import {
  deleteSellerGoods,
  fetchSellerGoods,
  setSellerGoodsVisible,
  type SellerGoodsItem,
} from '~/data/shop/seller/goods'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import { SELLER_ITEM_TABS } from '../orderTabs'
import { useOrderTabs } from '../useOrderTabs'
import type { SellerView } from './counts'

const text = (name: string) => t(`mall.orders.${name}`)

const keyOf = ({ commonId, id }: SellerGoodsItem) => commonId || id

/** What the store sells. */
export function useSellerGoods({ first, counted, changed }: SellerView) {
  const pageUrl = ordersPage({ scope: 'seller', view: 'items' })
  const { run, isBusy } = useMemberAction(pageUrl)

  const tabs = useOrderTabs<SellerGoodsItem>({
    tabs: SELLER_ITEM_TABS,
    texts: 'mall.orders.tabs.sellerItem',
    first,
    keyOf,
    fetch: (itemsType, page) => fetchSellerGoods({ itemsType, page }),
    // A tab without an entry here has no number, nor has any before the statistics are there.
    counted: (tab) =>
      ({
        onSale: counted('onlineCount'),
        hidden: counted('offlineCount'),
        violation: counted('lockupCount'),
        pendingReview: counted('waitVerifyCount'),
      })[tab],
  })

  return {
    tabs,
    // Toggling and removing share this key, so either one marks the item as busy.
    isBusy: (item: SellerGoodsItem) => isBusy(keyOf(item)),
    toggle: (item: SellerGoodsItem) =>
      run(
        keyOf(item),
        async () => {
          await setSellerGoodsVisible([item.commonId], !item.isOnline)
          // `item` still holds the state from before the call: one that was online has just been
          // sent `false`, and reads as hidden.
          toast(text(item.isOnline ? 'itemHiddenSuccess' : 'itemVisibleSuccess'))
          await changed()
        },
        { failed: text('itemStateFailed'), forGuests: true, renew: changed },
      ),
    remove: (item: SellerGoodsItem) =>
      run(
        keyOf(item),
        async () => {
          const isSure = await platform().feedback.confirm({
            title: text('deleteItemTitle'),
            text: text('deleteItemContent'),
            confirmText: text('remove'),
            confirmColor: 'var(--danger)',
          })
          // Saying no ends the action without a toast or a reload.
          if (!isSure) return
          await deleteSellerGoods([item.commonId])
          toast(text('deleteItemSuccess'))
          await changed()
        },
        { failed: text('deleteItemFailed'), forGuests: true, renew: changed },
      ),
    open: ({ id }: SellerGoodsItem) =>
      id &&
      void run('open', () => platform().router.openPage(shopItemPage(id)), { forGuests: true }),
  }
}
