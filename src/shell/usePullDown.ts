import type { Ref } from 'vue'
import { usePull } from '~/components/usePull'
import type { OpenPage } from './openPage'

/** Drawing a page down from its top asks it for news, where the page table says so. */
export function usePullDown(page: OpenPage, scroller: Readonly<Ref<HTMLElement | null>>) {
  /** The mark turns until the page has its answer. */
  const refresh = () =>
    new Promise<void>((resolve) => {
      page.endPullDown = resolve
      page.context.run('pullDown')
    })
  const listens = () => page.entry.pullDown && page.context.has('pullDown')
  return usePull(
    scroller,
    () => (listens() ? refresh : undefined),
    () => {},
  )
}
