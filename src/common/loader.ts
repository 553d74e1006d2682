import { ref, shallowReactive, type Ref } from 'vue'
import { usePage } from '~/platform/page'

/**
 * Tells late answers from the newest one: `const isNewest = turns.next()` before the call,
 * `if (!isNewest()) return` after it. Once the page is closed, no answer is the newest.
 */
export function useTurns(page: { readonly closed: boolean } = usePage()) {
  let turn = 0
  return {
    next(): () => boolean {
      const mine = ++turn
      return () => mine === turn && !page.closed
    },
    /** Makes every answer that is still under way a late one. */
    cancel() {
      turn += 1
    },
  }
}

export type LoadState = 'idle' | 'loading' | 'done' | 'error'

/** A loader that keeps only the newest answer. A failure leaves the data that was there. */
export function useLatest<Args extends unknown[], Data>(fetch: (...args: Args) => Promise<Data>) {
  const turns = useTurns()
  const data = ref() as Ref<Data | undefined>
  const state = ref<LoadState>('idle')
  const error = ref<unknown>()

  /** Resolves with the answer; with nothing when it came too late or failed. */
  async function load(...args: Args): Promise<Data | undefined> {
    const isNewest = turns.next()
    state.value = 'loading'
    try {
      const answer = await fetch(...args)
      if (!isNewest()) return undefined
      data.value = answer
      error.value = undefined
      state.value = 'done'
      return answer
    } catch (failure) {
      if (!isNewest()) return undefined
      error.value = failure
      state.value = 'error'
      return undefined
    }
  }

  return { data, state, error, load }
}

/**
 * Lets one task run for each key; a second tap does nothing until the first is through. What the
 * task waits for belongs to it: let it wait for the page change that follows, too.
 */
export function createBusyGuard() {
  const busy = shallowReactive(new Set<string | number>())
  return {
    isBusy: (key: string | number): boolean => busy.has(key),
    /** Resolves with nothing when the key was busy. */
    async run<T>(key: string | number, task: () => Promise<T>): Promise<T | undefined> {
      if (busy.has(key)) return undefined
      busy.add(key)
      try {
        return await task()
      } finally {
        busy.delete(key)
      }
    },
  }
}
