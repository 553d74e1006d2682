import { isLive, type Booking } from '../bookings'
import { registerItems } from '../items'
import { asItem, attach, type Listing } from '../listings'
import { stateOf } from '../world'
import { sampleBookings, sampleRestaurants } from './samples'

/** The clients have names for these: hall, room, window, private, villa, outdoor. */
const seats = ['hall', 'room', 'window', 'private', 'villa', 'outdoor'] as const
export type Seat = (typeof seats)[number]

export const isSeat = (name: string): name is Seat => seats.some((seat) => seat === name)

export interface Table {
  id: string
  name: string
  seats: number
  seat: Seat
}

export interface Dish {
  name: string
  quantity: string
  price: number
  description?: string
  picture?: string
  /** It costs extra. */
  extra?: boolean
}

export interface SetMenu {
  name: string
  price: number
  description: string
  picture: string
  dishes: Dish[]
}

/** What the host decided for one day. */
export interface DayRule {
  date: string
  action: 'block' | 'open'
  note: string
}

export interface Restaurant extends Listing {
  price: number
  opens: string
  closes: string
  tables: Table[]
  menus?: SetMenu[]
  /** Guests choose a set menu with their table. */
  preOrder?: boolean
  /** A booking takes the whole house for its day. */
  onePartyADay?: boolean
  rules?: DayRule[]
  notice: string
  status: 'available' | 'hidden'
}

export interface TableBooking extends Booking<Restaurant> {
  date: string
  time: string
  guests: number
  tableId: string
  menus: SetMenu[]
  /** What the host writes with the confirmation. */
  hostNote?: string
}

export const restaurants = stateOf(({ startedAt }) => {
  const list: Restaurant[] = sampleRestaurants(startedAt)
  const bookings: TableBooking[] = attach(list, sampleBookings(startedAt))
  return { list, bookings }
})

export const isListed = (restaurant: Restaurant) => restaurant.status === 'available'

/** The first table that a booking would have to share at its time. */
export const clashOf = (bookings: readonly TableBooking[], wanted: TableBooking) =>
  bookings.find(
    (other) =>
      other.id !== wanted.id &&
      isLive(other) &&
      other.listing === wanted.listing &&
      other.date === wanted.date &&
      other.time === wanted.time &&
      other.tableId === wanted.tableId,
  )

registerItems('restaurants', (world) =>
  restaurants(world).list.map((restaurant) => ({
    ...asItem(restaurant),
    kind: 'pension',
    price: restaurant.price,
    status: restaurant.status,
    listed: isListed(restaurant),
  })),
)
