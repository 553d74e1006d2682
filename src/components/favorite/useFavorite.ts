import { watch, type Ref } from 'vue'
import { useTurns } from '~/common/loader'
import { useMemberAction, type MemberActionOptions } from '~/common/memberAction'
import { toast } from '~/platform/feedback'
import { onPageShow } from '~/platform/page'
import { goodsFavorites, type Favorites } from './favorites'

export interface HeartOptions {
  favorites?: Favorites
  /** Where a login comes back to. */
  pageUrl: () => string
  /** The toasts; an empty one says nothing. */
  text: (outcome: 'added' | 'removed' | 'failed') => string
  /** In place of the login page, for pages that let a guest stay. */
  login?: Pick<MemberActionOptions, 'guestText' | 'endedText'>
  /** Shows the new state before the backend has taken it. */
  eager?: boolean
  /** Says so too where the backend had known it already. */
  tellsKnown?: boolean
  /** A tap during a call sends another one. */
  overlapping?: boolean
}

export interface Heart {
  id: number
  liked: boolean
  record?: unknown
  /** Shows the state; called with the old one after an eager change that failed. */
  show: (liked: boolean) => void
}

/** The hearts of a list. What they show changes once the backend has taken it. */
export function useHearts(options: HeartOptions) {
  const { favorites = goodsFavorites, text, login } = options
  const { eager = false, overlapping = false, tellsKnown = false } = options
  const { run, isBusy } = useMemberAction(options.pageUrl)
  let taps = 0

  async function change({ id, liked, record, show }: Heart) {
    const wanted = !liked
    if (eager) show(wanted)
    let wasDone = false
    try {
      await (wanted ? favorites.add : favorites.remove)(id)
    } catch (failure) {
      wasDone = favorites.stateFrom?.(failure, liked) === wanted
      if (!wasDone) {
        if (eager) show(liked)
        throw failure
      }
    }
    favorites.keep?.(id, wanted, record)
    show(wanted)
    const said = (tellsKnown || !wasDone) && text(wanted ? 'added' : 'removed')
    if (said) toast(said)
  }

  return {
    isBusy,
    async toggle(heart: Heart) {
      if (!heart.id) return
      const key = overlapping ? `${heart.id}:${(taps += 1)}` : heart.id
      await run(key, () => change(heart), { ...login, failed: text('failed') })
    },
  }
}

export interface FavoriteOptions extends HeartOptions {
  /** 0 until the thing is known. */
  id: () => number
  /** What the heart shows. The page may set it, too. */
  liked: Ref<boolean>
  /** The thing as the page shows it, for the member's list of favourites. */
  record?: () => unknown
}

/** The heart of the one thing that a page shows. */
export function useFavorite({ id, liked, record, ...options }: FavoriteOptions) {
  const { favorites = goodsFavorites } = options
  const hearts = useHearts(options)
  const checks = useTurns()

  async function check() {
    const asked = id()
    if (!asked || !favorites.check) return
    const isNewest = checks.next()
    const isLiked = await favorites.check(asked, liked.value)
    if (isNewest() && id() === asked) liked.value = isLiked
  }
  watch(id, check)
  // Another page may have changed it, or somebody has logged in.
  onPageShow(() => void check())

  return {
    toggle() {
      const tapped = id()
      return hearts.toggle({
        id: tapped,
        liked: liked.value,
        record: record?.(),
        show(isLiked) {
          if (id() !== tapped) return
          checks.cancel()
          liked.value = isLiked
        },
      })
    },
    isBusy: () => hearts.isBusy(id()),
  }
}
