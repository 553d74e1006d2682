/*
 * Films from the camera into the given view, keeps the result as a file and plays it back in the
 * same video element. Commands come in through send, and states, errors and the saved film go out
 * through the reports. Pausing, resuming and finishing only ask the MediaRecorder; its events then
 * drive the stopwatch, the reported states and the saving. The closures share one take, stopwatch,
 * stream and recorder, and reset brings these back to the beginning before each new take.
 */
import type {
  Recorder,
  RecorderCommand,
  RecorderReports,
  RecorderStateUpdate,
} from '~/platform/media'
import { canFilm, createFilmRecorder, openCamera } from './camera'
import { saveFile } from './files'

/**
 * Milliseconds of filming, pauses left out. The check runs once per tick, so a film can get
 * slightly longer.
 */
const LONGEST = 30_000
/** Whatever is smaller holds no pictures. */
const SMALLEST = 16_384
const TICK = 250

function createScreen(view: HTMLElement): HTMLVideoElement {
  const screen = document.createElement('video')
  Object.assign(screen, { autoplay: true, muted: true, playsInline: true })
  Object.assign(screen.style, { width: '100%', height: '100%', objectFit: 'cover' })
  view.replaceChildren(screen)
  return screen
}

/** Counts while the camera runs, and stands still in between. */
function createStopwatch() {
  let before = 0
  // Zero means standing still, and read then gives the sum so far: 4 s filmed and 10 s paused read
  // 4000. A second stop adds nothing, which matters when a paused film is finished.
  let since = 0
  const read = () => before + (since && Date.now() - since)
  return {
    read,
    start: () => void (since = Date.now()),
    stop() {
      before = read()
      since = 0
    },
  }
}

export function createRecorder(view: HTMLElement, reports: RecorderReports): Recorder {
  const screen = createScreen(view)
  let stopwatch = createStopwatch()
  let stream: MediaStream | undefined
  let recorder: MediaRecorder | undefined
  let timer: ReturnType<typeof setInterval> | undefined
  /** Each start has its own, until its film is saved. What comes late for an older one is dropped. */
  let take: object | undefined

  const report = (status: string, detail: RecorderStateUpdate = {}) =>
    reports.state({ status, previewReady: true, durationMs: stopwatch.read(), ...detail })

  function closeCamera() {
    for (const track of stream?.getTracks() ?? []) track.stop()
    stream = undefined
    screen.srcObject = null
  }

  function reset() {
    // Must come before the recorder is stopped: its last events arrive later, find no current take
    // and are dropped instead of saved.
    take = undefined
    clearInterval(timer)
    if (recorder && recorder.state !== 'inactive') recorder.stop()
    recorder = undefined
    stopwatch = createStopwatch()
    closeCamera()
    if (screen.src) URL.revokeObjectURL(screen.src)
    screen.removeAttribute('src')
    Object.assign(screen, { controls: false, muted: true })
  }

  function retake() {
    reset()
    report('idle', { previewReady: false })
  }

  function fail(failure: unknown, text: string) {
    // The idle state goes out first, so that the error is the last thing reported.
    retake()
    reports.error({ message: (failure instanceof Error && failure.message) || text })
  }

  function finish() {
    // Ends a paused film too. The stop event, which comes later, does the saving.
    if (recorder && recorder.state !== 'inactive') recorder.stop()
  }

  function run() {
    stopwatch.start()
    report('recording')
    // After a resume at 4300 ms this is 4, so the next report from the timer comes at 5000.
    let told = Math.floor(stopwatch.read() / 1000)
    clearInterval(timer)
    timer = setInterval(() => {
      const second = Math.floor(stopwatch.read() / 1000)
      if (stopwatch.read() >= LONGEST) {
        clearInterval(timer)
        reports.limit()
        finish()
      } else if (second !== told) report('recording')
      told = second
    }, TICK)
  }

  function rest() {
    stopwatch.stop()
    clearInterval(timer)
  }

  async function save(film: Blob, isCurrent: () => boolean) {
    // An srcObject would win over the src set below, so it has to be gone by then.
    closeCamera()
    if (film.size < SMALLEST) throw new Error('empty recording')
    const name = `record_${Date.now()}.${film.type.includes('mp4') ? 'mp4' : 'webm'}`
    const path = await saveFile('publish-records', name, film)
    // A retake while the file was being written has already cleared the screen.
    if (!isCurrent()) return
    take = undefined
    const previewUrl = URL.createObjectURL(film)
    Object.assign(screen, { src: previewUrl, controls: true, muted: false })
    screen.play().catch(() => {})
    const { type: mimeType, size } = film
    reports.saved({ path, previewUrl, mimeType, size, durationMs: stopwatch.read() })
    report('recorded')
  }

  function record(source: MediaStream, isCurrent: () => boolean) {
    const pieces: Blob[] = []
    const film = createFilmRecorder(source)
    const on = (event: string, act: (event: Event) => void) =>
      film.addEventListener(event, (told) => isCurrent() && act(told))
    on('dataavailable', (event) => pieces.push((event as BlobEvent).data))
    on('start', run)
    on('resume', run)
    on('pause', () => {
      rest()
      report('paused')
    })
    on('error', (event) => fail((event as ErrorEvent).error, 'recorder error'))
    on('stop', () => {
      rest()
      save(new Blob(pieces, { type: film.mimeType || 'video/webm' }), isCurrent).catch(
        (failure: unknown) => isCurrent() && fail(failure, 'save failed'),
      )
    })
    // Hands over a piece each second. The last one comes before the stop event, so the film put
    // together there is complete.
    film.start(1000)
    recorder = film
  }

  async function start() {
    if (!canFilm()) return fail(undefined, 'unsupported')
    // A paused take goes on. One that is still opening, filming or saving ignores another start.
    if (recorder?.state === 'paused') return recorder.resume()
    if (take) return
    reset()
    const own = (take = {})
    const isCurrent = () => take === own
    try {
      const opened = await openCamera(
        () => isCurrent() && reports.fallback({ audioDisabled: true }),
      )
      // The take can end while the camera is still opening. Reset had no stream to stop then, so
      // its tracks are stopped here.
      if (!isCurrent()) return opened.getTracks().forEach((track) => track.stop())
      stream = opened
      screen.srcObject = opened
      report('ready')
      record(opened, isCurrent)
    } catch (failure) {
      if (isCurrent()) fail(failure, 'start failed')
    }
  }

  const commands: Readonly<Record<RecorderCommand, () => void>> = {
    start: () => void start(),
    // The browser throws when an inactive recorder is told to pause or resume, hence the look at
    // its state.
    pause: () => recorder?.state === 'recording' && recorder.pause(),
    resume: () => recorder?.state === 'paused' && recorder.resume(),
    finish,
    retake,
    dispose: reset,
  }
  reports.support({ supported: canFilm() })
  return { send: (command) => commands[command]() }
}
