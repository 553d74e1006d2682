/*
 * Gathers the actions of the shop's modules into one table, from action name to handler. The last
 * two imports bring in no names and are there for what they do on loading: items, for one,
 * registers the shop's goods, which would be missing from the shared items without it.
 */
import type { Actions } from '../wire'
import { accountActions } from './account'
import { deliveryAddressActions } from './addresses'
import { brandActions } from './brands'
import { browseActions } from './browse'
import { buyerOrderActions } from './buyerOrders'
import { cartActions } from './cart'
import { categoryActions } from './categories'
import { checkoutActions } from './checkout'
import { evaluateActions } from './evaluate'
import { fundActions } from './funds'
import { passwordActions } from './passwords'
import { paymentActions } from './payments'
import { pointActions } from './points'
import { sellerActions } from './seller'
import { sellerGoodsActions } from './sellerGoods'
import { sellerOrderActions } from './sellerOrders'
import { storeFavoriteActions } from './storeFavorites'
import { voucherActions } from './vouchers'
import './items'
import './samples/reviews'

/**
 * Where two modules used the same action name, the one spread later would win silently.
 */
export const shopActions: Actions = {
  ...accountActions,
  ...brandActions,
  ...browseActions,
  ...buyerOrderActions,
  ...cartActions,
  ...categoryActions,
  ...checkoutActions,
  ...deliveryAddressActions,
  ...evaluateActions,
  ...fundActions,
  ...passwordActions,
  ...paymentActions,
  ...pointActions,
  ...sellerActions,
  ...sellerGoodsActions,
  ...sellerOrderActions,
  ...storeFavoriteActions,
  ...voucherActions,
}
