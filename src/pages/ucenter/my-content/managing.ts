import { editPage } from '~/common/routes'
import { ApiError, type ApiReply } from '~/common/v1Api'
import type { BumpKind } from '~/components/bump/kinds'
import type { Choice } from '~/components/form/choice'
import type { ChangingKind } from '~/components/manage/useEntryChanges'
import type { KindName } from '~/config/kinds'
import { bumpArticle } from '~/data/community/ownPosts'
import { bumpLessonPost, updateLessonPostStatus } from '~/data/lessons/calls'
import { bumpUsedItem, deleteUsedItems, updateUsedTradeStatus } from '~/data/myListings'
import { bumpAgricultureListing, updateAgricultureListingStatus } from '~/data/produce/calls'
import { bumpPensionListing } from '~/data/restaurants/calls'
import { textIn } from '~/data/values'
import { t } from '~/texts/translate'
import type { ContentCard } from './cards'

interface Changes {
  /** Where the texts of its states stand. */
  texts: string
  /** The first one is the one in which it can be had. */
  states: readonly [string, ...string[]]
  setStatus: (card: ContentCard, status: string) => Promise<ApiReply>
  /** The reply's name for what the state has become, where it tells; its text ends in "_label". */
  told?: string
  remove: (card: ContentCard) => Promise<unknown>
  form?: (card: ContentCard) => string
}

interface ManagedKind {
  bump: (card: ContentCard) => Promise<ApiReply>
  /** The only state in which it moves up. */
  bumpsWhile: string
  changes?: Changes
}

const idsOf = ({ id, commonId }: ContentCard) => ({ items_id: id, items_commonid: commonId })

const flat: ManagedKind & { changes: Changes } = {
  bump: (card) => bumpUsedItem(idsOf(card)),
  bumpsWhile: 'available',
  changes: {
    texts: 'usedCar.manage.actions',
    states: ['available', 'reserved', 'paused', 'completed'],
    setStatus: (card, trade_status) => updateUsedTradeStatus({ ...idsOf(card), trade_status }),
    remove: (card) => deleteUsedItems(idsOf(card)),
  },
}

const used = (name: 'usedThing' | 'car'): ManagedKind => ({
  ...flat,
  changes: { ...flat.changes, form: (card) => editPage(name, idsOf(card)) },
})

const setLesson = ({ id }: ContentCard, post_status: string) =>
  updateLessonPostStatus({ post_id: id, post_status })
const setProduce = (card: ContentCard, status: string) =>
  updateAgricultureListingStatus({ ...idsOf(card), status })

/** What members do here with what they have published. The rest has pages of its own. */
const managed: Partial<Record<KindName, ManagedKind>> = {
  usedThing: used('usedThing'),
  car: used('car'),
  // Flats are only published anew: the other forms would make another thing of them.
  flat,
  lesson: {
    bump: ({ id }) => bumpLessonPost({ post_id: id }),
    bumpsWhile: 'open',
    changes: {
      texts: 'lesson.postStatus',
      states: ['open', 'paused', 'closed'],
      setStatus: setLesson,
      told: 'post_status',
      remove: (card) => setLesson(card, 'deleted'),
      form: ({ id }) => editPage('lesson', { post_id: id }),
    },
  },
  produce: {
    bump: (card) => bumpAgricultureListing(idsOf(card)),
    bumpsWhile: 'available',
    changes: {
      texts: 'agriculture.manage.actions',
      states: ['available', 'paused', 'completed'],
      setStatus: setProduce,
      told: 'status',
      remove: (card) => setProduce(card, 'deleted'),
      form: (card) => editPage('produce', idsOf(card)),
    },
  },
  restaurant: { bump: (card) => bumpPensionListing(idsOf(card)), bumpsWhile: 'available' },
  article: { bump: ({ id }) => bumpArticle(id), bumpsWhile: '' },
}

const changesOf = ({ kind }: ContentCard) => managed[kind]?.changes

/** The states that it can have. None for what isn't changed here. */
export function statesOf(card: ContentCard): Choice[] {
  const { states = [], texts = '' } = changesOf(card) ?? {}
  return states.map((key) => ({ key, name: t(`${texts}.${key}`) }))
}

/** Where it is edited, if it is. */
export const formOf = (card: ContentCard): string | undefined => changesOf(card)?.form?.(card)

const isKnown = ({ id, commonId }: ContentCard) => id > 0 || commonId > 0

export const bumpCard: BumpKind<ContentCard> = {
  idOf: ({ key }) => key,
  mayBump: ({ kind, status }) => managed[kind]?.bumpsWhile === status,
  async send(card) {
    const kind = managed[card.kind]
    if (!kind || !isKnown(card)) throw new ApiError(t('common.failed'))
    return kind.bump(card)
  },
}

export const changingCard: ChangingKind<ContentCard> = {
  idOf: (card) => (isKnown(card) ? card.key : ''),
  statusOf: ({ status }) => status,
  async setStatus(card, wanted) {
    const changes = changesOf(card)
    const reply = await changes?.setStatus(card, wanted)
    const read = (end = '') => (changes?.told ? textIn(reply?.data, changes.told + end) : '')
    const status = read() || wanted
    const name = statesOf(card).find(({ key }) => key === status)?.name ?? ''
    return { status, statusLabel: read('_label') || name }
  },
  remove: async (card) => changesOf(card)?.remove(card),
  questionTitle: () => t('mine.myContent.deleteTitle'),
  question: () => t('mine.myContent.deleteText'),
  removedText: () => t('mine.myContent.deleted'),
}
