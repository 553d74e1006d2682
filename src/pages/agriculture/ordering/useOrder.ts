import { computed, reactive, ref, watch } from 'vue'
import { isAhead } from '~/common/dates'
import { useLatest } from '~/common/loader'
import { logInFrom } from '~/common/loginGuard'
import { textForGuest, useMemberAction } from '~/common/memberAction'
import { hasLoginEnded, hasMemberSession } from '~/common/memberSession'
import { produceManagePage } from '~/common/routes'
import { isUnanswered } from '~/common/v1Api'
import { lookAgain, sayChanged } from '~/components/listing/lookAgain'
import type { ListingPage } from '~/components/listing/useListingDetail'
import { word } from '~/components/publish/words'
import { notes } from '~/config/signals'
import { fetchDeliveryAddresses, reserveProduce } from '~/data/produce/calls'
import type { AgricultureDetail, ProduceItem } from '~/data/produce/listing'
import { numberIn } from '~/data/values'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageShow, usePage } from '~/platform/page'
import { takeNote } from '~/platform/store'
import { t } from '~/texts/translate'
import { waysOf, type DeliveryMode } from '../produceTexts'

/** The success must be read before the page goes. */
const READING_MS = 500

const ownOrders = produceManagePage({ tab: 'buyer' })

const text = (name: string) => t(`agriculture.detail.${name}`)

/** What a buyer fills in. It outlives every reload of the produce, as far as that still has it. */
export function useOrder({ detail, pageUrl, reload }: ListingPage<AgricultureDetail>) {
  const page = usePage()
  const { run, isBusy } = useMemberAction(pageUrl)
  const {
    data: addresses,
    state: addressState,
    load: loadAddresses,
  } = useLatest(fetchDeliveryAddresses)
  const form = reactive({
    mode: 'pickup' as DeliveryMode,
    addressId: 0,
    date: '',
    contactName: '',
    contactMobile: '',
    remark: '',
  })
  /** By the ids of the items. */
  const quantities = ref<Readonly<Record<number, number>>>({})

  const quantityOf = ({ itemId }: ProduceItem): number => quantities.value[itemId] ?? 0
  const within = ({ stock }: ProduceItem, quantity: number) =>
    Math.max(0, Math.min(stock, quantity))
  const lines = computed(() =>
    (detail.value?.produceItems ?? []).filter((item) => quantityOf(item) > 0),
  )
  const sum = (value: (item: ProduceItem) => number) =>
    lines.value.reduce((total, item) => total + value(item), 0)

  onPageShow(() => {
    // The address book may have lain above.
    form.addressId = numberIn(takeNote(notes.addressChosen), 'id') || form.addressId
    if (hasMemberSession()) void loadAddresses()
  })
  watch(addresses, (known = []) => {
    if (known.some(({ id }) => id === form.addressId)) return
    form.addressId = known[0]?.id ?? 0
  })
  watch(detail, (loaded) => {
    if (!loaded) return
    const ways = waysOf(loaded)
    if (!ways.includes(form.mode)) form.mode = ways[0] ?? 'pickup'
    quantities.value = Object.fromEntries(
      loaded.produceItems.map((item) => [item.itemId, within(item, quantityOf(item))]),
    )
  })

  /** The first thing that keeps the order from being sent: its field, and what it asks for. */
  function findGap(): [field: string, text: string] | undefined {
    if (!lines.value.length) return ['items', text('selectProduceHint')]
    if (form.mode === 'delivery' && !form.addressId) {
      return ['address', text('deliveryAddressPlaceholder')]
    }
    // The page may have stood open past midnight.
    if (form.date && !isAhead(form.date)) return ['date', word('over')]
    if (form.contactName && form.contactMobile) return undefined
    return ['contact', t('publish.form.required')]
  }

  /** What is ordered, and for how much. */
  const seen = () => [
    form,
    lines.value.map((item) => [item.itemName, item.unitText, item.price, quantityOf(item)]),
  ]
  /** Of the last order: it may stand all the same, and have taken what was left. */
  let unanswered: unknown

  /** Answers the field where something has changed. */
  async function order(produce: AgricultureDetail): Promise<string | undefined> {
    const found = await lookAgain(reload, seen)
    if (found === 'unknown') return undefined
    const lost = unanswered
    unanswered = undefined
    if (found === 'changed') {
      // That order may stand, and have taken the stock: its failure sends the member to look again.
      if (lost) throw lost
      sayChanged()
      return 'items'
    }
    try {
      await send(produce)
    } catch (failure) {
      if (isUnanswered(failure)) unanswered = failure
      throw failure
    }
    return undefined
  }

  async function send({ itemsId }: AgricultureDetail) {
    await reserveProduce({
      items_id: itemsId,
      delivery_mode: form.mode,
      address_id: form.mode === 'delivery' ? form.addressId : 0,
      schedule_date: form.date,
      contact_name: form.contactName,
      contact_mobile: form.contactMobile,
      remark: form.remark,
      selected_items: lines.value.map((item) => ({
        item_id: item.itemId,
        quantity: quantityOf(item),
      })),
    })
    toast(text('reserveSuccess'), { icon: 'success' })
    await new Promise((resolve) => setTimeout(resolve, READING_MS))
    if (page.onTop) await platform().router.openPage(ownOrders)
  }

  return {
    form,
    addresses: computed(() => addresses.value ?? []),
    addressState,
    loadAddresses,
    quantityOf,
    totalQuantity: computed(() => sum(quantityOf)),
    totalAmount: computed(() => sum((item) => quantityOf(item) * item.price)),
    isSending: () => isBusy('reserve'),

    adjustQuantity(item: ProduceItem, step: number) {
      const quantity = within(item, quantityOf(item) + step)
      quantities.value = { ...quantities.value, [item.itemId]: quantity }
    },

    /** Answers the name of the field that still wants something. */
    async submit(): Promise<string | undefined> {
      if (!detail.value || isBusy('reserve')) return undefined
      // Ahead of the checks: no address can be chosen once the login has ended.
      if (hasLoginEnded()) return void logInFrom(page)
      const [field, wanted] = findGap() ?? []
      if (wanted) {
        toast(wanted)
        return field
      }
      const produce = detail.value
      return run('reserve', () => order(produce), {
        guestText: textForGuest(t('mine.mallLoginRequired')),
        foundAt: { name: t('agriculture.manage.buyerTab'), page: ownOrders },
        renew: reload,
      })
    },
  }
}

export type Order = ReturnType<typeof useOrder>
