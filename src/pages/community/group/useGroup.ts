import { computed, watchEffect } from 'vue'
import { useLatest, type LoadState } from '~/common/loader'
import { asRecord } from '~/common/records'
import { events } from '~/config/signals'
import { onEvent, onPageLoad, onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { readGroupAddress, type GroupAddress } from './address'
import { fetchGroup, type Group } from './fetchGroup'

/** What the page's address names: a meeting, a cafe, or a video. */
export function useGroup() {
  const page = usePage()
  let address: GroupAddress
  const { data: shown, state, error, load } = useLatest(() => fetchGroup(address))
  const reload = async () => void (await load())

  onPageLoad((query) => {
    address = readGroupAddress(query)
    void reload()
  })
  const renew = () => {
    if (shown.value && state.value !== 'loading') void reload()
  }
  onPageShow(renew)
  // After an article was sent. Who went back meanwhile sees this page already, and it has to load anew.
  onEvent(events.communityRefresh, () => page.onTop && renew())
  watchEffect(() => page.bars.setTitle(shown.value?.title || t('groupMain.pageTitle')))

  /** Undefined for a video, which has no members. */
  const group = computed(() => (shown.value?.target ? shown.value : undefined))

  return {
    shown,
    group,
    /** "done" also when the backend says that the group is gone, "error" when no answer came. */
    state: computed<LoadState>(() =>
      asRecord(error.value).isApiError && state.value === 'error' ? 'done' : state.value,
    ),
    error,
    reload,
    /** Changes what is shown by what an answer has told, until the next reload. */
    change(fields: Partial<Group>) {
      if (group.value) shown.value = { ...group.value, ...fields }
    },
  }
}

export type GroupPage = ReturnType<typeof useGroup>
