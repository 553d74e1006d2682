/*
 * Gathers what the forms of the community tab have in common, from the first rows to the news that
 * something was published. A kind usually opens its `checks` with `firstChecks`, adds its own and
 * closes with `lastChecks`. After sending, `published` wraps the new id, and `tell` announces it
 * under the section of the kind. Labels and messages come from the texts of `lifePost`, whichever
 * kind is shown.
 */
import TextField from '~/components/form/TextField.vue'
import type { KindName } from '~/config/kinds'
import { events, notes, type CommunityRefresh } from '~/config/signals'
import type { PostArea, Topic, TopicList } from '~/data/community/publish'
import type { PublishMediaItem } from '~/data/publishMedia'
import { emitEvent } from '~/platform/bus'
import { leaveNote } from '~/platform/store'
import { needed, uploaded, wellSpoken } from '../checks'
import { rowsOf, type AfterPublishing, type Card, type Check, type Published } from '../publishKind'
import PostAreaRow from '../rows/PostAreaRow.vue'
import TopicRow from '../rows/TopicRow.vue'
import { formTexts, mediaRow, writtenRows as titleAndText, type FieldName } from './common'

// What stands on the community tab begins alike and ends there

interface Post {
  title: string
  description: string
  area: PostArea
  media: readonly PublishMediaItem[]
}

const post = rowsOf<Post>()
const about = rowsOf<{ topic: Topic }>()
const placed = rowsOf<{ detailAddress: string }>()

export const { text, named } = formTexts('lifePost')

export const coverRow = (kind: KindName) =>
  mediaRow(kind, 'imageOnlyTip', { max: 1, hasVideo: false })

export const writtenRows = () => titleAndText(named)

export const topicRow = (label: FieldName<'lifePost'>, list: TopicList, known?: readonly Topic[]) =>
  about('topic', TopicRow, { ...named(label), list, known })

const areaRow = () => post('area', PostAreaRow, named('location'))

export const placeCard = (): Card<Post> => ({ rows: [areaRow()] })
/** Whoever wants to come needs to know the house, too. */
export const addressCard = (): Card<Post & { detailAddress: string }> => ({
  rows: [areaRow(), placed('detailAddress', TextField, named('detailAddress'))],
})

/**
 * Blanks alone don't count as a title or description. The area counts as chosen once it has a
 * `cityId`.
 */
export const firstChecks = ({ title, description, area }: Post): Check[] => [
  needed('title', title.trim(), text('required')),
  needed('description', description.trim(), text('required')),
  needed('area', area.cityId, text('required')),
]

/**
 * `others` is keyed by row name, because `wellSpoken` reports a banned word at the row of that
 * key. A key that matches no row would leave the complaint without its place in the form.
 */
export const lastChecks = (
  { title, description, media }: Post,
  others: Readonly<Record<string, string>> = {},
): Check[] => [...uploaded('media', media, text), ...wellSpoken({ title, description, ...others })]

/**
 * A failed sending rejects here too, so the caller still learns of it.
 */
export const published = async (id: Promise<number>): Promise<Published> => ({ id: await id })

export const onCommunityTab = (
  section: CommunityRefresh['section'],
  typeKey: string,
): AfterPublishing<object> => ({
  // The note and the event carry the same object, so both give one `publishedAt`. Without a post
  // the id is 0.
  tell(post) {
    const refresh = { section, typeKey, postId: post?.id ?? 0, publishedAt: Date.now() }
    // Whoever misses the event finds the note.
    leaveNote(notes.communityRefresh, refresh)
    emitEvent(events.communityRefresh, refresh)
  },
  tab: '/pages/community/community',
  list: 'community',
})
