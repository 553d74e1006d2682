import { computed, reactive, ref, watch } from 'vue'
import { useLatest } from '~/common/loader'
import { readCurrentUser } from '~/common/member'
import { useMemberAction } from '~/common/memberAction'
import { ensureApiKey, hasMemberSession } from '~/common/memberSession'
import { fetchMemberHome, type MemberHome, type MemberHomeTab } from '~/data/memberHome'
import { onPageShow } from '~/platform/page'
import { memberKey, memberProfile, REVIEWS, reviewsTab, type KnownMember } from './memberProfile'
import { useMemberCover } from './useMemberCover'
import { useMemberReview } from './useMemberReview'

const SHOWN_REVIEWS = 10

export interface MemberHomeOptions {
  /** Whose home it is; nobody until the page knows. */
  member: () => KnownMember | undefined
  /** It loads when somebody first looks. */
  shown: () => boolean
  /** What the page knows of the member's things, in place of a home that shows nothing. */
  knownTabs: () => MemberHomeTab[]
  /** Where a login comes back to. */
  pageUrl: () => string
}

const viewerUid = () => readCurrentUser()?.uid

async function fetchHome(member: KnownMember) {
  const viewer = viewerUid()
  // Only with the backend's key does it tell the owner apart, and a fresh login has none yet.
  if (hasMemberSession()) await ensureApiKey()
  const { storeId, memberId, memberName, name } = member
  const query = { storeId, memberId, memberName: memberName || name, limit: 6 }
  return { key: memberKey(member), viewer, home: await fetchMemberHome(query) }
}

/** The home that is loaded, and the one way to change it. */
function useLoadedHome({ member, shown }: MemberHomeOptions) {
  const { data, state, load } = useLatest(fetchHome)
  const key = computed(() => memberKey(member()))

  /** Nothing while only another member's home is there. */
  const home = computed(() => (data.value?.key === key.value ? data.value.home : undefined))

  async function reload() {
    const known = member()
    if (known) await load(known)
  }
  async function loadOnce() {
    const isKnown = home.value && data.value?.viewer === viewerUid()
    if (shown() && !isKnown) await reload()
  }
  watch([shown, key], loadOnce)
  onPageShow(loadOnce)

  return {
    home,
    isLoading: computed(() => !home.value && state.value !== 'error'),
    profile: computed(() => memberProfile(member(), home.value)),
    reload,
    /** Changes the home that shows now, unless another one shows by the time of the change. */
    createUpdate() {
      const seen = key.value
      return (change: (home: MemberHome) => MemberHome) => {
        if (data.value?.key !== seen) return
        data.value = { ...data.value, home: change(data.value.home) }
      }
    },
  }
}

export type LoadedHome = ReturnType<typeof useLoadedHome>

/** What `MemberHome` shows: who a member is, what they offer and what others say of them. */
export function useMemberHome(options: MemberHomeOptions) {
  const loaded = useLoadedHome(options)
  const { home, isLoading, profile } = loaded
  const asMember = useMemberAction(options.pageUrl)
  const chosen = ref('')

  const tabs = computed(() => {
    const content = home.value?.tabs.filter(({ key }) => key) ?? []
    const count = profile.value.ratingCount || (home.value?.reviews.length ?? 0)
    const known = content.length || isLoading.value ? content : options.knownTabs()
    return [...known, reviewsTab(count)]
  })
  const activeTab = computed(
    () => tabs.value.find(({ key }) => key === chosen.value) ?? tabs.value[0],
  )

  return reactive({
    isLoading,
    profile,
    tabs,
    activeTab,
    isReviewTab: computed(() => activeTab.value?.key === REVIEWS),
    reviews: computed(() => home.value?.reviews.slice(0, SHOWN_REVIEWS) ?? []),
    chooseTab(key: string) {
      chosen.value = key
    },
    writeReview: useMemberReview(loaded, asMember),
    ...useMemberCover(loaded, asMember),
  })
}

export type MemberHomeState = ReturnType<typeof useMemberHome>
