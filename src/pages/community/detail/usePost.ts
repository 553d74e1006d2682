import { computed, shallowRef } from 'vue'
import { useLatest } from '~/common/loader'
import { ensureApiKey } from '~/common/memberSession'
import { failureText } from '~/common/records'
import { postPage } from '~/common/routes'
import { authorWords } from '~/components/cardSafety/words'
import {
  coverSeed,
  isPlaceholderCover,
  normalizeCommunityCover,
} from '~/components/community/covers'
import { kinds } from '~/config/kinds'
import type { CommunityTarget } from '~/config/signals'
import {
  fetchPostDetail,
  postKindOf,
  type PostDetail,
  type PostKind,
} from '~/data/community/details'
import { likesAsked } from '~/data/community/likes'
import { targetOf } from '~/data/community/target'
import { isBlockedAuthor } from '~/data/safety/matching'
import { toNumber } from '~/data/values'
import { recordVisit } from '~/data/visits'
import { toast } from '~/platform/feedback'
import { onPageLoad, usePage } from '~/platform/page'
import type { RouteQuery } from '~/platform/router'
import { t } from '~/texts/translate'
import { shownWord } from '~/texts/words'

interface PostAddress {
  id: number
  cafeId: number
  postType: string
  identity: string
  kind: PostKind
  /** What its comments and likes belong to; none for businesses and old videos. */
  target?: CommunityTarget
}

/** Addresses of cards name the target, since they know more of the entry than its kind. */
function readPostQuery(query: RouteQuery): PostAddress {
  const id = toNumber(query.videoId || query.id)
  const cafeId = toNumber(query.cafeId)
  const { identity = '', postType = '' } = query
  const kind = postKindOf({ identity, postType })
  const targetType = query.commentTargetType ?? ''
  const targetId = toNumber(query.commentTargetId)
  return {
    id: kind === 'cafe' ? cafeId || id : id,
    cafeId,
    postType,
    identity,
    kind,
    target:
      targetType && targetId > 0
        ? { targetType, targetId }
        : targetOf({ id, cafeId, identity, postType }),
  }
}

/** The entry that the page was opened with. */
export function usePost() {
  const page = usePage()
  const address = shallowRef(readPostQuery({}))

  const { data, state, error, load } = useLatest(async (): Promise<PostDetail> => {
    const { id, kind, target } = address.value
    // Right after a start the key is still on its way: without it nobody has liked or rated anything.
    await ensureApiKey()
    // An article is asked for without the member's key.
    const likes = likesAsked(kind === 'article' ? false : undefined)
    const post = await fetchPostDetail(kind, id)
    return { ...post, ...likes(target, post) }
  })
  const post = computed(() => data.value)

  /** As the visit, a report and a block remember it. */
  const describe = (shown: PostDetail) => {
    const { kind, identity, postType } = address.value
    const { id, title, text, place } = shown
    // As cards have it, or a visit would stand twice in the member's list.
    const cafeId = shown.cafeId || id
    return {
      id,
      cafeId,
      title,
      desc: text,
      place,
      postType,
      identity,
      images: imagesOf(shown),
      route: postPage({ id, cafeId, postType, identity }),
      contentId: id,
      // As the feed calls it, or what was reported would stay there.
      contentType: identity || (kind === 'demand' || kind === 'news' ? kind : kinds[kind].wire[0]),
      contentText: text,
      authorId: shown.memberId || shown.storeId,
      authorName: shown.authorName,
    }
  }

  function imagesOf({ images, id, title }: PostDetail): string[] {
    const own = images.filter((image) => !isPlaceholderCover(image))
    const { identity, postType } = address.value
    return own.length
      ? own
      : [normalizeCommunityCover('', coverSeed(identity || postType, id, title))]
  }

  async function open() {
    const shown = address.value.id > 0 ? await load() : undefined
    if (!shown) return
    if (isBlockedAuthor(describe(shown))) {
      toast(shownWord(authorWords.blocked))
      await page.leave('/pages/community/community')
      return
    }
    page.bars.setTitle(shown.title || t('nearbyDetail.pageTitle'))
    recordVisit('community', describe(shown))
  }

  onPageLoad((query) => {
    address.value = readPostQuery(query)
    void open()
  })

  return {
    address,
    post,
    state: computed(() => (address.value.id > 0 ? state.value : 'done')),
    errorText: computed(() => failureText(error.value, 'message')),
    open,
    describe,
    images: computed(() => (post.value ? imagesOf(post.value) : [])),
    /** No picture of its own: the page gives more room to the words. */
    hasPicture: computed(() => post.value?.images.some((image) => !isPlaceholderCover(image))),
  }
}
