import { reactive, ref, watch, type Ref } from 'vue'
import { getNavBarHeight } from '~/common/metrics'
import { findPage } from '~/config/pages'
import { onPageShow, usePage } from '~/platform/page'
import { swipeTarget, type Travel } from '../touch'

export interface TabPageOptions<Name> {
  feed: { current: Readonly<Ref<{ name: Name }>>; open(name: Name): void }
  /** In the order of the screen: a swipe leads to the next. */
  names: () => readonly Name[]
  /** What lies open over a card closes when the list moves. */
  safety?: { openKey: string; close(): void }
  settings?: { close(): void }
}

/** How far the search row slides, and with it all that hangs below it. */
const HEAD = 54

/** What a `TabPage` does: its head that makes room for the list, and the way from tab to tab. */
export function useTabPage<Name>({ feed, names, safety, settings }: TabPageOptions<Name>) {
  const entry = findPage(usePage().route)
  const isUnderBar = entry && !entry.customBar
  const statusBarHeight = ref(0)
  const isCollapsed = ref(false)

  onPageShow(() => {
    if (!isUnderBar) statusBarHeight.value = getNavBarHeight(statusBarHeight.value)
  })

  // Another list: it may be too short to scroll the head back, and no card of it is held.
  watch(feed.current, () => {
    isCollapsed.value = false
    safety?.close()
  })

  function switchTab(name: Name) {
    settings?.close()
    isCollapsed.value = false
    if (name !== feed.current.value.name) feed.open(name)
  }

  return reactive({
    /** In points. */
    statusBarHeight,
    isCollapsed,
    /** Whoever comes to a field of the head sees it. */
    expand() {
      isCollapsed.value = false
    },
    switchTab,
    onSwipe(travel: Travel) {
      const target = swipeTarget(names(), feed.current.value.name, travel)
      if (target !== undefined && !safety?.openKey) switchTab(target)
    },
    /** For the list's `scroll`. */
    onScroll(top: number) {
      safety?.close()
      isCollapsed.value = top >= (isCollapsed.value ? HEAD : HEAD + 2)
    },
  })
}

export type TabPageState<Name> = ReturnType<typeof useTabPage<Name>>
