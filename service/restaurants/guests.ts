/*
 * Lets a guest reserve a table and remove reservations from their list. A reservation is first
 * built as a complete booking from the call, then checked against the restaurant and the other
 * bookings, and only then stored and announced to the owner. `checkBooking` changes nothing
 * itself; it refuses at the first rule that is broken, so the order of its checks decides which
 * reason the guest reads.
 */
import { forget, forgetFinished, isLive } from '../bookings'
import { dayText } from '../days'
import { findListing } from '../listings'
import { notify, titled } from '../notices'
import { members, nested, number, ok, refuse, text, type Actions, type Call } from '../wire'
import { now } from '../world'
import {
  clashOf,
  isListed,
  restaurants,
  type Restaurant,
  type SetMenu,
  type TableBooking,
} from './restaurants'

/** The menus that a guest has chosen, as the restaurant offers them now. */
function chosenMenus(call: Call, { menus = [] }: Restaurant): SetMenu[] {
  // Only names are taken from the call; prices and dishes come from the restaurant. Names that it
  // doesn't offer are dropped, and a name sent twice counts once. The booking shares these menu
  // objects, but an edit of the restaurant builds new ones, so the booking keeps what was chosen.
  const chosen = nested(call, 'selected_menus')
  if (!Array.isArray(chosen)) return []
  const names = chosen.map((menu: { menu_name?: unknown } | null) => menu?.menu_name)
  return menus.filter(({ name }) => names.includes(name))
}

/** Says why a table can't be had. */
function checkBooking(bookings: readonly TableBooking[], booking: TableBooking) {
  const { listing, date, time, tableId, guests, menus } = booking
  const table = listing.tables.find(({ id }) => id === tableId)
  const rule = listing.rules?.find((each) => each.date === date)
  // Applies only to restaurants that take one party a day: any live booking on that date then
  // blocks it, whatever its table or time.
  const isTaken =
    listing.onePartyADay &&
    bookings.some((other) => other.listing === listing && other.date === date && isLive(other))

  if (!isListed(listing)) refuse('这家店暂时不接受预约', '지금은 예약을 받지 않는 매장이에요')
  // The form is checked first, because only dates written as year-month-day sort correctly as
  // text. Today itself is still allowed.
  if (!/^\d{4}-\d\d-\d\d$/.test(date) || date < dayText(now())) {
    refuse('请选择今天或以后的日期', '오늘이나 그 뒤의 날짜를 골라 주세요')
  }
  // A rule with `open` doesn't stand in the way, and neither does a day without a rule.
  if (rule?.action === 'block') refuse('这一天店里不接受预约', '그날은 예약을 받지 않아요')
  if (isTaken) refuse('这一天已经约满了', '그날은 예약이 다 찼어요')
  if (!/^\d\d:\d\d$/.test(time)) refuse('请选择到店时间', '방문 시간을 골라 주세요')
  if (!table) return refuse('请选择餐桌', '테이블을 골라 주세요')
  // Comes after the table check, as the limit is that of the chosen table: 4 seats take 1 to 4
  // guests.
  if (guests < 1 || guests > table.seats) {
    refuse(`这张桌子最多坐${table.seats}人`, `이 테이블에는 ${table.seats}명까지 앉을 수 있어요`)
  }
  if (clashOf(bookings, booking)) {
    refuse('这张桌子在这个时间已有预约', '그 시간에 이미 예약된 테이블이에요')
  }
  // Where ordering ahead is required, menu names that the restaurant doesn't know leave the list
  // empty and end here too.
  if (listing.preOrder && !menus.length) {
    refuse('请至少选择一个菜单', '메뉴를 하나 이상 골라 주세요')
  }
}

export const guestActions: Actions = {
  'member_pension/reserve': members((call, member) => {
    const { list, bookings } = restaurants(call.world)
    const listing = findListing(call, list)
    // The id is one above the highest in the list, or 1 if there are no bookings.
    const booking: TableBooking = {
      id: 1 + Math.max(0, ...bookings.map(({ id }) => id)),
      listing,
      guestId: member.member_id,
      status: 'pending',
      date: text(call, 'checkin_date'),
      time: text(call, 'visit_time'),
      guests: number(call, 'guest_count'),
      tableId: text(call, 'table_id'),
      menus: chosenMenus(call, listing),
      contact: { name: text(call, 'contact_name'), mobile: text(call, 'contact_mobile') },
      remark: text(call, 'remark'),
      createdAt: now(),
    }
    // Must run before the booking is stored: a refused one leaves no trace, and the check for one
    // party a day can't run into the booking itself.
    checkBooking(bookings, booking)
    bookings.push(booking)
    const { date, time, guests } = booking
    // The owner is read at this moment, so after a transfer the new owner is told.
    notify(call.world, listing.ownerId, {
      category: 'system',
      by: member.member_id,
      title: titled(listing.title, '{}有新预约', '{}에 새 예약이 들어왔어요'),
      preview: [`${date} ${time} · ${guests}人`, `${date} ${time} · ${guests}명`],
      url: `/pages/pension/manage?items_id=${listing.id}`,
      image: listing.pictures[0],
    })
    return ok
  }),

  'member_pension/delete_reservation': members((call, member) => {
    forget(call, member, restaurants(call.world).bookings)
    return ok
  }),

  'member_pension/delete_finished_reservations': members((call, member) => {
    forgetFinished(call, member, restaurants(call.world).bookings)
    return ok
  }),
}
