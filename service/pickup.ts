/*
 * Keeps track of used goods that the service fetches and sells for their sellers, and gives the
 * one runner the actions to work through them. A pickup lives on its goods, and tasks are gathered
 * anew from the goods list with each call. The runner goes from the list, grouped by seller, to
 * one seller's items and then sets a status, which is written straight into the stored pickup.
 * Buyers and sellers see the same record through showPickup.
 */
import { memberById } from './members'
import { storedPersonName } from './people'
import { pictureUrl } from './files'
import { liesIn, regionIn, regionLabel } from './regions'
import { usedGoods } from './usedGoods/goods'
import { inLang, members, nested, number, ok, refuse, text, texts } from './wire'
import type { Actions, Call, Result } from './wire'

/** The service fetches a thing from its seller, sells it and brings it back if need be. */
export interface Pickup {
  /**
   * Turned off when the thing has been brought back; the record itself stays.
   */
  enabled: boolean
  status: PickupStatus
  phone: string
  area: string
  address: string
  /** YYYY-MM-DD */
  date: string
  /**
   * Start and end of the time for fetching, shown as "from - to".
   */
  from: string
  to: string
  memo: string
  /** What the runner has to say about it. */
  note?: string
  finalPrice: number
  serviceFee: number
  returned?: { method: string; memo: string; media: unknown }
}

/**
 * The keys are the stored and sent values, and the type below is derived from them, so a status
 * can't be added without both labels.
 */
const statuses = {
  requested: { zh: '待取件', ko: '픽업 대기' },
  contacting: { zh: '联系中', ko: '연락 중' },
  picking: { zh: '取件中', ko: '픽업 중' },
  picked: { zh: '已取件', ko: '픽업 완료' },
  selling: { zh: '代卖中', ko: '대행 판매 중' },
  cancelled: { zh: '已取消取件', ko: '픽업 취소' },
  cancel_requested: { zh: '申请取消', ko: '취소 요청' },
  cancel_completed: { zh: '已退回卖家', ko: '반환 완료' },
}

export type PickupStatus = keyof typeof statuses

/** Fetches everything that has to be fetched. */
const runnerId = 105

export function showPickup(call: Call, goodsId: number, pickup: Pickup | undefined) {
  // Goods without a pickup send this flag alone, so clients have to look at it before they read
  // other fields.
  if (!pickup) return { pickup_enabled: 0 }
  const runner = memberById(call.world, runnerId)
  const { zh, ko } = statuses[pickup.status]
  return {
    pickup_enabled: Number(pickup.enabled),
    // A thing is fetched only once.
    pickup_id: goodsId,
    pickup_phone: pickup.phone,
    pickup_area_info: pickup.area,
    pickup_address: pickup.address,
    pickup_date: pickup.date,
    pickup_time_start: pickup.from,
    pickup_time_end: pickup.to,
    pickup_memo: pickup.memo,
    pickup_member_id: runnerId,
    pickup_member_name: runner ? storedPersonName(runner) : '',
    pickup_status_note: pickup.note ?? '',
    status: pickup.status,
    status_label: inLang(call, zh, ko),
    // Nobody can show or describe a thing that is on its way.
    chat_allowed: Number(pickup.status !== 'picking'),
    final_price: pickup.finalPrice,
    service_fee: pickup.serviceFee,
    badge_text_zh: '平台代卖',
    badge_text_ko: '본사대행',
    buyer_notice_zh: '这件商品由平台上门取件并代卖，成交后由平台交给你。',
    buyer_notice_ko: '본사가 물건을 받아 대신 판매하고, 거래가 되면 직접 전해 드립니다.',
  }
}

/**
 * Wraps an action so that it runs for the runner alone. The member isn't passed on, since it can
 * be nobody else.
 */
const runner = (run: (call: Call) => Result) =>
  members((call, member) => {
    if (member.member_id !== runnerId) refuse('只有取件员可以操作', '픽업 담당자만 할 수 있어요')
    return run(call)
  })

/** What is brought back isn't fetched again, but its end stays on the list. */
const tasksOf = (call: Call) =>
  usedGoods(call.world).list.flatMap(({ pickup, ...goods }) =>
    pickup && (pickup.enabled || pickup.status === 'cancel_completed')
      ? [{ goods, pickup, ...placeOf(pickup) }]
      : [],
  )

/**
 * "延吉 北大区" splits into city and district; a part that is missing becomes an empty string, which
 * tabs leaves without a tab of its own.
 */
function placeOf({ area }: Pickup) {
  const [city = '', district = ''] = regionIn(area).split(' ')
  return { city, district }
}

/**
 * An empty field in the call sets no limit: with city 延吉 and no district, every task in 延吉 passes.
 */
const lies = (call: Call) => (task: { city: string; district: string }) =>
  (['city', 'district'] as const).every((name) => [task[name], ''].includes(text(call, name)))

