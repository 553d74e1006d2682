import { reactive, type Component } from 'vue'
import type { BarButton, PageEntry } from '~/config/pages'
import { logger } from '~/platform/log'
import { createPageContext, type PageContext, type PageHooks } from '~/platform/page'
import type { Address } from './address'

export type PageLoader = () => Promise<{ default: Component }>

/** What the shell draws around a page. Names of theme variables and texts are looked up when drawn. */
export interface PageLook {
  title: string
  barText: string
  barBackground: string
  background: string
  buttons: BarButton[]
}

export interface OpenPage {
  readonly context: PageContext
  readonly entry: PageEntry
  readonly load: PageLoader
  readonly url: string
  readonly openedAt: number
  readonly look: PageLook
  /** Where it stands in the browser's history. */
  place: number
  /** Set up: before that there is nobody to hear a hook. */
  started: boolean
  shown: boolean
  /** Takes away the mark of a pull-down: the page has its answer. */
  endPullDown?: () => void
}

let lastId = 0

export function createOpenPage(
  { url, route, query }: Address,
  entry: PageEntry,
  load: PageLoader,
  place: number,
): OpenPage {
  const { title, barText, barBackground, background, buttons = [] } = entry
  return {
    context: createPageContext({ id: ++lastId, route, query }),
    entry,
    load,
    url,
    openedAt: Date.now(),
    look: reactive({
      title,
      barText,
      barBackground,
      background,
      buttons: [...buttons],
    }),
    place,
    started: false,
    shown: false,
  }
}

/** A page that fails in a hook must not take the others with it. */
export function runHook<N extends keyof PageHooks>(
  { context }: OpenPage,
  name: N,
  ...args: Parameters<PageHooks[N]>
): ReturnType<PageHooks[N]>[] {
  try {
    return context.run(name, ...args)
  } catch (error) {
    logger.error(`[page] ${context.route} failed on ${name}`, error)
    return []
  }
}

/** Whether the page has used the press and stays. */
export function pressBack({ context }: OpenPage, source: 'system' | 'bar'): boolean {
  try {
    return context.pressBack(source)
  } catch (error) {
    logger.error(`[page] ${context.route} failed on backPress`, error)
    return false
  }
}
