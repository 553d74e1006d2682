import { computed, shallowRef } from 'vue'
import { lastMember } from '~/common/lastMember'
import { platform } from '~/platform/current'
import type { OpenPage } from './openPage'
import { closeTopOverlay } from './overlays'

/** Tabs stay once they were visited. Above the current one lie the pages opened from it. */
interface Stack {
  tabs: readonly OpenPage[]
  tab?: OpenPage
  above: readonly OpenPage[]
}

/** Owns the pages of a member who has logged out. */
const nobody = 'nobody'

/** How the screen gets to the new top page. */
export interface Motion {
  kind: 'open' | 'back' | 'none'
  ms?: number
}

const memberNow = () => platform().account.currentUser()?.uid

const swapped = ({ tabs, tab, above }: Stack, old: OpenPage, fresh: OpenPage): Stack => {
  const swap = (page: OpenPage) => (page === old ? fresh : page)
  return { tabs: tabs.map(swap), tab: tab && swap(tab), above: above.map(swap) }
}

const piled = ({ tab, above }: Stack) => (tab ? [tab, ...above] : above)
const mounted = ({ tabs, above }: Stack) => [...tabs, ...above]

/** The open pages. Each of its moves runs the hooks of the pages that it touches. */
export function createPageStack() {
  const stack = shallowRef<Stack>({ tabs: [], above: [] })
  const motion = shallowRef<Motion>({ kind: 'none' })
  const pages = computed(() => piled(stack.value))
  const top = computed(() => pages.value.at(-1))
  let inFront = true

  /**
   * A page belongs to the first member who sees it, be it after their login has ended: nobody else
   * finds what they have read and typed there. What a guest has typed stays when they log in.
   */
  function claim(page: OpenPage) {
    page.member ||= memberNow() || lastMember()
  }

  function isForeign({ member }: OpenPage): boolean {
    const now = memberNow()
    return member === nobody || Boolean(member && now && member !== now)
  }

  function show(page: OpenPage | undefined) {
    if (!page?.started || page.shown || !inFront) return
    claim(page)
    page.shown = true
    page.context.run('show')
  }

  function hide(page: OpenPage | undefined) {
    if (!page?.shown) return
    page.shown = false
    page.context.run('hide')
  }

  function move(wanted: Stack, how: Motion) {
    const before = top.value
    const uncovered = piled(wanted).at(-1)
    const next =
      uncovered && isForeign(uncovered) ? swapped(wanted, uncovered, uncovered.anew()) : wanted
    const kept = new Set(mounted(next))
    const closed = mounted(stack.value).filter((page) => !kept.has(page))
    if (before && kept.has(before) && before !== piled(next).at(-1)) hide(before)
    for (const page of closed.reverse()) {
      page.shown = false
      if (page.started) page.context.run('unload')
    }
    motion.value = how
    stack.value = next
    show(top.value)
  }

  function renewTop() {
    if (!top.value || !isForeign(top.value)) return
    // What was typed there would go out in the next member's name.
    while (closeTopOverlay());
    move(stack.value, { kind: 'none' })
  }

  return {
    /** From the bottom up. */
    pages,
    top,
    motion,
    tab: computed(() => stack.value.tab),
    /** Hidden tabs included. */
    mounted: computed(() => mounted(stack.value)),
    visitedTab: (route: string) => stack.value.tabs.find((page) => page.context.route === route),

    open(page: OpenPage, ms?: number) {
      const { above } = stack.value
      move({ ...stack.value, above: [...above, page] }, { kind: 'open', ms })
    },
    replace(page: OpenPage) {
      const above = [...stack.value.above.slice(0, -1), page]
      move({ ...stack.value, above }, { kind: 'none' })
    },
    /** Closes what lies above the page. */
    closeTo(page: OpenPage) {
      const { above } = stack.value
      const kept = above.slice(0, above.indexOf(page) + 1)
      move({ ...stack.value, above: kept }, { kind: 'back' })
    },
    showTab(tab: OpenPage) {
      const { tabs } = stack.value
      const visited = tabs.includes(tab) ? tabs : [...tabs, tab]
      move({ tabs: visited, tab, above: [] }, { kind: 'none' })
    },
    /** Leaves the tabs for a page that stands alone. */
    showAlone(page: OpenPage) {
      move({ tabs: stack.value.tabs, above: [page] }, { kind: 'none' })
    },
    relaunch(page: OpenPage, isTab: boolean) {
      move({ tabs: [], above: [] }, { kind: 'none' })
      move(isTab ? { tabs: [page], tab: page, above: [] } : { tabs: [], above: [page] }, {
        kind: 'none',
      })
    },

    /** The page has been set up and is about to draw for the first time. */
    started(page: OpenPage) {
      page.started = true
      page.context.run('load', page.context.query)
      if (page === top.value) show(page)
    },
    /** The app came to the foreground or left it. */
    setInFront(value: boolean) {
      inFront = value
      if (!value) return hide(top.value)
      renewTop()
      show(top.value)
    },

    memberCame: () => mounted(stack.value).forEach(claim),
    /** As if the top page had been covered: it may have been drawn for a guest. */
    showAgain() {
      const page = top.value
      hide(page)
      show(page)
    },
    /** Whoever logs out takes everything along, also before the next guest. */
    memberLeft() {
      for (const page of mounted(stack.value)) if (page.member) page.member = nobody
    },
    /** Another window may have logged somebody else in. */
    renewTop,
  }
}

export type PageStack = ReturnType<typeof createPageStack>
