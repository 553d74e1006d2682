import { ref, shallowRef, type Component } from 'vue'
import { logger } from '~/platform/log'
import type { OpenPage } from './openPage'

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
    await fetchComponent()
    // With a connection it has gone from the server: a new build has taken its place.
    if (failed.value && navigator.onLine) window.location.reload()
  }

  void fetchComponent()
  return { component, failed, retry }
}
