/*
 * What the backend, stored records and older addresses say, and what it means here:
 *
 *   pension, food, dining   a restaurant that takes bookings
 *   agriculture             what a farm sells
 *   tutoring, job           a lesson, also the search for somebody who gives it
 *   personal_used, flea     a used thing; with cars and flats: "used"
 *   theme                   an article in a cafe
 *   cafe                    a group of members with articles of its own, not a place for coffee
 *   group                   a meeting
 *   consult                 a question or comment under a thing
 *   mall, goods             the shop and what it sells; "items" are things of any kind
 *   common id               the listing; the id beside it is one of its variants
 *   inform                  to report
 */

interface Kind {
  /** What the backend calls it. The first name is the one to send. */
  wire: readonly [string, ...string[]]
  /** Its name on a card. */
  textKey: string
  icon: string
  page: string
  /** How its page calls the id. */
  idName: string
  form: string
}

const usedPage = { page: '/pages/home/detail/detail', idName: 'id' }
const postPage = { page: '/pages/community/detail/detail', idName: 'id' }
const groupPage = { page: '/pages/community/group/main', idName: 'id' }

/** Everything that members publish. */
export const kinds = {
  usedThing: {
    wire: ['personal_used', 'used', 'personal', 'flea'],
    textKey: 'homeUI.tags.used',
    icon: 'picture',
    ...usedPage,
    form: '/pages/publish/main/form',
  },
  car: {
    wire: ['used_car'],
    textKey: 'publish.types.usedCar',
    icon: 'medal',
    ...usedPage,
    form: '/pages/publish/usedCar/form',
  },
  flat: {
    wire: ['real_estate'],
    textKey: 'publish.types.realEstate',
    icon: 'home',
    ...usedPage,
    form: '/pages/publish/realEstate/form',
  },
  restaurant: {
    wire: ['pension', 'restaurant', 'food', 'dining'],
    textKey: 'publish.types.pension',
    icon: 'shop',
    page: '/pages/pension/detail',
    idName: 'items_id',
    form: '/pages/publish/pension/form',
  },
  produce: {
    wire: ['agriculture'],
    textKey: 'publish.types.agriculture',
    icon: 'shop',
    page: '/pages/agriculture/detail',
    idName: 'items_id',
    form: '/pages/publish/agriculture/form',
  },
  lesson: {
    wire: ['lesson', 'job', 'tutoring'],
    textKey: 'homeUI.feedTypes.lesson',
    icon: 'calendar',
    page: '/pages/lesson/detail',
    idName: 'post_id',
    form: '/pages/publish/tutoring/form',
  },
  lifePost: {
    wire: ['local_life', 'life'],
    textKey: 'communityUI.tags.post',
    icon: 'chat',
    ...postPage,
    form: '/pages/community-publish/postMain/form',
  },
  article: {
    wire: ['community_article', 'theme'],
    textKey: 'communityUI.type.post',
    icon: 'chat',
    ...postPage,
    form: '/pages/community-publish/postMain/form',
  },
  business: {
    wire: ['local_business', 'business'],
    textKey: 'communityUI.tags.business',
    icon: 'shop',
    ...postPage,
    form: '/pages/community-publish/business/form',
  },
  meeting: {
    wire: ['local_group', 'group', 'meeting'],
    textKey: 'communityUI.tags.group',
    icon: 'calendar',
    ...groupPage,
    form: '/pages/community-publish/groupCreate/form',
  },
  cafe: {
    wire: ['community_cafe', 'cafe'],
    textKey: 'communityUI.tags.localCafe',
    icon: 'home',
    ...groupPage,
    form: '/pages/community-publish/cafePost/form',
  },
} as const satisfies Record<string, Kind>

export type KindName = keyof typeof kinds

/** Addresses and cards write the same name in their own ways: used_car, usedCar, used-car. */
const plain = (name: string): string => name.trim().replace(/[-_]/g, '').toLowerCase()

const byName = new Map(
  (Object.keys(kinds) as KindName[]).flatMap((name) =>
    [name, ...kinds[name].wire].map((known) => [plain(known), name] as const),
  ),
)

/** The kind behind any of its names. */
export const findKind = (name: unknown): KindName | undefined =>
  typeof name === 'string' ? byName.get(plain(name)) : undefined
