import { getCurrentInstance, inject, nextTick, type InjectionKey, type Ref } from 'vue'
import type { PageBars } from './bars'
import { listen, type EventSource, type PayloadOf } from './bus'
import { logger } from './log'
import type { RouteQuery, StackedPage } from './router'

export interface ShareCard {
  title: string
  path: string
  image?: string
}

export interface PageHooks {
  /** Once, before the first show and the first render. */
  load: (query: RouteQuery) => void
  /** On top again, or the app came back to the foreground. */
  show: () => void
  /** Covered by another page or tab, or the app went to the background. */
  hide: () => void
  /** After the first render. */
  ready: () => void
  unload: () => void
  pullDown: () => void
  /** Answers true when the page has used the press and stays. */
  backPress: (source: 'system' | 'bar') => boolean | void
  barButton: (event: { index: number }) => void
  shareCard: () => ShareCard
}

type HookName = keyof PageHooks

/** What the shell lends to one page. */
export interface PageFrame {
  bars: PageBars
  isOnTop(): boolean
  /** Goes back, or to a tab where no page lies below. */
  leave(tab?: string): Promise<void>
}

/** One open page: the shell runs its hooks, the page's composables listen. */
export interface PageContext extends StackedPage {
  /** Its own bars, also while another page covers it. */
  readonly bars: PageBars
  /** No other page lies above it. */
  readonly onTop: boolean
  /** Goes back, but only from the top. Where no page lies below, it goes to a tab: home unless named. */
  leave(tab?: string): Promise<void>
  readonly closed: boolean
  on<N extends HookName>(name: N, handler: PageHooks[N]): void
  run<N extends HookName>(name: N, ...args: Parameters<PageHooks[N]>): ReturnType<PageHooks[N]>[]
  /** Asks the newest listener first: once one has used the press, no other hears of it. */
  pressBack(source: 'system' | 'bar'): boolean
  has(name: HookName): boolean
}

export function createPageContext(page: StackedPage, frame: PageFrame): PageContext {
  const handlers = new Map<HookName, ((...args: never[]) => unknown)[]>()
  let closed = false
  const listed = <N extends HookName>(name: N) =>
    (handlers.get(name) ?? []) as ((
      ...args: Parameters<PageHooks[N]>
    ) => ReturnType<PageHooks[N]>)[]

  /** Each handler belongs to another concern of the page: one that fails silences no other. */
  function heard<Answer>(name: HookName, ask: () => Answer): [Answer] | [] {
    try {
      return [ask()]
    } catch (error) {
      logger.error(`[page] ${page.route} failed on ${name}`, error)
      return []
    }
  }

  return {
    ...page,
    bars: frame.bars,
    get onTop() {
      return !closed && frame.isOnTop()
    },
    async leave(tab) {
      if (!closed && frame.isOnTop()) await frame.leave(tab)
    },
    get closed() {
      return closed
    },
    on(name, handler) {
      handlers.set(name, [...(handlers.get(name) ?? []), handler])
    },
    run<N extends HookName>(name: N, ...args: Parameters<PageHooks[N]>) {
      if (name === 'unload') closed = true
      return listed(name).flatMap((handler) => heard(name, () => handler(...args)))
    },
    pressBack: (source) =>
      [...listed('backPress')]
        .reverse()
        .some((handler) => heard('backPress', () => handler(source))[0]),
    has: (name) => handlers.has(name),
  }
}

export const pageContextKey: InjectionKey<PageContext> = Symbol('page')
/** The element that covers the whole frame, bars included, as long as the page is on top. */
export const pageRootKey: InjectionKey<Readonly<Ref<HTMLElement | null>>> = Symbol('page root')

let composing: PageContext | undefined

/** Runs composables as part of a page without a component, as tests do. */
export function composeInPage<T>(page: PageContext, compose: () => T): T {
  const before = composing
  composing = page
  try {
    return compose()
  } finally {
    composing = before
  }
}

/** The page that is being set up. */
export function usePage(): PageContext {
  const page = composing ?? (getCurrentInstance() ? inject(pageContextKey, undefined) : undefined)
  if (!page) throw new Error('Page hooks belong into the setup of a page')
  return page
}

function hook<N extends HookName>(name: N) {
  return (handler: PageHooks[N]) => usePage().on(name, handler)
}

export const onPageLoad = hook('load')
export const onPageShow = hook('show')
export const onPageHide = hook('hide')
export const onPageReady = hook('ready')
export const onPageUnload = hook('unload')
export const onPullDown = hook('pullDown')
export const onBackPress = hook('backPress')
export const onBarButton = hook('barButton')
export const onShareCard = hook('shareCard')

/** Hears what other pages tell for as long as this one is open. */
export function onEvent<Event extends EventSource>(
  event: Event,
  handler: (payload: PayloadOf<Event>) => void,
) {
  onPageUnload(listen(event, handler))
}

/** Runs after the next screen update, but never on a page that has been closed meanwhile. */
export function useAfterRender(): (run: () => void) => void {
  const page = usePage()
  return (run) => {
    void nextTick(() => {
      if (!page.closed) run()
    })
  }
}