/**
 * Keeps the order of first appearance: a, b, a gives a with 2 and b with 1.
 */
const countBy = (names: readonly string[]) =>
  [...new Set(names)].map((name) => [name, names.filter((each) => each === name).length] as const)

/**
 * Tasks without a known place count under "all" but get no tab, so the named tabs can add up to
 * less: 延吉, nothing, 延吉 gives 3 for all and 2 for 延吉.
 */
function tabs(call: Call, names: readonly string[]) {
  const known = countBy(names.filter(Boolean))
  return [
    { key: '', label: inLang(call, '全部', '전체'), count: names.length },
    ...known.map(([key, count]) => ({ key, label: regionLabel(call.lang, key), count })),
  ]
}

export const pickupActions: Actions = {
  'member_pickup/list': runner((call) => {
    // Three sets, each narrower: city tabs count all tasks, district tabs those in the chosen
    // city, and groups only what passes both. Counting tabs from the narrowest set would make the
    // other choices disappear.
    const all = tasksOf(call)
    const city = text(call, 'city')
    const inCity = all.filter((task) => [task.city, ''].includes(city))
    const shown = inCity.filter(lies(call))
    // Ids become strings because countBy works on names; they are turned back into numbers below.
    const sellers = countBy(shown.map(({ goods }) => String(goods.sellerId)))
    return {
      data: {
        city_tabs: tabs(
          call,
          all.map((task) => task.city),
        ),
        district_tabs: city
          ? tabs(
              call,
              inCity.map((task) => task.district),
            )
          : [],
        groups: sellers.map(([id, count]) => {
          const own = shown.filter(({ goods }) => String(goods.sellerId) === id)
          const seller = memberById(call.world, Number(id))
          // The id was counted from the same tasks, so there is at least one, which the cast tells
          // the type checker. The group takes its phone and place from the first.
          const [{ pickup, ...place }] = own as [(typeof own)[number]]
          return {
            seller_member_id: Number(id),
            seller_name: seller ? storedPersonName(seller) : '',
            phone: pickup.phone,
            city: regionLabel(call.lang, place.city),
            district: regionLabel(call.lang, place.district),
            item_count: count,
            status_counts: Object.fromEntries(countBy(own.map((task) => task.pickup.status))),
          }
        }),
      },
    }
  }),

  'member_pickup/seller_items': runner((call) => ({
    data: {
      items: tasksOf(call)
        .filter(lies(call))
        .filter(({ goods }) => goods.sellerId === number(call, 'seller_member_id'))
        .map(({ goods, pickup }) => ({
          pickup_id: goods.id,
          items_id: goods.id,
          items_commonid: goods.commonId,
          title: goods.title,
          cover: pictureUrl(call, goods.pictures[0] ?? ''),
          price: goods.price,
          status: pickup.status,
          pickup_date: pickup.date,
          pickup_time: `${pickup.from} - ${pickup.to}`,
          area_info: pickup.area,
          address: pickup.address,
        })),
    },
  })),

  'member_pickup/update_status': runner((call) => {
    const status = text(call, 'status')
    // Four of the eight statuses can be set here. The check also bears out the cast further down,
    // where the text is stored as a status.
    if (!['picking', 'picked', 'cancelled', 'cancel_completed'].includes(status)) {
      refuse('取件状态不正确', '픽업 상태가 올바르지 않아요')
    }
    // With an id that one thing is meant, and seller and place are ignored; without one, all of
    // the seller's things in the given place are.
    const id = number(call, 'pickup_id')
    // Statuses that a task may have now; an empty list sets no limit. It lets a change for a whole
    // group pass over things that are at another stage.
    const current = texts(call, 'current_status')
    const places = [text(call, 'city'), text(call, 'district')]
    const tasks = usedGoods(call.world).list.flatMap((goods) => {
      const { pickup } = goods
      const asked = id
        ? goods.id === id
        : goods.sellerId === number(call, 'seller_member_id') &&
          places.every((place) => liesIn(pickup?.area ?? '', place))
      // Things already brought back are no longer enabled, so they can't be updated again.
      const fits = pickup?.enabled && (!current.length || current.includes(pickup.status))
      return asked && fits ? [pickup] : []
    })
    // Refused before anything is written, so a call that matches nothing isn't answered with ok.
    if (!tasks.length) refuse('没有可以更新的取件', '변경할 픽업이 없어요')
    for (const pickup of tasks) {
      // These are the pickups held by the goods, not copies, so the assignment is all the saving
      // there is.
      pickup.status = status as PickupStatus
      if (status !== 'cancel_completed') continue
      // Takes the thing out of later updates, while tasksOf still lists it because of its status.
      pickup.enabled = false
      pickup.returned = {
        method: text(call, 'return_method'),
        memo: text(call, 'return_memo'),
        media: nested(call, 'return_media'),
      }
    }
    return ok
  }),
}
