/*
 * Finds out which store a call speaks for and lets seller actions run only with that store in
 * hand. A merchant logs in first and gets a key that is kept in two places, the session map here
 * and the member keys; both must hold it for the store to open. A personal store needs no such
 * login, as its owner's member key leads to it. The helpers for store fields and for a store's
 * articles serve the other seller files too.
 */
import { memberState } from '../members'
import { commentsOn } from '../reviews'
import {
  inLang,
  open,
  refuse,
  text,
  type Action,
  type Actions,
  type Call,
  type Result,
} from '../wire'
import { stateOf, type World } from '../world'
import { shop, type Article } from './goods'
import { orders, stateOfOrder, states } from './orders'
import { stores, type Store } from './stores'

/** Seller key to store. */
const sessions = stateOf(() => new Map<string, Store>())

function startSession(world: World, store: Store): string {
  const key = `seller-${crypto.randomUUID()}`
  sessions(world).set(key, store)
  // Among the member keys it stands for nobody, but expires with them.
  memberState(world).keys.set(key, { id: 0, login: '' })
  return key
}

/** A merchant's store opens with its seller key alone, a personal one with its owner's member key. */
function openedStore({ world, key, member }: Call): Store | undefined {
  const opened = sessions(world).get(key)
  // A key from the session map is decided here: once its member record has expired the answer is
  // no store, even though the map still holds the key.
  if (opened) return memberState(world).keys.has(key) ? opened : undefined
  return stores.find(({ type, ownerId }) => type === 'personal' && ownerId === member?.member_id)
}

/**
 * Built on open because a merchant's call may come without a member.
 */
export const sellers = (run: (call: Call, store: Store) => Result): Action =>
  open((call) => {
    const store = openedStore(call)
    if (store) return run(call, store)
    const error = inLang(call, '请使用商家账号', '판매자 계정을 사용해 주세요')
    // A good member key without a store isn't renewed.
    return { code: 1, ...(!call.member && { login: -1 }), data: { error } }
  })

export const showSeller = (store: Store) => ({
  seller_name: store.sellerName,
  seller_type: store.type,
  store_id: store.id,
  store_name: store.name,
  store_type: store.type,
})

export const soldBy = (world: World, store: Store) =>
  shop(world).articles.filter((article) => article.store === store)

function showStatistics(world: World, store: Store) {
  const articles = soldBy(world, store)
  // One variant stands for each article, since its questions are shared by its variants. With all
  // three T-shirt variants, its one unanswered question would count as 3.
  const ids = articles.flatMap(({ variants }) => variants.slice(0, 1).map(({ id }) => id))
  const sold = orders(world).list.filter((order) => order.store === store)
  const inState = (state: Article['state']) =>
    articles.filter((each) => each.state === state).length
  const reached = (state: number) => sold.filter((order) => stateOfOrder(order) === state).length
  // The evalcount subtraction relies on reviewed orders being in the received state; one in
  // another state would be taken off without having been counted.
  return {
    itemscount: articles.length,
    online: inState('online'),
    offline: inState('offline'),
    lockup: inState('locked'),
    waitverify: inState('waiting'),
    payment: reached(states.unpaid),
    delivery: reached(states.paid),
    send: reached(states.shipped),
    // Received, but nobody has said yet how it was.
    evalcount: reached(states.received) - sold.filter(({ reviewed }) => reviewed).length,
    cancel: reached(states.cancelled),
    consult: ids.flatMap((id) => commentsOn(world, id)).filter(({ reply }) => !reply).length,
    ...showSeller(store),
  }
}

export const sellerActions: Actions = {
  'seller_login/index': open((call) => {
    const store = stores.find(
      ({ type, sellerName }) => type === 'merchant' && sellerName === text(call, 'seller_name'),
    )
    // Any password will do, but never as it was typed.
    if (!store || !/^[0-9a-f]{32,}$/.test(text(call, 'password'))) {
      return refuse('商家账号或密码不正确', '판매자 계정 또는 비밀번호가 올바르지 않아요')
    }
    return { data: { key: startSession(call.world, store), ...showSeller(store) } }
  }),

  'seller_center/statistics': sellers((call, store) => ({
    data: showStatistics(call.world, store),
  })),
}
