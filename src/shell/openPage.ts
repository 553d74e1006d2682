import { reactive, type Component } from 'vue'
import type { BarButton, PageEntry } from '~/config/pages'
import type { PageBars } from '~/platform/bars'
import { createPageContext, type PageContext, type PageFrame } from '~/platform/page'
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
  /** Whose data it may show. */
  member?: string
  /** The same page at the same place, as if it had never been open. */
  anew(): OpenPage
  /** Takes away the mark of a pull-down: the page has its answer. */
  endPullDown?: () => void
}

let lastId = 0

const barsOf = (look: PageLook): PageBars => ({
  setTitle(text) {
    look.title = text
  },
  setColors(front, background) {
    look.barText = front
    look.barBackground = background
  },
  setBackground(background) {
    look.background = background
  },
  setButton(index, style) {
    look.buttons[index] = { ...look.buttons[index], ...style }
  },
})

export function createOpenPage(
  address: Address,
  entry: PageEntry,
  load: PageLoader,
  place: number,
  ways: {
    isOnTop(id: number): boolean
    leave: PageFrame['leave']
    renew(address: Address, place: number): OpenPage
  },
): OpenPage {
  const { url, route, query } = address
  const { title, barText, barBackground, background, buttons = [] } = entry
  const look = reactive({ title, barText, barBackground, background, buttons: [...buttons] })
  const id = ++lastId
  return {
    context: createPageContext(
      { id, route, query },
      { bars: barsOf(look), isOnTop: () => ways.isOnTop(id), leave: ways.leave },
    ),
    entry,
    load,
    url,
    openedAt: Date.now(),
    look,
    place,
    started: false,
    shown: false,
    anew() {
      return ways.renew(address, this.place)
    },
  }
}
