/*
 * Creates and edits produce listings from the sent form. Both actions go through `editProduce`,
 * which overwrites the form's fields, so a field left out of an edit isn't kept from before.
 * Products are rebuilt from the rows while their ids are carried over, since orders find their
 * products by id when stock is given back.
 */
import { storedName } from '../files'
import { editListing, emptyListing, rowsOf } from '../listingForms'
import { findOwn } from '../listings'
import { flag, members, number, ok, text, type Actions, type Call } from '../wire'
import { produce, type Produce, type Product } from './produce'

/** Orders name products by their ids: one that is still there keeps its own, and none is given twice. */
function readProducts(call: Call, listing: Produce): Product[] {
  const kept = produce(call.world)
  // A copy, because ids are used up by removing products from it, and the listing's own array must
  // stay whole meanwhile.
  const known = [...listing.products]
  // The name decides, and the unit only chooses among equal names. With pears by the box (4) and
  // by the bag (5), a row for bags takes 5, and a next one for pears by the basket takes the
  // remaining 4. A third row of pears gets a new id. So a changed unit keeps the id, and a changed
  // name doesn't.
  const takeId = (name: string, unit: string) => {
    const same = known.filter((product) => product.name === name)
    const found = same.find((product) => product.unit === unit) ?? same[0]
    if (!found) return ++kept.lastProductId
    known.splice(known.indexOf(found), 1)
    return found.id
  }
  return rowsOf(call, 'produce_items').map((row) => {
    const name = text(row, 'item_name')
    const unit = text(row, 'unit_text')
    return {
      id: takeId(name, unit),
      name,
      picture: storedName(text(row, 'image_name')),
      price: number(row, 'price'),
      stock: number(row, 'stock'),
      unit,
    }
  })
}

function editProduce(call: Call, listing: Produce) {
  editListing(call, listing)
  listing.pickup = flag(call, 'pickup_enabled')
  listing.delivery = flag(call, 'delivery_enabled')
  listing.notice = text(call, 'booking_notice')
  // The old products are read for their ids before the new array replaces them.
  listing.products = readProducts(call, listing)
}

export const publishActions: Actions = {
  'member_agriculture/publish_listing': members((call, member) => {
    const { list } = produce(call.world)
    // Placeholders that complete the type until `editProduce` fills in the form's values.
    const listing: Produce = {
      ...emptyListing(member, list),
      pickup: false,
      delivery: false,
      products: [],
      notice: '',
      status: 'available',
    }
    // Filled in before it joins the list, so a form that is refused on the way leaves no half-made
    // listing behind.
    editProduce(call, listing)
    list.unshift(listing)
    return ok
  }),

  'member_agriculture/update_listing_info': members((call, member) => {
    editProduce(call, findOwn(call, member, produce(call.world).list))
    return ok
  }),
}
