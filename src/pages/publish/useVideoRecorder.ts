/*
 * Brings one film to the form that opened the page. Shortly after loading it tries the album, and
 * a film picked there is handed over at once; otherwise the mounted camera reports its state and
 * its film through callbacks, and the member confirms that film. Both ways run under one guard key
 * and end in the same handover, which leaves the page. Errors of either way pass through one
 * translation into texts.
 */
import { reactive, ref, shallowRef } from 'vue'
import { createBusyGuard } from '~/common/loader'
import { clearRecordedVideoPayload, isCancelError } from '~/common/publish'
import { asRecord } from '~/common/records'
import { events, notes, type RecordedVideo } from '~/config/signals'
import { emitEvent } from '~/platform/bus'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import type { PickedFile, Recorder, RecorderCommand, RecorderSavedVideo } from '~/platform/media'
import { onPageLoad, onPageUnload, usePage } from '~/platform/page'
import { leaveNote } from '~/platform/store'
import { t } from '~/texts/translate'

export type RecorderStatus = 'idle' | 'ready' | 'recording' | 'paused' | 'recorded'

const text = (name: string) => t(`publish.recorder.${name}`)

/**
 * Idle is left out and gets the fallback below, as does a status outside the type, which a
 * recorder could report at run time.
 */
const statusTexts: Readonly<Partial<Record<RecorderStatus, string>>> = {
  ready: 'statusReady',
  recording: 'statusRecording',
  paused: 'statusPaused',
  recorded: 'statusRecorded',
}
export const statusText = (status: RecorderStatus): string =>
  text(statusTexts[status] ?? 'statusIdle')

/**
 * Searched for in a message in lower case, so each entry has to be in lower case too.
 */
const notSaved = [
  ...['empty recording', 'base64', 'write failed', 'writeasbinary', 'filesystem unavailable'],
  ...['file create failed', 'writer unavailable'],
]
const notAllowed = ['permission', 'denied', 'allowed']

/** What a recorder's own message means to a person; what is none of these speaks for itself. */
export function recorderErrorText(message: string): string {
  const told = message.trim()
  const lower = told.toLowerCase()
  const holds = (part: string) => lower.includes(part)
  // Comes before the permission words: "write failed: permission" holds both and tells of a film
  // that wasn't saved. An empty message ends here as well, which is why fail('') shows this text.
  if (!told || ['false', 'save false'].includes(lower) || notSaved.some(holds)) {
    return text('saveFailed')
  }
  if (lower === 'unsupported') return text('unsupported')
  return notAllowed.some(holds) ? text('permissionDenied') : told
}

/**
 * Rounds down, and takes less than zero as zero: 65,900 ms is 65 seconds, shown as 01:05. Minutes
 * don't turn into hours, so a full hour is 60:00.
 */
export function formatDuration(ms: number): string {
  const seconds = Math.max(0, Math.floor(ms / 1000))
  const twoDigits = (part: number) => String(part).padStart(2, '0')
  return `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`
}

/** Whatever is smaller holds no pictures. */
const SMALLEST = 16_384
const LONGEST_SECONDS = 30

