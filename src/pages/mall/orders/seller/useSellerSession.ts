import { computed, ref, shallowRef } from 'vue'
import { hasMemberSession } from '~/common/memberSession'
import { isCancelError } from '~/common/publish'
import { failureText } from '~/common/records'
import { isAuthError } from '~/common/v1Api'
import { fetchMemberCenterSummary } from '~/data/shop/account/summary'
import { loginSeller } from '~/data/shop/seller/login'
import {
  clearSellerSession,
  hasSellerSession,
  readSellerProfile,
  type SellerProfile,
} from '~/data/shop/seller/session'
import { platform } from '~/platform/current'
import { toast, type PromptOptions } from '~/platform/feedback'
import { t } from '~/texts/translate'

const text = (name: string) => t(`mall.orders.${name}`)

const ask = async (name: string, more: Partial<PromptOptions>) => {
  const answer = await platform().feedback.prompt({
    title: text(`${name}Title`),
    placeholder: text(`${name}Placeholder`),
    ...more,
  })
  return answer?.trim() ?? ''
}

/** A personal store opens with its owner's member key, a merchant's with a login of its own. */
export function useSellerSession() {
  const mode = ref<'none' | 'token' | 'member'>('none')
  const profile = shallowRef<SellerProfile | null>(null)
  /** As it was typed last: nobody types it again after a failure. */
  let account = ''

  function close() {
    mode.value = 'none'
    profile.value = null
  }

  async function readPersonalStore(): Promise<SellerProfile | undefined> {
    if (!hasMemberSession()) return undefined
    const summary = await fetchMemberCenterSummary().catch((failure: unknown) => {
      // A merchant's login doesn't need the member's. Who has lost that one is asked for it first.
      if (!isAuthError(failure) || !hasMemberSession()) throw failure
    })
    if (!summary?.hasSellerCenter || summary.sellerType !== 'personal') return undefined
    const { sellerName, storeName, sellerType, storeType, storeId } = summary
    return { sellerName, storeName, sellerType, storeType, storeId }
  }

  async function logIn(isWanted: boolean): Promise<boolean> {
    const question = { title: text('sellerLoginTitle'), text: text('sellerLoginContent') }
    if (!isWanted && !(await platform().feedback.confirm(question))) return false
    const typed = await ask('sellerId', { initial: account })
    if (!typed) return false
    account = typed
    const password = await ask('sellerPassword', { masked: true })
    if (!password) return false
    try {
      await loginSeller(account, password)
    } catch (failure) {
      if (isCancelError(failure)) return false
      clearSellerSession()
      toast(failureText(failure, 'message') || text('sellerLoginFailed'))
      return false
    }
    toast(text('sellerLoginSuccess'))
    return true
  }

  return {
    mode,
    profile,
    /**
     * False when the member doesn't want to, or can't, log in as a seller. Whoever has tapped on the
     * login isn't asked whether to. Rejects when nobody can tell whether they have a personal store.
     */
    async ensure(isWanted: boolean): Promise<boolean> {
      const personal = hasSellerSession() ? undefined : await readPersonalStore()
      if (personal) {
        mode.value = 'member'
        profile.value = personal
        return true
      }
      const isOpen = hasSellerSession() || (await logIn(isWanted))
      mode.value = isOpen ? 'token' : 'none'
      profile.value = isOpen ? readSellerProfile() : null
      return isOpen
    },
    close,
    logOut() {
      clearSellerSession()
      close()
      toast(text('logoutSuccess'))
    },
    name: computed(
      () => profile.value?.storeName || profile.value?.sellerName || text('sellerCenter'),
    ),
  }
}
