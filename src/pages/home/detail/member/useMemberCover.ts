/*
 * Lets the owner of a member home replace its cover. The order is fixed: ownership and session are
 * checked, a picture is picked, it is uploaded, and only then is the loaded home updated with the
 * new address. Nothing changes on the page before the server has answered with one.
 */
import { ref } from 'vue'
import { redirectToLogin } from '~/common/loginGuard'
import { failureText } from '~/common/records'
import { hasMemberSession } from '~/common/session'
import { v1Upload } from '~/common/upload'
import { isAuthError } from '~/common/v1Api'
import { isRecord, textIn } from '~/data/values'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import type { SellerHome } from './useSellerHome'

const text = (name: string) => t(`usedDetail.member.${name}`)

/** Answers the address of the new cover. */
async function uploadCover(path: string): Promise<string> {
  const reply = await v1Upload('member_home', 'cover_upload', path, {}, { withAuth: true })
  // The address is looked for in the data part if that is a record, else in the raw reply.
  const answer = isRecord(reply.data) ? reply.data : reply.raw
  return textIn(answer, 'cover_image', 'cover_url', 'url')
}

/** The picture over the member's home, which its owner can change. */
export function useMemberCover({ memberProfile, createUpdate }: SellerHome, pageUrl: () => string) {
  const memberCoverUploading = ref(false)

  async function pickCover(): Promise<string | undefined> {
    try {
      const [path] = await platform().media.pickImages({ count: 1, sources: ['album', 'camera'] })
      return path
    } catch (failure) {
      // Closing the picker also arrives as a failure, known only by "cancel" in its message, in
      // any case of letters. It stays silent; both ways answer undefined, which ends the change.
      const isCancelled = /cancel/i.test(failureText(failure, 'errMsg', 'message'))
      if (!isCancelled) toast(text('coverFailed'))
      return undefined
    }
  }

  async function changeMemberCover() {
    if (!memberProfile.value.isOwner || memberCoverUploading.value) return
    if (!hasMemberSession()) return redirectToLogin(pageUrl())
    // Asked for before the first wait: the picker and the upload take time, and the page may show
    // another member by then.
    const update = createUpdate()
    const path = await pickCover()
    if (!path) return

    const { feedback } = platform()
    memberCoverUploading.value = true
    feedback.showLoading(text('coverUploading'), { blocking: true })
    try {
      const coverImage = await uploadCover(path)
      // A reply without an address counts as a failure: the old cover stays and the toast says so.
      if (coverImage) update((home) => ({ ...home, profile: { ...home.profile, coverImage } }))
      toast(text(coverImage ? 'coverUpdated' : 'coverFailed'))
    } catch (failure) {
      if (isAuthError(failure)) redirectToLogin(pageUrl())
      else toast(text('coverFailed'))
    } finally {
      // Runs after success and failure alike, else the blocking notice would stay and the flag
      // would refuse the next try.
      memberCoverUploading.value = false
      feedback.hideLoading()
    }
  }

  return { memberCoverUploading, changeMemberCover }
}
