/**
 * Opens the camera for filming and makes a recorder for its stream. A caller asks canFilm first,
 * since openCamera uses mediaDevices without a check, and then hands the stream to
 * createFilmRecorder. Both steps have a fallback: a stream without sound, and a recorder without
 * set bit rates.
 */
export const canFilm = (): boolean =>
  Boolean(navigator.mediaDevices?.getUserMedia) && typeof MediaRecorder !== 'undefined'

/**
 * The ideal values are wishes that a device may miss; the max values are limits it has to keep.
 */
const picture: MediaTrackConstraints = {
  facingMode: { ideal: 'environment' },
  width: { ideal: 1280, max: 1920 },
  height: { ideal: 720, max: 1080 },
  frameRate: { ideal: 30, max: 30 },
}

/** Another app may hold the microphone, and some devices have none. */
const isSoundMissing = (failure: unknown): boolean =>
  /audio source|start(ing)? audio|notreadable|notfound/i.test(String(failure))

/** The back camera with sound; `onSilent` hears of it when there can be none. */
export async function openCamera(onSilent: () => void): Promise<MediaStream> {
  const { mediaDevices } = navigator
  try {
    return await mediaDevices.getUserMedia({ video: picture, audio: true })
  } catch (failure) {
    // A refused permission, such as NotAllowedError, is passed on instead of asking a second time.
    if (!isSoundMissing(failure)) throw failure
  }
  // "NotFound" can also mean the camera. Then this call rejects too, and onSilent isn't called.
  const stream = await mediaDevices.getUserMedia({ video: picture })
  onSilent()
  return stream
}

const types = [
  'video/mp4;codecs=h264,aac',
  'video/mp4;codecs=avc1.42E01E,mp4a.40.2',
  'video/mp4',
  'video/webm;codecs=vp9,opus',
  'video/webm;codecs=vp8,opus',
  'video/webm',
]

export function createFilmRecorder(stream: MediaStream): MediaRecorder {
  // The first supported type wins, so MP4 goes before WebM. With none, mimeType is undefined and
  // the browser chooses.
  const mimeType = types.find((type) => MediaRecorder.isTypeSupported(type))
  try {
    return new MediaRecorder(stream, {
      mimeType,
      videoBitsPerSecond: 4_194_304,
      ...(stream.getAudioTracks().length && { audioBitsPerSecond: 131_072 }),
    })
  } catch {
    return new MediaRecorder(stream, { mimeType })
  }
}
