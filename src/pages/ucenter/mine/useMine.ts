import { computed, ref, shallowRef } from 'vue'
import { useTurns } from '~/common/loader'
import { MINE_SHOWN } from '~/common/lastMember'
import { hasKitLogin, hasMemberSession, syncMemberSession } from '~/common/memberSession'
import { failureText } from '~/common/records'
import { fetchMemberCenterSummary } from '~/data/shop/account/summary'
import { asRecord } from '~/data/values'
import { minePageCacheKey, ownProfile } from '~/data/viewer'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onEvent, onPageShow } from '~/platform/page'
import { readStored, writeStored } from '~/platform/store'
import { getCurrentLocale } from '~/texts/locale'
import { t } from '~/texts/translate'
import { partLoaders, type MineParts } from './parts'

/** Its texts are those of one language. */
function readShown(key: string): MineParts {
  const { language, parts } = asRecord(readStored(key))
  return language === getCurrentLocale() ? asRecord(parts) : {}
}

/** Who the member is and what waits for them. Nobody ever sees what belongs to somebody else. */
export function useMine() {
  const turns = useTurns()
  const hasLogin = ref(false)
  const profile = ref(ownProfile())
  const parts = shallowRef<MineParts>({})
  const isLoading = ref(false)
  let owner = ''

  function showMember() {
    hasLogin.value = hasMemberSession()
    profile.value = ownProfile()
  }

  function empty() {
    turns.cancel()
    owner = ''
    parts.value = {}
    isLoading.value = false
    showMember()
  }

  /** What the phone remembers of this member stands in until the answers come. */
  function showOwner() {
    showMember()
    const key = minePageCacheKey()
    if (key !== owner) parts.value = readShown(key)
    owner = key
  }

  async function load() {
    const isNewest = turns.next()
    showMember()
    if (!hasLogin.value) return empty()
    isLoading.value = true
    // Until then the stored record can be the last member's.
    if (hasKitLogin()) await syncMemberSession().catch(() => {})
    if (!isNewest()) return
    if (!hasMemberSession()) return empty()
    showOwner()

    const isCurrent = () => isNewest() && minePageCacheKey() === owner
    const failures: unknown[] = []
    let answered = 0
    async function take(name: string, fetch: () => Promise<unknown>) {
      try {
        const part = await fetch()
        answered += 1
        if (isCurrent()) parts.value = { ...parts.value, [name]: part }
      } catch (failure) {
        failures.push(failure)
      }
    }
    // What waits for the member comes before everything else.
    await take('summary', fetchMemberCenterSummary)
    if (isCurrent()) {
      await Promise.all(Object.entries(partLoaders).map(([name, fetch]) => take(name, fetch)))
    }
    if (!isNewest()) return
    // The backend can end a session while it is asked.
    if (!isCurrent()) return empty()
    isLoading.value = false
    if (answered) {
      writeStored(MINE_SHOWN, owner)
      writeStored(owner, { language: getCurrentLocale(), parts: parts.value })
    } else toast(failureText(failures[0], 'message') || t('common.failed'))
  }

  const { loginEvent, logoutEvent } = platform().account
  onEvent(loginEvent, empty)
  onEvent(logoutEvent, empty)
  onPageShow(() => void load())

  return {
    hasLogin,
    profile,
    parts,
    /** Nothing is known yet. */
    pageLoading: computed(() => isLoading.value && !Object.keys(parts.value).length),
    load,
  }
}
