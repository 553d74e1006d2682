/*
 * Drives the page on which a member manages the cars they sell. `useOwnEntries` fetches them, a
 * watcher sorts them into `cars`, and the shared helpers for changes and bumps work on that same
 * ref. `ownCar` tells the change helper how to recognise, update and delete a car; opening and
 * editing only lead to other pages.
 */
import { ref, watch } from 'vue'
import { editPage } from '~/common/routes'
import { bumpCar } from '~/components/bump/kinds'
import { useBump } from '~/components/bump/useBump'
import { useEntryChanges, type ChangingKind } from '~/components/manage/useEntryChanges'
import { useOwnEntries } from '~/components/manage/useOwnEntries'
import {
  deleteUsedItems,
  fetchMyUsedCars,
  updateUsedTradeStatus,
  type MyUsedCarItem,
} from '~/data/myListings'
import { openUsedItemDetail } from '~/data/visits'
import { platform } from '~/platform/current'
import { statusText } from './ownCarTexts'
import { word } from './words'

const pageUrl = () => '/pages/usedCar/manage'

const idsOf = (car: MyUsedCarItem) => ({
  items_commonid: car.itemsCommonid,
  items_id: car.itemsId,
})

const ownCar: ChangingKind<MyUsedCarItem> = {
  // A common id of 0 falls through to the item id; 0 from both means that the car can't be
  // addressed.
  idOf: ({ itemsId, itemsCommonid }) => itemsCommonid || itemsId,
  // The checks for more than 0 matter: cars with ids 0/5 and 0/7 share an empty common id, yet are
  // different cars.
  isSame: (one, other) =>
    (one.itemsCommonid > 0 && one.itemsCommonid === other.itemsCommonid) ||
    (one.itemsId > 0 && one.itemsId === other.itemsId),
  statusOf: ({ tradeStatus }) => tradeStatus,
  async setStatus(car, status) {
    await updateUsedTradeStatus({ ...idsOf(car), trade_status: status })
    // Status and label change together, because the list shows the stored label; a failed request
    // throws before this.
    return { tradeStatus: status, tradeStatusLabel: statusText(status) }
  },
  remove: (car) => deleteUsedItems(idsOf(car)),
  question: () => word('deleteConfirm'),
}

const newestFirst = (cars: readonly MyUsedCarItem[]) =>
  [...cars].sort((one, other) => other.sortTime - one.sortTime)

/** The cars that the member sells. */
export function useOwnCars() {
  const cars = ref<readonly MyUsedCarItem[]>([])
  const { data, state, guestText, reload, renew, changed } = useOwnEntries(fetchMyUsedCars)
  watch(data, (answer) => (cars.value = newestFirst(answer?.list ?? [])), { flush: 'sync' })

  return {
    cars,
    state,
    guestText,
    reload,
    ...useEntryChanges(cars, ownCar, { pageUrl, changed, renew }),
    bump: useBump(cars, bumpCar, { pageUrl, renew }),

    async open(car: MyUsedCarItem) {
      // The detail page needs the item id, whereas `edit` makes do with either id.
      if (!car.itemsId) return
      await openUsedItemDetail({
        id: car.itemsId,
        commonId: car.itemsCommonid,
        saleScene: 'used_car',
        title: car.title,
        cover: car.cover,
        price: car.price,
      })
    },

    async edit(car: MyUsedCarItem) {
      if (ownCar.idOf(car)) await platform().router.openPage(editPage('car', idsOf(car)))
    },
  }
}
