/*
 * Loads a member's home for its name and tabs, then pages through the items of the active tab. The
 * query of the page fills `member` and `activeType`, which later requests read at the time they
 * are made. The home must come first, because it decides whether the wanted tab exists; until it
 * is there, refreshing and loading more both start over with it. The state follows the same split:
 * the home's own until it has loaded, the list's from then on.
 */
import { computed, ref } from 'vue'
import { useLatest, type LoadState } from '~/common/loader'
import { usePagedList } from '~/common/pagedList'
import { decodedText } from '~/common/text'
import { applyNavigationBarTheme, applyPageBackgroundTheme, isDarkTheme } from '~/common/theme'
import { fetchMemberHome, fetchMemberItems } from '~/data/memberHome'
import { maskMobileName, maskMobileNumbers } from '~/data/names'
import { fields, firstPresent, firstText, toNumber } from '~/data/values'
import { onPageLoad, onPageShow } from '~/platform/page'
import { memberEntryKey } from './memberEntry'

/** Older links say "used" for what members sell themselves. */
function normalizeMemberListTab(value: unknown): string {
  const tab = firstText(value)
  return !tab || tab === 'used' ? 'personal_used' : tab
}

/** All that one member shows, one kind at a time. */
export function useMemberList() {
  // Not reactive: it is filled once the query is known and copied into the requests.
  const member = { memberId: 0, storeId: 0, memberName: '' }
  const activeType = ref('')

  const { data: home, state: homeState, load: loadHome } = useLatest(fetchMemberHome)
  const tabs = computed(() => home.value?.tabs.filter(({ key }) => key) ?? [])

  const entries = usePagedList({
    load: (page) => fetchMemberItems({ ...member, tab: activeType.value, page }),
    keyOf: memberEntryKey,
  })

  async function loadTabs() {
    if (!(await loadHome({ ...member, limit: 6 }))) return
    const isKnown = tabs.value.some(({ key }) => key === activeType.value)
    // A wanted tab that the member lacks gives way to the first one: `personal_used` becomes
    // `used_car` for somebody with nothing second-hand. With no tabs at all, the wanted one stays.
    if (!isKnown) activeType.value = tabs.value[0]?.key ?? activeType.value
    await entries.loadMore()
  }

  onPageLoad((query) => {
    member.memberName = decodedText(query.memberName ?? '')
    member.storeId = toNumber(query.storeId)
    member.memberId = toNumber(query.memberId)
    activeType.value = normalizeMemberListTab(firstPresent(...fields(query, 'tab', 'type')))
    void loadTabs()
  })

  onPageShow(() => {
    applyNavigationBarTheme()
    const colors = { lightColor: '#f4f7fb', darkColor: '#0a1017' }
    applyPageBackgroundTheme(isDarkTheme(), colors)
  })

  return {
    displayName: computed(() =>
      maskMobileNumbers(home.value?.profile.name || maskMobileName(member.memberName)),
    ),
    tabs,
    activeType,
    list: entries.items,
    state: computed<LoadState>(() => (home.value ? entries.state.value : homeState.value)),
    refresh: () => (home.value ? entries.refresh() : loadTabs()),
    loadMore: () => (home.value ? entries.loadMore() : loadTabs()),

    async switchType(key: string) {
      const type = normalizeMemberListTab(key)
      // A tap on the open tab keeps the pages that are already loaded.
      if (type === activeType.value) return
      activeType.value = type
      // The type has to change before the load, which reads it for its request, and the reset
      // between them keeps two kinds out of one list.
      entries.reset()
      await entries.loadMore()
    },
  }
}
