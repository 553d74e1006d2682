/** Query values exactly as they stand in the address, still percent-encoded: the page decodes them, once. */
export type RouteQuery = Readonly<Record<string, string>>

export interface StackedPage {
  id: number
  /** Without a leading slash, as in the page table. */
  route: string
  query: RouteQuery
}

/** Addresses are "/pages/…" with an optional query. Every promise rejects when the page can't be opened. */
export interface Router {
  openPage(url: string, options?: { animationMs?: number }): Promise<void>
  replacePage(url: string): Promise<void>
  /** Opens a tab and closes the pages above the tabs. Rejects for what is no tab. */
  switchTab(url: string): Promise<void>
  /** Closes every page and starts anew at this one. */
  relaunch(url: string): Promise<void>
  /** Closes the top page without asking it. Rejects when no page lies below. */
  back(): Promise<void>
  /** The open pages, the top one last. */
  pageStack(): StackedPage[]
  stopPullDown(): void
  openerChannel?(): { emit(name: string, payload?: unknown): void }
}
