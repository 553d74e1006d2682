import { computed, ref, watch, type Ref } from 'vue'
import { useTurns } from '~/common/loader'
import { isCancelError } from '~/common/publish'
import type { KindName } from '~/config/kinds'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import type { SinglePicture } from '~/data/publishMedia'
import { normalizeUploadErrorMessage, uploadPhoto } from './uploadMedia'

/** Chooses the picture of a dish or a product. One that fails leaves the stored one in its place. */
export function useSinglePicture(
  model: Ref<SinglePicture>,
  kind: KindName,
  failed?: () => string | undefined,
) {
  const turns = useTurns()
  /** The file of this phone that is shown in place of the stored one. */
  const picked = ref('')
  /** The browser can't draw it: once it is up, the server's stands in its place. */
  const isUndrawn = ref(false)
  let own = model.value

  function change(next: SinglePicture) {
    own = next
    model.value = next
  }

  // An upload belongs to its draft: the next one is none of its business.
  watch(
    model,
    ({ fileId, isUploading }) => {
      if (fileId === own.fileId && isUploading === own.isUploading) return
      turns.cancel()
      picked.value = ''
    },
    { flush: 'sync' },
  )

  async function choose() {
    const options = { count: 1, sources: ['album'], compressed: false } as const
    const [path] = await platform()
      .media.pickImages(options)
      .catch((failure: unknown) => {
        if (!isCancelError(failure)) toast(t('publish.form.upload.selectPhotoFailed'))
        return []
      })
    if (!path) return
    const isNewest = turns.next()
    const before = model.value
    picked.value = path
    isUndrawn.value = false
    change({ ...before, isUploading: true })
    try {
      const { fileId, url } = await uploadPhoto(kind, path)
      if (isNewest()) change({ fileId, url, isUploading: false })
    } catch (failure) {
      if (!isNewest()) return
      picked.value = ''
      change({ ...before, isUploading: false })
      toast(normalizeUploadErrorMessage(failure, failed?.()))
    }
  }

  return {
    choose,
    shown: computed(() => {
      const { isUploading, url } = model.value
      const isStored = !picked.value || (isUndrawn.value && !isUploading && url)
      return isStored ? url : platform().media.fileUrl(picked.value)
    }),
    onBroken: () => (isUndrawn.value = true),
  }
}
