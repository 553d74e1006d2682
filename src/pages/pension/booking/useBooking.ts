import { computed, reactive, watch } from 'vue'
import { dayText, minuteText, readDay } from '~/common/dates'
import { textForGuest, useMemberAction } from '~/common/memberAction'
import { restaurantManagePage } from '~/common/routes'
import { isUnanswered } from '~/common/v1Api'
import { lookAgain, sayChanged } from '~/components/listing/lookAgain'
import type { ListingPage } from '~/components/listing/useListingDetail'
import { ownRecord } from '~/data/ownStore'
import { reservePensionTable } from '~/data/restaurants/calls'
import type { PensionCalendarDay, PensionDetail } from '~/data/restaurants/listing'
import { numberIn } from '~/data/values'
import { bookingContact } from '~/data/viewer'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import {
  closedText,
  findClash,
  findTable,
  freeTable,
  isTaken,
  isTimeTaken,
  keyedMenus,
  seatsAt,
} from './rules'

/** The success must be read before the page goes. */
const READING_MS = 350

const ownBookings = restaurantManagePage({ tab: 'guest' })

const text = (name: string, values = {}) => t(`pension.detail.${name}`, values)

/** How many came last time: the form begins with them. */
const lastParty = ownRecord('PENSION_LAST_PARTY')

const dayAfter = (date: string): string => {
  const day = readDay(date)
  return day ? dayText(day.setDate(day.getDate() + 1)) : ''
}