/** Gets one film for the form below, out of the album or from the camera, and hands it over. */
export function useVideoRecorder() {
  const page = usePage()
  const { device, media, router } = platform()
  const status = ref<RecorderStatus>('idle')
  const durationMs = ref(0)
  const isSupported = ref(false)
  const hasPicture = ref(false)
  const errorText = ref('')
  // Shallow, since a film is replaced as a whole and not changed inside.
  const film = shallowRef<RecorderSavedVideo>()
  const handingOver = createBusyGuard()
  let recorder: Recorder | undefined

  function fail(message: string) {
    errorText.value = recorderErrorText(message)
    toast(errorText.value)
  }

  async function handOver(
    video: Pick<RecordedVideo, 'path' | 'size' | 'durationMs' | 'mimeType'>,
    poster = '',
  ) {
    const payload: RecordedVideo = {
      ...video,
      thumbTempFilePath: poster,
      confirmedForUpload: true,
      confirmedAt: Date.now(),
    }
    // The same payload goes out as a note, through the opener's channel if there is one, and as an
    // event. The page is left only after all three.
    leaveNote(notes.videoRecorded, payload)
    router.openerChannel?.().emit('video-recorded', payload)
    emitEvent(events.videoRecorded, payload)
    await page.leave()
  }

  /** A phone shows its album at once; where that takes a tap, the camera waits for one. */
  async function pickFromAlbum() {
    let picked: PickedFile
    try {
      picked = await media.pickVideo({
        sources: ['album'],
        compressed: false,
        maxSeconds: LONGEST_SECONDS,
      })
    } catch (failure) {
      // Whoever cancels the album goes back. An album that needs a tap leaves the member with the
      // camera and no message; other failures show the text for a film not saved.
      if (isCancelError(failure)) return page.leave()
      if (!String(asRecord(failure).errMsg).includes('needs a tap')) fail('')
      return
    }
    // The page may have been closed while the album was open; the film is then dropped.
    if (page.closed) return
    const { tempFilePath: path, size = 0, durationMs: length = 0, mimeType = '' } = picked
    if (!path) return fail('')
    await handOver({ path, size, durationMs: length, mimeType }, picked.thumbTempFilePath)
  }

  onPageLoad(() => {
    // A film left by an earlier visit must not pass for one of this visit.
    clearRecordedVideoPayload()
    setTimeout(() => {
      // The timeout isn't cleared at unload, so it checks for itself that the page is still open.
      if (!page.closed) void handingOver.run('film', pickFromAlbum)
    }, 120)
  })
  onPageUnload(() => recorder?.send('dispose'))

  /** Films of an earlier try are gone. */
  function forget() {
    errorText.value = ''
    film.value = undefined
    clearRecordedVideoPayload()
  }

  // Unwraps the refs, so that users of the recorder read and compare errorText or status without
  // .value.
  return reactive({
    status,
    durationMs,
    isSupported,
    hasPicture,
    errorText,
    film,

    /** The camera, and later what it has recorded, shows inside this element. */
    mount(view: HTMLElement) {
      recorder = media.recorder(view, {
        support({ supported }) {
          isSupported.value = supported
          if (!supported) errorText.value = text('unsupported')
        },
        state(update) {
          // The cast checks nothing; trimming and lower case only even out the spelling. Fields
          // missing from an update keep their last value, while a 0 or false that is sent counts.
          if (update.status) status.value = update.status.trim().toLowerCase() as RecorderStatus
          durationMs.value = update.durationMs ?? durationMs.value
          hasPicture.value = update.previewReady ?? hasPicture.value
        },
        saved(video) {
          // Clears the payload of an earlier film; the new one goes to the form only through use.
          clearRecordedVideoPayload()
          film.value = video
          status.value = 'recorded'
          hasPicture.value = true
          durationMs.value = video.durationMs
        },
        error: ({ message }) => fail(message),
        fallback() {
          errorText.value = text('audioFallback')
          toast(errorText.value)
        },
        limit() {
          errorText.value = text('limitReached')
          toast(errorText.value)
        },
      })
    },

    start() {
      // These words aren't shown as they are: fail turns them into the texts for no support and
      // for no permission. Both checks come before forget, so a refused start keeps the film there
      // is.
      if (!isSupported.value) return fail('unsupported')
      // The system's own view on these phones gives pages no camera.
      if (device.deviceInfo().platform?.toLowerCase() === 'android') return fail('permission')
      forget()
      recorder?.send('start')
    },
    send: (command: RecorderCommand) => recorder?.send(command),
    retake() {
      // Forgets the film here before the recorder is told, so the page doesn't wait for a report
      // to show itself empty.
      forget()
      status.value = 'idle'
      durationMs.value = 0
      hasPicture.value = false
      recorder?.send('retake')
    },

    /** Gives the film to the form and goes back to it. */
    use: () =>
      handingOver.run('film', async () => {
        const video = film.value
        // Sizes from 1 to 16,383 are refused and the member stays on the page; a size of 0 passes,
        // as does 16,384.
        if (!video?.path || (video.size > 0 && video.size < SMALLEST)) return fail('')
        errorText.value = ''
        const { path, size, durationMs: length, mimeType } = video
        await handOver({ path, size, durationMs: length, mimeType })
      }),
  })
}
