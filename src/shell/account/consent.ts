import { createApp } from 'vue'
import { platform } from '~/platform/current'
import { readStored, writeStored } from '~/platform/store'

const CONSENT = 'SHELL_CONSENT'
/** Another label asks every member again. */
const documentsVersion = '2.5.37-privacy-20260630-yingyongbao'

/** On Android members are asked before anything else runs. */
export const needsConsent = (): boolean =>
  platform().device.deviceInfo().osName === 'android' && readStored(CONSENT) !== documentsVersion

/** A browser closes only windows that a page has opened: any other goes back to an empty one. */
function leaveApp() {
  window.close()
  window.location.replace('about:blank')
}

/** Resolves when the member agrees. Who refuses never gets further. */
export async function askConsent(): Promise<void> {
  const { default: ConsentPrompt } = await import('./ConsentPrompt.vue')
  const place = document.body.appendChild(document.createElement('div'))
  await new Promise<void>((resolve) => {
    const prompt = createApp(ConsentPrompt, {
      onAgree() {
        prompt.unmount()
        resolve()
      },
      onRefuse: leaveApp,
    })
    prompt.mount(place)
  })
  place.remove()
  writeStored(CONSENT, documentsVersion)
}
