import { hasKitLogin } from '~/common/memberSession'
import { decodedText } from '~/common/text'
import { entryRoute } from '~/config/app'
import { platform } from '~/platform/current'
import { onBackPress, onPageLoad, usePage } from '~/platform/page'
import { afterLogin, leadsBackToLogin } from './returnAddress'

/** Brings the member back to where the login was asked for, or leaves without one. */
export function useLoginReturn() {
  const { account, router } = platform()
  const { returnParameter } = account.pages
  const page = usePage()
  let sentReturn = ''

  const pageBelow = () => router.pageStack().at(-2)

  onPageLoad((query) => {
    sentReturn = query[returnParameter] ?? ''
  })

  onBackPress(() => {
    if (hasKitLogin() || !leadsBackToLogin(pageBelow())) return false
    // The press itself must be over before the pages change.
    queueMicrotask(() => void router.switchTab(`/${entryRoute}`))
    return true
  })

  return {
    async leave() {
      // The answer to a login may come when the member has gone elsewhere: there they stay.
      if (router.pageStack().at(-1)?.id !== page.id) return
      const destination = afterLogin(decodedText(sentReturn), pageBelow())
      if (destination.go === 'back') await router.back()
      else if (destination.go === 'tab') await router.switchTab(destination.url)
      else await router.replacePage(destination.url)
    },
    /** Login and registration take each other's place, and keep the way back. */
    swapFor(page: string) {
      void router.replacePage(sentReturn ? `${page}?${returnParameter}=${sentReturn}` : page)
    },
  }
}
