import { showContact, showIds, showStore, type Contact, type Listing } from './listings'
import { pictureUrl } from './files'
import type { Member } from './members'
import { notify, titled } from './notices'
import { inLang, number, refuse, text, type Call, type Names } from './wire'
import type { World } from './world'

export type BookingStatus = 'pending' | 'confirmed' | 'completed' | 'cancelled'

/** A table or some produce that a guest has asked for. */
export interface Booking<Of extends Listing = Listing> {
  id: number
  /** The listing itself, so that a booking outlives it. */
  listing: Of
  guestId: number
  status: BookingStatus
  contact?: Contact
  remark?: string
  createdAt: number
  /** Who has cleared it away. The other side keeps it. */
  forgottenBy?: Side[]
}

export type Side = 'host' | 'guest'

const labels: Record<BookingStatus, Names> = {
  pending: ['待确认', '확인 대기'],
  confirmed: ['已确认', '예약 확정'],
  completed: ['已完成', '완료'],
  cancelled: ['已取消', '취소됨'],
}

export const showBookingLabels = (call: Call) =>
  Object.fromEntries(
    Object.entries(labels).map(([status, texts]) => [status, inLang(call, ...texts)]),
  )

/** Whether it still takes up what was booked. */
export const isLive = ({ status }: Booking) => status === 'pending' || status === 'confirmed'

const latestFirst = (one: Booking, other: Booking) => other.createdAt - one.createdAt

const listOf =
  (side: Side, memberOf: (booking: Booking) => number) =>
  <Row extends Booking>({ member_id }: Member, rows: readonly Row[]): Row[] =>
    rows
      .filter((row) => memberOf(row) === member_id && !row.forgottenBy?.includes(side))
      .sort(latestFirst)

export const receivedBy = listOf('host', ({ listing }) => listing.ownerId)

export const madeBy = listOf('guest', ({ guestId }) => guestId)

/** The caller's list on the side that the call names. */
function ownSide(call: Call, member: Member, rows: readonly Booking[]) {
  const side: Side = text(call, 'role') === 'host' ? 'host' : 'guest'
  return { side, list: side === 'host' ? receivedBy(member, rows) : madeBy(member, rows) }
}

const clearAway = (booking: Booking, side: Side) =>
  void (booking.forgottenBy = [...(booking.forgottenBy ?? []), side])

/** Takes a booking that is over from one side's list. */
export function forget(call: Call, member: Member, rows: readonly Booking[]) {
  const { side, list } = ownSide(call, member, rows)
  const booking = list.find(({ id }) => id === number(call, 'reservation_id'))
  if (!booking) return refuse('找不到这个预约', '예약을 찾을 수 없어요')
  if (isLive(booking)) refuse('预约结束后才能删除', '끝난 예약만 지울 수 있어요')
  clearAway(booking, side)
}

export function forgetFinished(call: Call, member: Member, rows: readonly Booking[]) {
  const { side, list } = ownSide(call, member, rows)
  for (const booking of list) if (!isLive(booking)) clearAway(booking, side)
}

const isNext = (status: string): status is Exclude<BookingStatus, 'pending'> =>
  ['confirmed', 'completed', 'cancelled'].includes(status)

/** The booking that a call moves on, and where to. Guests can only cancel, and an end is an end. */
export function findMove<Row extends Booking>(call: Call, member: Member, rows: readonly Row[]) {
  const booking = rows.find((row) => row.id === number(call, 'reservation_id'))
  const isHost = booking?.listing.ownerId === member.member_id
  if (!booking || (!isHost && booking.guestId !== member.member_id)) {
    return refuse('找不到这个预约', '예약을 찾을 수 없어요')
  }
  const status = text(call, 'reservation_status')
  if (!isNext(status)) return refuse('预约状态不正确', '예약 상태가 올바르지 않아요')
  if (!isHost && status !== 'cancelled') {
    return refuse('只有商家可以确认预约', '예약 확정은 사장님만 할 수 있어요')
  }
  if (!isLive(booking)) return refuse('这个预约已经结束', '이미 끝난 예약이에요')
  return { booking, status }
}

/** The other side hears of it. `page` is where clients manage such bookings. */
export function moveTo(
  world: World,
  member: Member,
  booking: Booking,
  status: BookingStatus,
  page: { path: string; guestTab: string },
) {
  booking.status = status
  const { listing, guestId } = booking
  const toGuest = member.member_id === listing.ownerId
  notify(world, toGuest ? guestId : listing.ownerId, {
    category: 'system',
    by: member.member_id,
    title: titled(listing.title, '{}的预约', '{} 예약'),
    preview: labels[status],
    url: page.path + (toGuest ? `?tab=${page.guestTab}` : `?items_id=${listing.id}`),
    image: listing.pictures[0],
  })
}

/** What bookings of tables and of produce share. */
export const showBooking = (call: Call, booking: Booking) => ({
  reservation_id: booking.id,
  reservation_status: booking.status,
  reservation_status_label: inLang(call, ...labels[booking.status]),
  ...showIds(booking.listing),
  cover: pictureUrl(call, booking.listing.pictures[0] ?? ''),
  ...showContact(call.world, booking.guestId, booking.contact),
  remark: booking.remark ?? '',
  ...showStore(call, booking.listing),
  created_at: booking.createdAt,
})
