import { computed, onScopeDispose, shallowRef } from 'vue'
import { followLastMember } from '~/common/lastMember'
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
  /** Nine photos on a line that doesn't answer take nine minutes: whoever closes the sheet ends that. */
  let isClosed = false
  onScopeDispose(() => (isClosed = true))

  function tell(failure: unknown) {
    if (isClosed || isCancelError(failure)) return
    toast(failureText(failure, 'message') || t('common.failed'))
  }

  const add = (type: PickupReturnMedia['type'], pick: () => Promise<readonly string[]>) =>
    guard.run('add', async () => {
      const isStillHere = followLastMember()
      const paths = (await pick().catch(tell)) ?? []
      for (const path of paths.slice(0, MAX - media.value.length)) {
        if (isClosed || !isStillHere()) return
        const stored = await uploadPickupMedia(type, path).catch(tell)
        if (stored) media.value = [...media.value, stored]
      }
    })

  return {
    media,
    /** From the tap on: the phone makes photos smaller before they go up. */
    isAdding: computed(() => guard.isBusy('add')),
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
