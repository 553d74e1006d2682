/*
 * Lays the fields of a form over a record of used goods and changes that record in place. The
 * plain fields come first, then the pickup if the form mentions it, then the car_ and estate_
 * fields. A trade status hidden among the latter goes through `setTradeStatus`, so that a sale is
 * recorded as it is elsewhere.
 */
import { storedName } from '../files'
import { flag, number, text, texts, type Call } from '../wire'
import { now } from '../world'
import { amount, type UsedGoods } from './goods'
import { setTradeStatus } from './trade'

const sent = (call: Call, name: string) => call.fields[name] !== undefined

/** "1,280.00" comes back as 1280, which is no change. */
const isChanged = (call: Call, name: string, price: string) =>
  sent(call, name) && number(call, name) !== amount(price)

function editPickup(call: Call, goods: UsedGoods) {
  const known = goods.pickup
  const enabled = flag(call, 'pickup_service_enabled')
  // Switching off what was never on leaves no pickup record behind.
  if (!enabled && !known?.enabled) return
  // A pickup that was on keeps its status, even while being switched off; one switched on, or on
  // again, starts at 'requested'.
  goods.pickup = {
    ...known,
    enabled,
    status: known?.enabled ? known.status : 'requested',
    phone: text(call, 'pickup_phone'),
    area: text(call, 'pickup_area_info'),
    address: text(call, 'pickup_address'),
    date: text(call, 'pickup_date'),
    from: text(call, 'pickup_time_start'),
    to: text(call, 'pickup_time_end'),
    memo: text(call, 'pickup_memo'),
    finalPrice: number(call, 'pickup_final_price'),
    serviceFee: number(call, 'pickup_service_fee'),
  }
}

/** The specifications of a car or a flat; the form of flats has the trade status among them. */
function editFacts(call: Call, goods: UsedGoods) {
  const status = text(call, 'estate_trade_status')
  if (status) setTradeStatus(call.world, goods, status)
  // The lookahead drops estate_trade_status, which is a state and not a fact, but lets
  // estate_trade_kind through.
  const names = Object.keys(call.fields).filter((name) =>
    /^(car|estate)_(?!trade_status$)/.test(name),
  )
  const facts = names.map((name) => [
    name,
    name.endsWith('_list') ? texts(call, name) : call.fields[name],
  ])
  if (facts.length) goods.facts = { ...goods.facts, ...Object.fromEntries(facts) }
}

/** Lays the form over what is there. What wasn't sent stays, and so does a place left empty. */
export function editUsedGoods(call: Call, goods: UsedGoods) {
  goods.title = text(call, 'title') || goods.title
  goods.categoryId = number(call, 'cate_id') || goods.categoryId
  goods.region = text(call, 'region_text', 'fullAddress', 'area_info') || goods.region
  goods.addressId = number(call, 'address_id') || goods.addressId
  // Presence decides here, so a body can be emptied, while an empty title above falls back to the
  // old one.
  if (sent(call, 'body')) goods.body = text(call, 'body')
  if (isChanged(call, 'price', goods.price)) goods.price = text(call, 'price')
  // Without a market price of its own, the thing is compared with the price set just above. If
  // both fields say 1500, nothing is stored and the detail shows the price instead.
  if (isChanged(call, 'market_price', goods.marketPrice ?? goods.price)) {
    goods.marketPrice = text(call, 'market_price')
  }
  if (sent(call, 'allow_offer')) goods.allowOffer = flag(call, 'allow_offer')
  if (sent(call, 'is_free')) goods.free = flag(call, 'is_free')
  if (sent(call, 'image_names')) goods.pictures = texts(call, 'image_names').map(storedName)
  if (sent(call, 'items_video')) goods.video = storedName(text(call, 'items_video'))
  if (sent(call, 'pickup_service_enabled')) editPickup(call, goods)
  editFacts(call, goods)
  goods.editedAt = now()
}
