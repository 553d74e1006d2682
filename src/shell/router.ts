import { entryRoute, pageDefaults } from '~/config/app'
import { findPage, isTabPage } from '~/config/pages'
import { platform } from '~/platform/current'
import type { Router } from '~/platform/router'
import { readAddress, type Address } from './address'
import { createOpenPage, type OpenPage, type PageLoader } from './openPage'
import { closeTopOverlay } from './overlays'
import type { PageStack } from './pageStack'
import { DOUBLE_TAP_MS } from './secondTap'
import type { Mark, Trail } from './trail'

/** Pages for members send everybody else to the login page, which comes back to them. */
function guarded(address: Address): Address {
  const { account } = platform()
  if (!findPage(address.route)?.needsLogin || account.hasLogin()) return address
  const { passwordLogin, returnParameter } = account.pages
  return readAddress(`${passwordLogin}?${returnParameter}=${encodeURIComponent(address.url)}`)
}

export function createRouter(
  stack: PageStack,
  trail: Trail,
  files: Readonly<Record<string, PageLoader>>,
  missing: PageLoader,
) {
  const refuse = (url: string) => Promise.reject({ errMsg: `No such page: ${url}` })

  const ways = {
    isOnTop: (id: number) => stack.top.value?.context.id === id,
    leave: (tab = `/${entryRoute}`) => (stack.pages.value.length > 1 ? back() : switchTab(tab)),
    renew(address: Address, place: number): OpenPage {
      const isOwn = findPage(address.route)?.ownAddress
      return create(guarded(isOwn ? readAddress(address.route) : address), place)
    },
  }

  function create(address: Address, place: number): OpenPage {
    const { route } = address
    const entry = findPage(route)
    const load = files[route]
    if (entry && load) return createOpenPage(address, entry, load, place, ways)
    const plain = { ...pageDefaults, route, title: entry?.title ?? '', customBar: isTabPage(route) }
    return createOpenPage(address, plain, missing, place, ways)
  }

  function readPage(url: string): Address | undefined {
    const address = readAddress(url)
    return findPage(address.route) && !isTabPage(address.route) ? guarded(address) : undefined
  }

  /** The lowest open page: what replaces all of them takes its place in the history. */
  const ground = () => stack.pages.value[0]?.place ?? trail.place()

  function showTab(address: Address, place: number) {
    const tab = stack.visitedTab(address.route) ?? create(address, place)
    tab.place = place
    stack.showTab(tab)
  }

  async function switchTab(url: string) {
    const address = readAddress(url)
    if (!isTabPage(address.route)) return refuse(url)
    trail.travel(ground())
    trail.replace(address.url)
    showTab(address, trail.place())
  }

  async function back() {
    const below = stack.pages.value.at(-2)
    if (!below) return Promise.reject({ errMsg: 'No page lies below' })
    trail.travel(below.place)
    stack.closeTo(below)
  }

  /** Opens what belongs to a place of the browser's history: after a reload its page may be gone. */
  function showPlace(place: number, url: string) {
    const open = stack.pages.value.find((page) => page.place === place)
    if (open) return stack.closeTo(open)
    const address = guarded(readAddress(url))
    if (isTabPage(address.route)) return showTab(address, place)
    const below = stack.pages.value.findLast((page) => page.place < place)
    if (below && below !== stack.top.value) stack.closeTo(below)
    const page = create(address, place)
    if (below) stack.open(page)
    else stack.showAlone(page)
  }

  const consumed = (source: 'system' | 'bar') => {
    const top = stack.top.value
    return top !== undefined && top.context.pressBack(source)
  }

  function follow({ place, url }: Mark) {
    const top = stack.top.value
    if (!top || place === top.place) return
    // Whoever is asked may open or close pages itself: that starts from where the app still stands.
    trail.travel(top.place)
    if (closeTopOverlay() || (place < top.place && consumed('system'))) return
    if (top !== stack.top.value) return
    trail.travel(place)
    if (place > 0) return showPlace(place, url)
    const [bottom] = stack.pages.value
    if (bottom && bottom !== top) {
      trail.travel(bottom.place)
      return stack.closeTo(bottom)
    }
    // Nothing may lie before the app: then it stays, and stands at this place from now on.
    top.place = 0
    trail.replace(top.url)
    trail.leave()
  }

  trail.onMove((mark, hasSlid) => {
    follow(mark)
    if (hasSlid) stack.motion.value = { kind: 'none' }
  })

  const router: Router = {
    async openPage(url, { animationMs } = {}) {
      const address = readPage(url)
      if (!address) return refuse(url)
      const top = stack.top.value
      if (top?.url === address.url && Date.now() - top.openedAt < DOUBLE_TAP_MS) return
      stack.open(create(address, trail.push(address.url)), animationMs)
    },
    async replacePage(url) {
      const address = readPage(url)
      if (!address) return refuse(url)
      // A tab is never replaced: the page opens above it.
      if (stack.top.value === stack.tab.value) return router.openPage(url)
      trail.replace(address.url)
      stack.replace(create(address, trail.place()))
    },
    switchTab,
    async relaunch(url) {
      const address = guarded(readAddress(url))
      if (!findPage(address.route)) return refuse(url)
      trail.travel(ground())
      trail.replace(address.url)
      stack.relaunch(create(address, trail.place()), isTabPage(address.route))
    },
    back,
    pageStack: () =>
      stack.pages.value.map(({ context: { id, route, query } }) => ({ id, route, query })),
    stopPullDown() {
      for (const page of stack.pages.value) page.endPullDown?.()
    },
  }

  return {
    router,
    /** Opens the page that the browser was sent to. */
    start() {
      showPlace(trail.start.place, trail.start.url)
    },
    /** The bar's own button: back, or home from a page that stands alone. */
    async leavePage() {
      if (!consumed('bar')) await stack.top.value?.context.leave()
    },
  }
}
