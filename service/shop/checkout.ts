/*
 * Turns chosen goods into orders in two steps. The first shows the purchase with its amounts and
 * hashes and changes nothing. The second reads the purchase anew from the request and compares it
 * with what the client sends back, so that a price, freight, voucher or address that changed in
 * between stops it. Only then does it place one order per store, all under one payment number,
 * taking stock, using vouchers and, if asked, paying from the balance. Checks come before changes,
 * and that order has to stay.
 */
import { createHash } from 'node:crypto'
import type { Member } from '../members'
import { flag, members, number, refuse, text, texts, type Actions, type Call } from '../wire'
import { now } from '../world'
import { deliveryAddress, showAddress, type Address } from './addresses'
import {
  availableGoods,
  byStore,
  lineSum,
  ownLine,
  removeFromCart,
  showLine,
  type Line,
} from './cart'
import { money, sumOf } from './format'
import { balanceOf, moveForOrder } from './funds'
import { priceOf } from './goods'
import { asOrderLines } from './orderLines'
import { leftToPay, markPaid, orderAmount, orders, orderSn, type Order } from './orders'
import { checkPassword } from './passwords'
import type { Store } from './stores'
import { bestVoucher, markVoucher, type HeldVoucher } from './vouchers'

/** What one store will send. */
interface Part {
  store: Store
  lines: Line[]
  freight: number
  voucher?: HeldVoucher
}

interface Purchase {
  parts: Part[]
  /**
   * Missing for a member without addresses. The first step still shows such a purchase; the second
   * refuses it.
   */
  address?: Address
  /**
   * What is due for all parts together, with freight added and vouchers taken off.
   */
  amount: number
}

/** "id|number", joined by commas: lines of the cart, or one article to buy at once. */
function wantedLines(call: Call, member: Member): Line[] {
  const fromCart = flag(call, 'ifcart')
  return texts(call, 'cart_id').map((part) => {
    const [id = 0, quantity = 1] = part.split('|').map(Number)
    const itemId = fromCart ? ownLine(call.world, member, id).itemId : id
    const goods = availableGoods(call.world, itemId, quantity)
    return { goods, quantity, cartId: fromCart ? id : undefined }
  })
}

function readPurchase(call: Call, member: Member): Purchase {
  const lines = wantedLines(call, member)
  if (!lines.length) refuse('请选择商品', '상품을 선택해 주세요')
  // Freight is charged once per line, whatever its quantity. At most one voucher is taken per
  // store, chosen by the sum of that store's goods without freight.
  const parts = byStore(lines).map((part) => ({
    ...part,
    freight: sumOf(part.lines, ({ goods }) => goods.article.freight),
    voucher: bestVoucher(call.world, member, part.store, lineSum(part.lines)),
  }))
  // For one store with goods for 100, freight of 8 and a voucher of 10, the amount is 98.
  return {
    parts,
    address: deliveryAddress(call.world, member, number(call, 'address_id')),
    amount: sumOf(
      parts,
      ({ lines: own, freight, voucher }) => lineSum(own) + freight - (voucher?.template.price ?? 0),
    ),
  }
}

/** They stand for what the buyer has seen: the lines, the amounts and the address. */
function hashesOf(member: Member, { parts, address, amount }: Purchase) {
  // Whatever must not change between the two steps belongs in here. The unit price is listed
  // beside the quantity, so a new price alters the hashes even if the total happens to stay the
  // same.
  const seen = [
    member.member_id,
    address?.id,
    amount,
    parts.map(({ lines, freight, voucher }) => [
      lines.map(({ goods, quantity }) => [goods.variant.id, quantity, priceOf(goods)]),
      freight,
      voucher?.id,
    ]),
  ]
  // The purpose is hashed along with the data, so the three results differ though they cover the
  // same purchase.
  const hash = (purpose: string) =>
    createHash('sha256')
      .update(JSON.stringify([purpose, seen]))
      .digest('hex')
  return {
    vat_hash: hash('vat'),
    offpay_hash: hash('offpay'),
    offpay_hash_batch: hash('offpay batch'),
  }
}

const voucherText = ({ store, voucher }: Part) =>
  voucher ? [`${voucher.templateId}|${store.id}|${voucher.template.price}`] : []

function showPurchase(call: Call, member: Member, purchase: Purchase) {
  // The client gets vat_hash on its own and the other two inside address_api, but checkSeen
  // expects all three back as plain parameters under these names.
  const { vat_hash, ...offpay } = hashesOf(member, purchase)
  return {
    store_cart_list: Object.fromEntries(
      purchase.parts.map(({ store, lines, freight, voucher }) => [
        store.id,
        {
          store_id: store.id,
          store_name: store.name,
          store_freight_fee: money(freight),
          store_voucher_info: voucher
            ? { voucher_t_id: voucher.templateId, voucher_price: money(voucher.template.price) }
            : {},
          items_list: lines.map((line) => showLine(call, line)),
        },
      ]),
    ),
    order_amount: money(purchase.amount),
    store_freight_total: money(sumOf(purchase.parts, ({ freight }) => freight)),
    available_predeposit: money(balanceOf(call.world, member)),
    vat_hash,
    address_api: offpay,
    address_info: purchase.address ? showAddress(purchase.address) : {},
    rpt_info: {},
  }
}

