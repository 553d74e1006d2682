/*
 * Answers requests for pictures and videos, looking first among the files sent to this world and
 * then among the samples on disk. `readAddress()` takes name, width and kind from the address;
 * pictures are then scaled and sent as JPEG, videos are cut to the range asked for. Whatever can't
 * be found or drawn ends as a 404.
 */
import { readFile } from 'node:fs/promises'
import { sentFile } from './files'
import type { World } from './world'

/**
 * The slash at the end matters: without it, names would resolve beside the folder instead of
 * inside it.
 */
const samples = new URL('./files/', import.meta.url)

const missing = () => new Response('', { status: 404 })

/** Only the last segment counts, and only plain names: no address leads out of the sample files. */
function readAddress(address: string) {
  // Only the listed widths are split off: a_360.jpg is "a" at 360, but a_500.jpg is a picture
  // named "a_500" at 1280.
  const found = /\/([\w-]+?)(?:_(60|240|360|720|1024|1280))?\.(jpg|png|webp|mp4)$/.exec(
    new URL(address).pathname,
  )
  return (
    found && { name: found[1] ?? '', width: Number(found[2] ?? 1280), video: found[3] === 'mp4' }
  )
}

/** The package is loaded with the first picture: most tests never ask for one. */
async function resized(content: Uint8Array, width: number): Promise<Buffer | null> {
  const { default: sharp } = await import('sharp')
  // `rotate()` without an angle turns the picture as its metadata says, and the width has to apply
  // to the turned picture. Smaller pictures keep their size.
  const picture = sharp(content).rotate().resize({ width, withoutEnlargement: true })
  return picture
    .flatten({ background: 'white' })
    .jpeg({ quality: 82 })
    .toBuffer()
    .catch(() => null)
}

const resizedSamples = new Map<string, Promise<Buffer | null>>()

/** A picture that is there from the start; null when none has this name. */
function sample(name: string, width: number): Promise<Buffer | null> {
  const key = `${name} ${width}`
  const known =
    resizedSamples.get(key) ??
    readFile(new URL(`pictures/${name}.webp`, samples)).then(
      (content) => resized(content, width),
      () => null,
    )
  // The promise is kept, not its result, so requests arriving together share one conversion. A
  // null stays as well.
  resizedSamples.set(key, known)
  return known
}

async function picture(world: World, name: string, width: number): Promise<Response> {
  const sent = sentFile(world, name)
  const content = await (sent ? resized(sent.content, width) : sample(name, width))
  if (!content) return missing()
  return new Response(new Uint8Array(content), {
    headers: { 'content-type': 'image/jpeg', 'cache-control': 'max-age=3600' },
  })
}

/** Players ask for a video piece by piece. */
function piece(content: Uint8Array<ArrayBuffer>, type: string, range: string | null): Response {
  const headers = {
    'content-type': type,
    'accept-ranges': 'bytes',
    'cache-control': 'max-age=3600',
  }
  const size = content.length
  const asked = /^bytes=(\d*)-(\d*)$/.exec(range ?? '')
  // Anything but a single range, such as a list of several, gets the whole file.
  if (!asked || asked[0] === 'bytes=-') return new Response(content, { headers })
  const [, from, to] = asked
  // Without a start, the second number is a length from the end: of ten bytes, "bytes=-3" gives 7
  // to 9.
  const start = from ? Number(from) : Math.max(0, size - Number(to))
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1
  if (start > end) {
    return new Response('', { status: 416, headers: { 'content-range': `bytes */${size}` } })
  }
  // `subarray()` leaves out its end, hence the 1.
  return new Response(content.subarray(start, end + 1), {
    status: 206,
    headers: { ...headers, 'content-range': `bytes ${start}-${end}/${size}` },
  })
}

export async function serveFile(world: World, request: Request): Promise<Response> {
  const asked = readAddress(request.url)
  if (!asked) return missing()
  if (!asked.video) return picture(world, asked.name, asked.width)
  const sent = sentFile(world, asked.name)
  const content =
    sent?.content ?? (await readFile(new URL(`${asked.name}.mp4`, samples)).catch(() => null))
  if (!content) return missing()
  return piece(
    new Uint8Array(content),
    sent?.type.includes('webm') ? 'video/webm' : 'video/mp4',
    request.headers.get('range'),
  )
}
