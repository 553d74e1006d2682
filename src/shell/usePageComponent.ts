import { ref, shallowRef, type Component } from 'vue'
import { logger } from '~/platform/log'
import { fetchLostFiles } from './lostFiles'
import type { OpenPage } from './openPage'

/** A reload without an answer would lose the app, and with it what was typed on the pages below. */
const serverAnswers = (): Promise<boolean> =>
  fetch(import.meta.env.BASE_URL, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  )

/** Fetches what a page draws, and again when a tap asks for it after a failure. */
export function usePageComponent({ load, context }: OpenPage, onFailed: () => void) {
  const component = shallowRef<Component>()
  const failed = ref(false)

  async function fetchComponent() {
    failed.value = false
    try {
      component.value = (await load()).default
    } catch (error) {
      logger.warn(`[page] ${context.route} didn't load`, error)
      failed.value = true
      onFailed()
    }
  }

  async function retry() {
    failed.value = false
    await fetchLostFiles()
    await fetchComponent()
    // Where the server answers, the file has gone from it: a new build has taken its place.
    if (failed.value && (await serverAnswers())) window.location.reload()
  }

  void fetchComponent()
  return { component, failed, retry }
}
