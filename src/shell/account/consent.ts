import { createApp } from 'vue'
import { platform } from '~/platform/current'
import { readStored, writeStored } from '~/platform/store'

const CONSENT = 'SHELL_CONSENT'
/** Another label asks every member again. */
const documentsVersion = '2.5.37-privacy-20260630-yingyongbao'

/** Only the Android package must ask before anything else runs; a browser never does. */
export function needsConsent(): boolean {
  const { device } = platform()
  const isAndroidApp = device.runtime().isNative && device.deviceInfo().osName === 'android'
  return isAndroidApp && readStored(CONSENT) !== documentsVersion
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
    })
    prompt.mount(place)
  })
  place.remove()
  writeStored(CONSENT, documentsVersion)
}
