import { ref } from 'vue'
import { useLatest } from './loader'
import { hasMemberSession } from './memberSession'

/**
 * `useLatest` for what only members see: a guest asks for nothing. `tell` says a failure, unless the
 * page has nothing but `LoginOffer` to show.
 */
export function useMemberData<Data>(
  fetch: () => Promise<Data>,
  tell: (failure: unknown) => void,
  isMember = hasMemberSession,
) {
  const { data, state, error, load } = useLatest(fetch)
  const isGuest = ref(false)

  async function reload(): Promise<Data | undefined> {
    isGuest.value = !isMember()
    if (isGuest.value) return undefined
    const answer = await load()
    // The backend can end a session while it is asked.
    isGuest.value = !isMember()
    if (state.value === 'error' && (data.value || !isGuest.value)) tell(error.value)
    return answer
  }

  return { data, state, error, isGuest, reload }
}
