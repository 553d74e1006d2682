/*
 * Builds sample goods that carry a pickup, one for each row of `tasks`. A row gives what differs,
 * `places` adds the seller's contact details, and the position in the table decides id, age, views
 * and date.
 */
import { dayText, days } from '../../days'
import type { PickupStatus } from '../../pickup'
import type { Sample } from '../goods'

type Task = readonly [
  sellerId: number,
  categoryId: number,
  title: string,
  picture: string,
  price: number,
  status: PickupStatus,
]

/**
 * Keyed by the seller's member id. A seller used in `tasks` needs an entry here, as the cast below
 * hides a missing one from the compiler and reading its area would then throw.
 */
const places = {
  101: { phone: '13700000101', area: '延吉 北大区', address: '北大新村 6 号楼 2 单元 301' },
  102: { phone: '13700000102', area: '延吉 公园区', address: '공원로 27호, 1층 카페 옆' },
  103: { phone: '13800001234', area: '延吉 河南区', address: '河南街 18 号 2 单元' },
  104: { phone: '13900005678', area: '龙井', address: '龙井 六道河路 88 号' },
}

/** What the runner fetches or has fetched, in every state. */
const tasks: readonly Task[] = [
  [101, 17, '儿童绘本一套二十本', 'books-2', 90, 'requested'],
  [102, 112, '원목 책상 스탠드', 'desk-lamp-1', 80, 'requested'],
  [102, 152, '캠핑 텐트 3인용', 'tent-1', 260, 'contacting'],
  [102, 111, '사무용 의자, 바퀴 새것', 'office-chair-2', 150, 'picked'],
  [103, 121, '电饭煲五升，内胆换新', 'rice-cooker-1', 110, 'picking'],
  [103, 122, '单开门小冰箱', 'fridge-2', 380, 'selling'],
  [104, 151, '公路自行车，轮胎刚换', 'bicycle-3', 560, 'cancel_requested'],
  [104, 17, '木吉他带琴包', 'guitar-1', 240, 'requested'],
  [104, 111, '双人布沙发', 'sofa-3', 420, 'cancelled'],
  [104, 16, '冬天穿的长羽绒服', 'winter-coat-1', 180, 'cancel_completed'],
  [104, 14, '积木一大箱', 'toy-blocks-1', 70, 'requested'],
]

/**
 * The first row becomes id 1081, 40 days old with no views; the eleventh becomes 1091, 50 days old
 * with 30 views. A row inserted in the middle shifts the ids of those after it.
 */
export const samplePickups = (start: number): Sample[] =>
  tasks.map(([sellerId, categoryId, title, picture, price, status], index) => {
    const place = places[sellerId as keyof typeof places]
    return {
      id: 1081 + index,
      title,
      body: title,
      price: String(price),
      sellerId,
      categoryId,
      region: place.area,
      pictures: [picture],
      addedAt: start - (40 + index) * days,
      views: 3 * index,
      // Nobody buys a thing before the service has it.
      status: status === 'selling' ? 'available' : 'paused',
      pickup: {
        ...place,
        enabled: status !== 'cancel_completed',
        status,
        date: dayText(start + (index % 3) * days),
        from: '09:00',
        to: '12:00',
        memo: '',
        finalPrice: price,
        serviceFee: 20,
      },
    }
  })
