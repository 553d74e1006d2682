export interface BarButtonStyle {
  text?: string
  color?: string
  pressedColor?: string
  fontSize?: string
  width?: string
}

/** Bar and ground of one page: they go and come back with it. */
export interface PageBars {
  setTitle(text: string): void
  setColors(front: '#ffffff' | '#000000', background: string): void
  setBackground(background: string, top?: string, bottom?: string): void
  setButton(index: number, style: BarButtonStyle): void
}

export interface TabBarStyle {
  color: string
  selectedColor: string
  background: string
  border: string
}

export interface Bars {
  /**
   * The bars of the page that is on top now. Keep the answer for a later repeat, so that it doesn't
   * paint a page that was opened meanwhile.
   */
  topPage(): PageBars | undefined
  setStatusBar?(style: { text: 'light' | 'dark'; background: string }): void
  setTabBarStyle?(style: TabBarStyle): void
  setTabItem?(index: number, icons: { icon: string; selectedIcon: string }): void
  /** An empty text removes the badge. */
  setTabBadge(index: number, text: string): void
  /** Chooses the theme variables of the page table. */
  setAppTheme(theme: 'light' | 'dark'): void
  setUiStyle?(theme: 'light' | 'dark'): void
}
