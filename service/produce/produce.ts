/*
 * Defines listings of produce and the orders for them, and holds both for a world, starting from
 * samples. Products live inside their listing, while an order refers to its listing and carries
 * copies of the products it names. `orderLines` makes these copies for sample orders and new
 * reservations alike. The listings are also registered as general items, with their lowest price.
 */
import type { Booking } from '../bookings'
import { registerItems } from '../items'
import { asItem, attach, type Listing } from '../listings'
import { stateOf } from '../world'
import { sampleOrders, sampleProduce } from './samples'

export interface Product {
  id: number
  name: string
  picture: string
  price: number
  stock: number
  unit: string
}

export interface Produce extends Listing {
  pickup: boolean
  delivery: boolean
  products: Product[]
  notice: string
  /**
   * Only `available` listings can be ordered from; `completed` ones can still be listed on
   * request.
   */
  status: 'available' | 'paused' | 'completed'
}

/** A product as it was when it was ordered. */
export type OrderLine = Product & { quantity: number }

export interface Order extends Booking<Produce> {
  mode: 'pickup' | 'delivery'
  /** Where the buyer wants it brought. */
  address?: string
  date: string
  lines: OrderLine[]
  sellerNote?: string
}

export const produce = stateOf(({ startedAt }) => {
  const list: Produce[] = sampleProduce(startedAt)
  // Samples name their products by quantity only; the lines are filled in from the listing that
  // `attach` has joined to the order.
  const orders: Order[] = attach(list, sampleOrders(startedAt)).map(({ quantities, ...order }) => ({
    ...order,
    lines: orderLines(order.listing, quantities),
  }))
  // The highest id in use. Publishing counts on from here, so that the id of a removed product
  // isn't given to another one.
  const lastProductId = Math.max(...list.flatMap(({ products }) => products.map(({ id }) => id)))
  return { list, orders, lastProductId }
})

/** Product id to quantity. */
export type Quantities = Readonly<Record<number, number>>

/**
 * Copies each chosen product, so a later change of price or name leaves the order alone. Lines
 * follow the listing's order, and ids that it doesn't have are ignored; the caller has to notice
 * that.
 */
export const orderLines = (listing: Produce, quantities: Quantities): OrderLine[] =>
  listing.products.flatMap((product) => {
    const quantity = quantities[product.id]
    // Missing and zero quantities both drop the product.
    return quantity ? { ...product, quantity } : []
  })

/**
 * Prices 12 and 8.5 give 8.5. Without products `Math.min` would give Infinity, hence the 0.
 */
export const lowestPrice = ({ products }: Produce) =>
  products.length ? Math.min(...products.map(({ price }) => price)) : 0

registerItems('produce', (world) =>
  produce(world).list.map((listing) => ({
    ...asItem(listing),
    kind: 'agriculture',
    price: lowestPrice(listing),
    status: listing.status,
    listed: listing.status === 'available',
  })),
)
