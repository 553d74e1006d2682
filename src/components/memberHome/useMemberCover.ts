/*
 * Replaces the picture over a home: the owner picks one image, it is uploaded, and the result goes
 * into the loaded home, so the page shows it without a reload. `changeCover` hands these steps to
 * `run`, with `failedText` to word a failure; a closed picker gives an empty text.
 */
import { ref } from 'vue'
import type { useMemberAction } from '~/common/memberAction'
import { failureText } from '~/common/records'
import { uploadMemberCover } from '~/data/memberHome'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import type { LoadedHome } from './useMemberHome'

const text = (name: string) => t(`usedDetail.member.${name}`)

/** Not every phone writes it in small letters when a picker is closed. */
const failedText = (failure: unknown): string =>
  /cancel/i.test(failureText(failure, 'errMsg', 'message')) ? '' : text('coverFailed')

/** The picture over a member's home, which its owner can change. */
export function useMemberCover(
  { profile, createUpdate }: LoadedHome,
  { run }: ReturnType<typeof useMemberAction>,
) {
  const isCoverUploading = ref(false)

  async function pickAndUpload() {
    // Taken before the picker opens, so that the picture goes to the home that showed then and not
    // to one opened during the wait.
    const update = createUpdate()
    const { media, feedback } = platform()
    const [path] = await media.pickImages({ count: 1, sources: ['album', 'camera'] })
    // An empty pick leaves before the flag and the loading sign are set, so there is nothing to
    // undo.
    if (!path) return
    isCoverUploading.value = true
    feedback.showLoading(text('coverUploading'), { blocking: true })
    try {
      const coverImage = await uploadMemberCover(path)
      // An empty answer keeps the old cover.
      if (coverImage) update((home) => ({ ...home, profile: { ...home.profile, coverImage } }))
      toast(text(coverImage ? 'coverUpdated' : 'coverFailed'))
    } finally {
      isCoverUploading.value = false
      feedback.hideLoading()
    }
  }

  return {
    isCoverUploading,
    async changeCover() {
      if (!profile.value.isOwner) return
      await run('cover', pickAndUpload, { failed: failedText })
    },
  }
}