function checkSeen(call: Call, member: Member, purchase: Purchase) {
  const hashes = Object.entries(hashesOf(member, purchase))
  const vouchers = purchase.parts.flatMap(voucherText)
  // Passing each piece through Number evens out the spelling, so "3|1|5.00" equals the "3|1|5" of
  // voucherText. Both lists are sorted before they are compared, so the order in which the client
  // sends them does not matter.
  const sent = texts(call, 'voucher').map((each) => each.split('|').map(Number).join('|'))
  if (
    hashes.some(([name, hash]) => text(call, name) !== hash) ||
    sent.sort().join() !== vouchers.sort().join()
  ) {
    refuse('订单内容有变化，请重新确认', '주문 내용이 바뀌었어요. 다시 확인해 주세요')
  }
}

/**
 * Receiver and discount are written into the order as plain values, so a later change of the
 * address does not reach it. Each order of a purchase carries the same message. fromBalance starts
 * at 0 and is filled in by payFromBalance.
 */
const asOrder = (
  call: Call,
  address: Address,
  part: Part,
  numbers: Pick<Order, 'id' | 'paySn' | 'buyerId'>,
): Order => ({
  ...numbers,
  store: part.store,
  lines: asOrderLines(numbers.id, part.lines),
  freight: part.freight,
  discount: part.voucher?.template.price ?? 0,
  voucherId: part.voucher?.id,
  fromBalance: 0,
  receiver: {
    name: address.name,
    phone: address.phone,
    address: [address.region, address.street].filter(Boolean).join(' '),
  },
  message: text(call, 'pay_message'),
  createdAt: now(),
  parcels: [],
})

/** Pays as much as the balance holds. */
function payFromBalance(call: Call, member: Member, order: Order) {
  // A balance of 50 against an order of 80 takes 50; a larger balance takes just the 80. It is
  // read anew for each order, and the amount is passed on as negative because it leaves the
  // account.
  order.fromBalance = Math.min(balanceOf(call.world, member), orderAmount(order))
  moveForOrder(call.world, member.member_id, -order.fromBalance, orderSn(order))
}

export const checkoutActions: Actions = {
  'member_buy/buy_step1': members((call, member) => ({
    data: showPurchase(call, member, readPurchase(call, member)),
  })),

  'member_buy/buy_step2': members((call, member) => {
    const purchase = readPurchase(call, member)
    const { parts, address } = purchase
    if (!address) return refuse('请选择收货地址', '배송지를 선택해 주세요')
    checkSeen(call, member, purchase)
    const usesBalance = flag(call, 'pd_pay')
    // A password that was sent is checked even when the balance is not used. This stands before
    // the first change, so a wrong one places nothing.
    if (usesBalance || text(call, 'password')) checkPassword(call, member)

    const kept = orders(call.world)
    // Taken before the loop raises lastId: if that is 7, orders 8 and 9 both get the payment
    // number 868. Orders with the same paySn are shown and paid as one group.
    const paySn = `86${kept.lastId + 1}`
    const placed = parts.map((part) => {
      const id = ++kept.lastId
      const order = asOrder(call, address, part, { id, paySn, buyerId: member.member_id })
      for (const { goods, quantity } of part.lines) goods.variant.stock -= quantity
      if (part.voucher) markVoucher(call.world, part.voucher.id, true)
      // Has to come before leftToPay is asked, so that an order the balance covers in full is
      // marked as paid at once. Parts are served in turn, and the earlier ones draw on the balance
      // first.
      if (usesBalance) payFromBalance(call, member, order)
      if (!leftToPay(order)) markPaid(call.world, order)
      return order
    })
    // Orders join the list only after the whole loop, so the steps inside it work on orders that
    // cannot be found there yet.
    kept.list.push(...placed)
    removeFromCart(
      call.world,
      parts.flatMap(({ lines }) => lines),
    )
    // The amounts are plain numbers here, while the first step sends them through money. pd_amount
    // is what the balance paid, and api_pay_amount is what is still open over all the orders.
    return {
      data: {
        pay_sn: paySn,
        order_amount: purchase.amount,
        pd_amount: sumOf(placed, ({ fromBalance }) => fromBalance),
        api_pay_amount: sumOf(placed, leftToPay),
      },
    }
  }),
}
