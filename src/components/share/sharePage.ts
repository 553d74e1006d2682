import { failureText } from '~/common/records'
import type { SharedPage } from '~/platform/clipboard'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { word } from './words'

/** Where a page can go: an app of the phone and a place in there; without them its own sheet asks. */
export type ShareTarget = Pick<SharedPage, 'provider' | 'scene'>

export async function copyLink(href: string, text = word('copied')) {
  await platform()
    .clipboard.writeClipboard(href)
    .then(
      () => toast(text),
      () => toast(word('notCopied')),
    )
}

/** What can't be shared here is copied, so that the member can pass it on all the same. */
export async function sharePage(page: SharedPage, target: ShareTarget = {}) {
  try {
    await platform().clipboard.share({ ...page, ...target })
  } catch (failure) {
    const isLeft = /cancel/i.test(failureText(failure, 'errMsg', 'message'))
    if (!isLeft) await copyLink(page.href, word('copiedInstead'))
  }
}
