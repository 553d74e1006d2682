import { storedName } from '../files'
import { editListing, emptyListing, rowsOf } from '../listingForms'
import { findOwn } from '../listings'
import { flag, members, number, ok, text, type Actions, type Call } from '../wire'
import { produce, type Produce, type Product } from './produce'

/** Orders name products by their ids: one that is still there keeps its own. */
function readProducts(call: Call, listing: Produce): Product[] {
  const all = produce(call.world).list.flatMap(({ products }) => products)
  let lastId = Math.max(...all.map(({ id }) => id))
  return rowsOf(call, 'produce_items').map((row) => {
    const name = text(row, 'item_name')
    return {
      id: listing.products.find((product) => product.name === name)?.id ?? ++lastId,
      name,
      picture: storedName(text(row, 'image_name')),
      price: number(row, 'price'),
      stock: number(row, 'stock'),
      unit: text(row, 'unit_text'),
    }
  })
}

function editProduce(call: Call, listing: Produce) {
  editListing(call, listing)
  listing.pickup = flag(call, 'pickup_enabled')
  listing.delivery = flag(call, 'delivery_enabled')
  listing.notice = text(call, 'booking_notice')
  listing.products = readProducts(call, listing)
}

export const publishActions: Actions = {
  'member_agriculture/publish_listing': members((call, member) => {
    const { list } = produce(call.world)
    const listing: Produce = {
      ...emptyListing(member, list),
      pickup: false,
      delivery: false,
      products: [],
      notice: '',
      status: 'available',
    }
    editProduce(call, listing)
    list.unshift(listing)
    return ok
  }),

  'member_agriculture/update_listing_info': members((call, member) => {
    editProduce(call, findOwn(call, member, produce(call.world).list))
    return ok
  }),
}
