/*
 * Lets the member pick photos or record a film for a review line, and uploads them through one
 * queue shared by the lines of the form. Picking reserves room on the line at once, and each
 * finished upload turns a reserved place into an entry of `media`. `settled` lets a caller wait
 * for that queue before it sends the review.
 */
import { failureText } from '~/common/records'
import { isCancelError } from '~/common/publish'
import { uploadReviewMedia, type ReviewMedia } from '~/data/shop/orders/review'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { usePage } from '~/platform/page'
import { t } from '~/texts/translate'

const MOST_MEDIA = 5

interface MediaHolder {
  recId: number
  media: ReviewMedia[]
  /** How many are on their way. */
  uploading: number
}

const text = (name: string) => t(`mall.reviews.${name}`)

/** The photos and films of a review. They go up one after the other, as they were picked. */
export function useReviewMedia() {
  const page = usePage()
  const { feedback, media } = platform()
  // The end of the queue. Each `add` replaces it with a longer promise, and `settled` relies on
  // that change of identity to notice new work.
  let uploads: Promise<unknown> = Promise.resolve()
  let failures = 0

  const room = (line: MediaHolder) => MOST_MEDIA - line.media.length - line.uploading

  async function upload(line: MediaHolder, paths: readonly string[], kind: 'image' | 'video') {
    // Counts the paths not yet stored, the failing one included. If the second of three fails,
    // `left` is 2 and `uploading` is 2, so giving back `left` brings it to 0.
    let left = paths.length
    try {
      for (const path of paths) {
        if (page.closed) return
        const place = { recId: line.recId, index: line.media.length }
        line.media.push(await uploadReviewMedia(path, kind, place))
        line.uploading -= 1
        left -= 1
      }
    } catch (failure) {
      // Those that would have come after it are left out too.
      line.uploading -= left
      failures += 1
      if (!page.closed) toast(failureText(failure, 'message') || text('uploadFailed'))
    }
  }

  function add(line: MediaHolder, paths: readonly string[], kind: 'image' | 'video') {
    // Cut again here, because a picker may return more than was asked for.
    const taken = paths.slice(0, room(line))
    // Reserved before the upload starts: with two stored and two waiting, `room` leaves one.
    line.uploading += taken.length
    uploads = uploads.then(() => upload(line, taken, kind))
  }

  const pickPhotos = (source: 'album' | 'camera') => async (line: MediaHolder) =>
    add(
      line,
      await media.pickImages({ count: room(line), sources: [source], compressed: false }),
      'image',
    )

  async function recordVideo(line: MediaHolder) {
    const options = { sources: ['camera'], maxSeconds: 60, compressed: false } as const
    add(line, [(await media.pickVideo(options)).tempFilePath], 'video')
  }

  // The order matters: the index from the action sheet picks the entry here.
  const ways = [
    { name: 'selectPhoto', pick: pickPhotos('album') },
    { name: 'takePhoto', pick: pickPhotos('camera') },
    { name: 'recordVideo', pick: recordVideo },
  ]

  return {
    async choose(line: MediaHolder) {
      if (room(line) <= 0) return toast(text('maxImages'))
      const index = await feedback.actionSheet(ways.map(({ name }) => text(name)))
      try {
        await ways[index]?.pick(line)
      } catch (failure) {
        if (!isCancelError(failure)) toast(failureText(failure, 'errMsg') || text('uploadFailed'))
      }
    },

    /** Waits until everything is up. False when something has failed in the meantime. */
    async settled(): Promise<boolean> {
      // Failures from before this call don't count, as they had their own toast.
      const before = failures
      let seen
      do {
        seen = uploads
        await seen
      } while (seen !== uploads)
      return failures === before
    },
  }
}
