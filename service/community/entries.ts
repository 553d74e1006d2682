import { newestFirst, sortTime } from '../bump'
import { registerItems } from '../items'
import { refuse } from '../wire'
import { stateOf, type World } from '../world'
import { sampleArticles } from './samples/articles'
import { sampleBusinesses } from './samples/businesses'
import { sampleCafes } from './samples/cafes'
import { sampleLifePosts } from './samples/life'
import { sampleMeetings } from './samples/meetings'

interface Common {
  /** Each kind numbers its own: a life post, a meeting and a cafe can share a number. */
  id: number
  /** Who wrote or founded it. */
  memberId: number
  title: string
  /** Its first line stands in lists. */
  body: string
  /** City and district, in Chinese. */
  region: string
  pictures: string[]
  /** A file name. */
  video?: string
  addedAt: number
  bumpedAt?: number
  views: number
  /** Likes from before the members that the sample knows. */
  likes?: number
}

export interface LifePost extends Common {
  kind: 'life'
  classId: number
}

export interface Article extends Common {
  kind: 'article'
  cafeId: number
  isNotice?: boolean
}

export type Role = 'owner' | 'manager' | 'member'

export interface Membership {
  join: 'free' | 'approval'
  /** By member, in the order of joining. */
  roles: Map<number, Role>
  /** Who waits for a manager, and since when. */
  requests: Map<number, number>
  /** Members who are counted but not listed. */
  others: number
  notice?: { title: string; body: string }
}

export interface Meeting extends Common {
  kind: 'meeting'
  category: string
  membership: Membership
  schedules: { title: string; time: number; place: string; attendees: number; limit: number }[]
}

export interface Cafe extends Common {
  kind: 'cafe'
  cafeType: 'community' | 'regional' | 'store'
  subtitle: string
  isFeatured?: boolean
  /** The number of a meeting, when its members are the cafe's members too. */
  membership: Membership | number
  store?: { name: string; hours: string; phone: string }
}

export interface Business extends Common {
  kind: 'business'
  category: string
  address: string
  hours: string
  phone: string
}

export type Entry = LifePost | Article | Meeting | Cafe | Business

export type Kind = Entry['kind']

type OfKind<K extends Kind> = Extract<Entry, { kind: K }>

export const community = stateOf(({ startedAt }) => ({
  list: [
    ...sampleLifePosts(startedAt),
    ...sampleMeetings(startedAt),
    ...sampleCafes(startedAt),
    ...sampleArticles(startedAt),
    ...sampleBusinesses(startedAt),
  ] as Entry[],
}))

export const entriesOf = <K extends Kind>(world: World, kind: K): OfKind<K>[] =>
  community(world).list.filter((entry): entry is OfKind<K> => entry.kind === kind)

export const findEntry = <K extends Kind>(world: World, kind: K, id: number): OfKind<K> =>
  entriesOf(world, kind).find((entry) => entry.id === id) ??
  refuse('内容不存在或已删除', '없거나 삭제된 글이에요')

export const articlesOf = (world: World, cafe: Cafe): Article[] =>
  entriesOf(world, 'article')
    .filter(({ cafeId }) => cafeId === cafe.id)
    .sort(newestFirst)

export const summary = ({ body }: Entry) => body.split('\n')[0] ?? ''

/** How clients tell the kinds apart, and by what name comments and likes call them. */
export const kindNames = {
  life: { identity: 'local_life', source: 'life', postType: 'normal', target: 'life' },
  article: { identity: 'community_article', source: 'theme', postType: 'normal', target: 'post' },
  meeting: { identity: 'local_group', source: 'meeting', postType: 'group', target: 'meeting' },
  cafe: { identity: 'community_cafe', source: 'cafe', postType: 'cafe', target: 'cafe' },
  business: { identity: 'local_business', source: '', postType: 'business', target: '' },
} as const satisfies Record<Kind, object>

/** The client's page for it. */
export function pageOf(entry: Entry): string {
  const { identity, postType } = kindNames[entry.kind]
  const isGroup = entry.kind === 'meeting' || entry.kind === 'cafe'
  const cafeId = entry.kind === 'article' ? entry.cafeId : entry.kind === 'cafe' ? entry.id : 0
  const page = isGroup ? 'group/main' : 'detail/detail'
  return `/pages/community/${page}?id=${entry.id}&cafeId=${cafeId}&postType=${postType}&identity=${identity}`
}

registerItems('community', (world) =>
  community(world).list.map((entry) => ({
    kind: 'community',
    id: entry.id,
    commonId: 0,
    title: entry.title,
    desc: summary(entry),
    cover: entry.pictures[0] ?? '',
    price: 0,
    memberId: entry.memberId,
    region: entry.region,
    status: 'available',
    listed: true,
    views: entry.views,
    sortTime: sortTime(entry),
    identity: kindNames[entry.kind].identity,
    postType: kindNames[entry.kind].postType,
  })),
)
