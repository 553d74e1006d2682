import { addressOf, namesPage } from './address'

/** A place in the browser's history and the page that was opened there, in its own words. */
export interface Mark {
  place: number
  url: string
}

/** The browser's history. Calls queue up: a browser travels in its own time. */
export interface Trail {
  /** Where the browser was sent to, or came back to after a reload. */
  readonly start: Mark
  /** Where the app stands once every call is through. */
  place(): number
  push(url: string): number
  replace(url: string): void
  travel(place: number): void
  /** Goes to where the member was before the app. */
  leave(): void
  /**
   * The member went to another place, by the browser's own buttons or a swipe. Some browsers slide the
   * pages themselves.
   */
  onMove(handler: (mark: Mark, hasSlid?: boolean) => void): void
}

const isMark = (state: unknown): state is Mark =>
  typeof state === 'object' && state !== null && 'place' in state && 'url' in state

const home = import.meta.env.BASE_URL

function write(mark: Mark, how: 'pushState' | 'replaceState') {
  // What the app was opened with stays; a page named by the path moves behind the "#".
  const search = window.location.pathname === home ? window.location.search : ''
  history[how](mark, '', `${home}${search}#${mark.url}`)
}

/** Frames write into the browser's history too. Where the browser knows the app's own steps, it counts those. */
function travelBy(steps: number) {
  const { navigation } = window as { navigation?: Navigation }
  const target = navigation?.entries()[(navigation.currentEntry?.index ?? 0) + steps]
  if (!navigation || !target) return history.go(steps)
  // The member can press a button of the browser meanwhile: that journey then wins.
  navigation.traverseTo(target.key).committed?.catch(() => {})
}

/**
 * Place 0 lies below the first page: without it the browser would leave the app instead of closing a
 * sheet on the first page.
 */
function enter(): Mark {
  const state: unknown = history.state
  if (isMark(state) && state.place > 0) return state
  const url = isMark(state) ? state.url : addressOf(window.location, home)
  write({ place: 0, url }, 'replaceState')
  write({ place: 1, url }, 'pushState')
  return { place: 1, url }
}

export function createTrail(): Trail {
  history.scrollRestoration = 'manual'
  const start = enter()
  let here = start.place
  /** Where the browser stands. After a frame has gone, Safari's engine keeps an older state than it told. */
  let stand = start.place
  let queue = Promise.resolve()
  let arrived: (() => void) | undefined
  let moved: ((mark: Mark, hasSlid?: boolean) => void) | undefined
  /** Not under way yet: a change of mind costs nothing. */
  let journey: { place: number } | undefined

  function put(mark: Mark, how: 'pushState' | 'replaceState') {
    write(mark, how)
    stand = mark.place
  }

  const enqueue = (step: () => void | Promise<void>) => {
    queue = queue.then(step)
  }

  function move(steps: number): Promise<void> {
    return new Promise((resolve) => {
      // A journey that the browser refuses must not hold up the next one.
      const patience = setTimeout(() => arrived?.(), 1000)
      arrived = () => {
        clearTimeout(patience)
        arrived = undefined
        resolve()
      }
      travelBy(steps)
    })
  }

  /** A step can end inside a frame, whose own journeys the browser counts, too. */
  async function go(place: number) {
    for (let tries = 0; tries < 5 && stand !== place; tries++) await move(place - stand)
  }

  window.addEventListener('popstate', ({ state, hasUAVisualTransition }: PopStateEvent) => {
    if (isMark(state)) stand = state.place
    if (arrived) return arrived()
    if (!isMark(state) && !namesPage(window.location.hash)) return history.back()
    // Without a mark it is an address typed over the current one.
    const mark = isMark(state) ? state : { place: here + 1, url: addressOf(window.location, home) }
    if (mark !== state) put(mark, 'replaceState')
    here = mark.place
    moved?.(mark, hasUAVisualTransition)
  })

  return {
    start,
    place: () => here,
    push(url) {
      journey = undefined
      const place = ++here
      enqueue(() => put({ place, url }, 'pushState'))
      return place
    },
    replace(url) {
      journey = undefined
      const place = here
      enqueue(() => put({ place, url }, 'replaceState'))
    },
    travel(place) {
      here = place
      if (journey) return void (journey.place = place)
      const next = (journey = { place })
      enqueue(() => {
        if (journey === next) journey = undefined
        return go(next.place)
      })
    },
    leave: () => enqueue(() => history.back()),
    onMove(handler) {
      moved = handler
    },
  }
}
