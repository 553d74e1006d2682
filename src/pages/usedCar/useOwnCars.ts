import { ref, watch } from 'vue'
import { useMemberAction } from '~/common/memberAction'
import { editPage } from '~/common/routes'
import { bumpCar } from '~/components/bump/kinds'
import { useBump } from '~/components/bump/useBump'
import { useOwnEntries } from '~/components/manage/useOwnEntries'
import { notes } from '~/config/signals'
import {
  deleteUsedItems,
  fetchMyUsedCars,
  updateUsedTradeStatus,
  type MyUsedCarItem,
} from '~/data/myListings'
import { openUsedItemDetail } from '~/data/visits'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { leaveNote } from '~/platform/store'
import { t } from '~/texts/translate'
import { statusText, type TradeStatus } from './ownCarTexts'
import { word } from './words'

const pageUrl = '/pages/usedCar/manage'

const idsOf = (car: MyUsedCarItem) => ({
  items_commonid: car.itemsCommonid,
  items_id: car.itemsId,
})

const keyOf = (car: MyUsedCarItem): number => car.itemsCommonid || car.itemsId

const isSame = (one: MyUsedCarItem, other: MyUsedCarItem): boolean =>
  (one.itemsCommonid > 0 && one.itemsCommonid === other.itemsCommonid) ||
  (one.itemsId > 0 && one.itemsId === other.itemsId)

const newestFirst = (cars: readonly MyUsedCarItem[]) =>
  [...cars].sort((one, other) => other.sortTime - one.sortTime)

/** The cars that the member sells. What changes here shows on the home feed as well. */
export function useOwnCars() {
  const cars = ref<readonly MyUsedCarItem[]>([])
  const { data, state, guestText, reload, changed } = useOwnEntries(fetchMyUsedCars)
  watch(data, (answer) => (cars.value = newestFirst(answer?.list ?? [])), { flush: 'sync' })
  const { run, isBusy } = useMemberAction(pageUrl)
  function onChanged() {
    leaveNote(notes.homeFeedChanged, Date.now())
    void changed()
  }

  return {
    cars,
    state,
    guestText,
    reload,
    isChanging: (car: MyUsedCarItem, status: TradeStatus) => isBusy(`${keyOf(car)} ${status}`),
    bump: useBump(cars, bumpCar, () => pageUrl),

    async open(car: MyUsedCarItem) {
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
      if (keyOf(car)) await platform().router.openPage(editPage('car', idsOf(car)))
    },

    async changeStatus(car: MyUsedCarItem, status: TradeStatus) {
      if (!car.itemsCommonid || car.tradeStatus === status) return
      const change = async () => {
        await updateUsedTradeStatus({ ...idsOf(car), trade_status: status })
        const told = { tradeStatus: status, tradeStatusLabel: statusText(status) }
        cars.value = cars.value.map((each) => (isSame(each, car) ? { ...each, ...told } : each))
        onChanged()
      }
      // One change at a time, and only its own button turns.
      await run(keyOf(car), () => run(`${keyOf(car)} ${status}`, change))
    },

    async remove(car: MyUsedCarItem) {
      if (!keyOf(car)) return
      await run(keyOf(car), async () => {
        const isSure = await platform().feedback.confirm({
          title: word('deleteTitle'),
          text: word('deleteConfirm'),
          confirmText: word('delete'),
          confirmColor: '#d26161',
        })
        if (!isSure) return
        await deleteUsedItems(idsOf(car))
        cars.value = cars.value.filter((each) => !isSame(each, car))
        onChanged()
        toast(t('common.success'), { icon: 'success' })
      })
    },
  }
}