/** What a guest fills in to book a table. It outlives every reload of the restaurant. */
export function useBooking({ detail, pageUrl, reload }: ListingPage<PensionDetail>) {
  const page = usePage()
  const { run, isBusy } = useMemberAction(pageUrl)
  const contact = bookingContact()
  const form = reactive({
    date: '',
    time: '',
    tableId: '',
    guests: 1,
    contactName: contact.name,
    contactMobile: contact.mobile,
    remark: '',
    /** Of the menus that are ordered along. */
    menuKeys: [] as string[],
  })
  let isFresh = true
  /**
   * What was sent stays chosen, also when that table is taken by now: it may be by the member's own
   * booking, whose answer was lost. `unanswered` is that failure.
   */
  let sent: { unanswered?: unknown } | undefined

  const seats = computed(() => (detail.value ? seatsAt(detail.value, form.tableId) : 1))
  const menus = computed(() => (detail.value?.preOrderEnabled ? keyedMenus(detail.value) : []))
  const chosenMenus = computed(() =>
    menus.value.filter(({ key }) => form.menuKeys.includes(key)).map(({ menu }) => menu),
  )
  const isTableTaken = (tableId: string): boolean =>
    Boolean(tableId && detail.value && isTaken(detail.value, form, tableId))

  function fillContact() {
    const { name, mobile } = bookingContact()
    form.contactName ||= name
    form.contactMobile ||= mobile
  }

  /** Nobody is left out without a word. */
  function seatParty() {
    if (form.guests <= seats.value) return
    form.guests = seats.value
    toast(text('tableCapacity', { count: seats.value }))
  }

  function takeFreeTable() {
    sent = undefined
    if (!detail.value) return
    form.tableId = freeTable(detail.value, form)?.id ?? ''
    seatParty()
  }

  onPageShow(fillContact)
  watch(detail, (loaded) => {
    if (!loaded) return
    if (isFresh) {
      const last = Math.max(1, numberIn(lastParty.read(), 'guests'))
      form.guests = Math.min(last, loaded.maxGuestCount || 1)
      isFresh = false
    }
    form.time ||= loaded.checkinTime
    fillContact()
    if (!sent) takeFreeTable()
    form.menuKeys = form.menuKeys.filter((known) => menus.value.some(({ key }) => key === known))
  })

  /** Time goes on while somebody thinks: what lies behind counts as not chosen. */
  function dropPast() {
    const [today = '', time = ''] = minuteText(Date.now()).split(' ')
    if (form.date < today) form.date = ''
    if (form.date === today && form.time <= time) form.time = ''
  }

  /** The first thing that keeps the booking from being sent: its field, and what it asks for. */
  function findGap(restaurant: PensionDetail): [field: string, text: string] | undefined {
    dropPast()
    if (!form.date) return ['date', text('selectDateHint')]
    if (!form.time) return ['time', text('visitTimePlaceholder')]
    if (restaurant.tableLayouts.length && !form.tableId) return ['table', text('selectTableHint')]
    const clash = findClash(restaurant, form)
    // That booking may stand, and hold the table: its failure sends the guest to look again.
    if (clash && sent?.unanswered) throw sent.unanswered
    if (clash) return clash
    if (restaurant.preOrderEnabled && !chosenMenus.value.length) {
      return ['menus', text('preOrderRequired')]
    }
    const { contactName, contactMobile } = form
    return contactName && contactMobile ? undefined : ['contact', t('publish.form.required')]
  }

  /** Answers the field that still wants something, and says what. */
  function askForGap(restaurant: PensionDetail): string | undefined {
    const [field, wanted] = findGap(restaurant) ?? []
    if (wanted) toast(wanted)
    return field
  }

  /** What is booked, and for how much. */
  const seen = () => [
    form,
    chosenMenus.value.map(({ menuName, price, description, subMenus }) => [
      menuName,
      price,
      description,
      subMenus.map(({ itemName, qtyText, price: extra }) => [itemName, qtyText, extra]),
    ]),
  ]

  async function book(): Promise<string | undefined> {
    if (!detail.value) return undefined
    const gap = askForGap(detail.value)
    if (gap) return gap
    const attempt = (sent ??= {})
    // A table alone costs nothing: nobody need wait for its price.
    if (chosenMenus.value.length || attempt.unanswered) {
      const found = await lookAgain(reload, seen)
      if (found === 'unknown') return undefined
      if (found === 'changed') {
        sayChanged()
        return 'menus'
      }
      const newGap = askForGap(detail.value)
      if (newGap) return newGap
    }
    try {
      await send(detail.value)
    } catch (failure) {
      attempt.unanswered = isUnanswered(failure) ? failure : undefined
      throw failure
    }
    return undefined
  }

  async function send(restaurant: PensionDetail) {
    await reservePensionTable({
      items_id: restaurant.itemsId,
      checkin_date: form.date,
      checkout_date: dayAfter(form.date),
      guest_count: form.guests,
      visit_time: form.time,
      contact_name: form.contactName,
      contact_mobile: form.contactMobile,
      remark: form.remark,
      table_id: form.tableId,
      seat_option: findTable(restaurant, form.tableId)?.seatOption ?? '',
      selected_menus: chosenMenus.value.map((menu) => ({
        menu_name: menu.menuName,
        price: menu.price,
        description: menu.description,
        sub_menus: menu.subMenus,
      })),
    })
    lastParty.write({ guests: form.guests })
    toast(text('reserveSuccess'), { icon: 'success' })
    await new Promise((resolve) => setTimeout(resolve, READING_MS))
    if (page.onTop) await platform().router.replacePage(ownBookings)
  }

  return {
    form,
    seats,
    menus,
    chosenMenus,
    isTableTaken,
    isSending: () => isBusy('reserve'),

    chooseDay(day: PensionCalendarDay) {
      const closed = closedText(day)
      if (closed) return toast(closed)
      form.date = day.date
      if (detail.value && isTimeTaken(detail.value, form)) {
        form.time = ''
        toast(text('timeBooked'))
      }
      takeFreeTable()
    },

    chooseTime(time: string) {
      if (detail.value && isTimeTaken(detail.value, { ...form, time })) {
        return toast(text('timeBooked'))
      }
      form.time = time
      takeFreeTable()
    },

    chooseTable(tableId: string) {
      if (isTableTaken(tableId)) return toast(text('timeBooked'))
      sent = undefined
      form.tableId = tableId
      form.guests = Math.min(form.guests, seats.value)
    },

    toggleMenu(key: string) {
      const others = form.menuKeys.filter((each) => each !== key)
      form.menuKeys = others.length < form.menuKeys.length ? others : [...form.menuKeys, key]
    },

    /** Answers the name of the field that still wants something. */
    submit: (): Promise<string | undefined> =>
      run('reserve', book, {
        guestText: textForGuest(t('mine.mallLoginRequired')),
        foundAt: { name: t('pension.manage.guestTab'), page: ownBookings },
        renew: reload,
      }),
  }
}

export type TableBooking = ReturnType<typeof useBooking>
