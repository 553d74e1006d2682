import { computed, ref, shallowRef } from 'vue'
import { createBusyGuard } from '~/common/loader'
import { isCancelError } from '~/common/publish'
import { failureText } from '~/common/records'
import { uploadPickupMedia, type PickupReturnMedia } from '~/data/pickup'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'

const MAX = 9

/** Photos and films that show how a thing went back. They go up one after another. */
export function useReturnMedia() {
  const media = shallowRef<readonly PickupReturnMedia[]>([])
  const guard = createBusyGuard()
  const isUploading = ref(false)

  const add = (type: PickupReturnMedia['type'], pick: () => Promise<readonly string[]>) =>
    guard.run('add', async () => {
      try {
        const paths = await pick()
        isUploading.value = true
        for (const path of paths.slice(0, MAX - media.value.length)) {
          media.value = [...media.value, await uploadPickupMedia(type, path)]
        }
      } catch (failure) {
        if (!isCancelError(failure)) toast(failureText(failure, 'message') || t('common.failed'))
      } finally {
        isUploading.value = false
      }
    })

  return {
    media,
    isUploading,
    isFull: computed(() => media.value.length >= MAX),
    addPhotos: () =>
      add('image', () =>
        platform().media.pickImages({ count: MAX - media.value.length, compressed: true }),
      ),
    addFilm: () =>
      add('video', async () => {
        const film = await platform().media.pickVideo({ maxSeconds: 60, compressed: true })
        return [film.tempFilePath]
      }),
    remove(removed: PickupReturnMedia) {
      media.value = media.value.filter((each) => each !== removed)
    },
  }
}
