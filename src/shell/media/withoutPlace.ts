const GPS_TAG = 0x8825
const ENTRY = 12
/** Bytes of one value, by the number of its type. */
const valueSizes = [0, 1, 1, 2, 4, 8, 1, 1, 2, 4, 8, 4, 8]

/** Takes the position out of the camera's notes, which have the form of a TIFF file in all formats. */
function clearPosition(file: Uint8Array, start: number) {
  const notes = file.subarray(start)
  const view = new DataView(notes.buffer, notes.byteOffset, notes.length)
  const isLittle = notes[0] === 0x49
  const short = (at: number) => view.getUint16(at, isLittle)
  const long = (at: number) => view.getUint32(at, isLittle)
  const entriesOf = (list: number) =>
    Array.from({ length: short(list) }, (_none, index) => list + 2 + index * ENTRY)

  const list = long(4)
  const entries = entriesOf(list)
  const position = entries.find((entry) => short(entry) === GPS_TAG)
  if (!position) return

  const details = long(position + 8)
  const rows = entriesOf(details)
  for (const row of rows) {
    const length = (valueSizes[short(row + 2)] ?? 0) * long(row + 4)
    if (length > 4) notes.fill(0, long(row + 8), long(row + 8) + length)
  }
  notes.fill(0, details, details + 2 + rows.length * ENTRY)

  // The rows behind it move up, with the address that ends the list.
  const end = list + 2 + entries.length * ENTRY + 4
  notes.copyWithin(position, position + ENTRY, end)
  notes.fill(0, end - ENTRY, end)
  view.setUint16(list, entries.length - 1, isLittle)
}

const cameraNotes = /II\*\0|MM\0\*/g
/** The place itself is what ends the match. */
const writtenPlaces = [
  // Drones have names of their own for it: drone-dji:GpsLatitude
  /:gps\w+\s*=\s*["']([^"']+)/gi,
  /<[\w-]+:gps\w+\s*>([^<]+)/gi,
  // Films write it as +42.9000+129.5000/
  /([+-]\d{2,6}(?:\.\d+)?[+-]\d{3,7}(?:\.\d+)?(?:[+-]\d+(?:\.\d+)?)?(?:CRS\w+)?\/)/g,
]

/** Films that an app has cut hold it in numbers, in a box of this name. Its length stands before it. */
const placeBoxes = /\0\0[^]{2}loci\0{4}/g
const emptyBox = new TextEncoder().encode('free')

/** Nothing changes its length: files are full of distances from their start. */
function clearPlaces(bytes: Uint8Array<ArrayBuffer>): Uint8Array<ArrayBuffer> {
  const text = new TextDecoder('latin1').decode(bytes)
  for (const { index } of text.matchAll(cameraNotes)) {
    try {
      clearPosition(bytes, index)
    } catch {
      // It only looked like them.
    }
  }
  for (const match of writtenPlaces.flatMap((each) => [...text.matchAll(each)])) {
    const [{ length }, place = ''] = match
    const end = match.index + length
    bytes.fill(0x20, end - place.length, end)
  }
  for (const { index } of text.matchAll(placeBoxes)) {
    const length = new DataView(bytes.buffer, bytes.byteOffset + index).getUint32(0)
    bytes.set(emptyBox, index + 4)
    bytes.fill(0, index + 8, index + length)
  }
  return bytes
}

const PNG = '\x89PNG'

/** PNG guards each part with a checksum, so that the parts that tell of the picture go as a whole. */
function pngParts(bytes: Uint8Array<ArrayBuffer>): Uint8Array<ArrayBuffer>[] {
  const parts = [bytes.subarray(0, 8)]
  const view = new DataView(bytes.buffer)
  for (let at = 8; at + 12 <= bytes.length;) {
    const end = at + 12 + view.getUint32(at)
    const name = String.fromCharCode(...bytes.subarray(at + 4, at + 8))
    if (!/^(eXIf|iTXt|tEXt|zTXt)$/.test(name)) parts.push(bytes.subarray(at, end))
    at = end
  }
  return parts
}

const bytesOf = async (blob: Blob) => new Uint8Array(await blob.arrayBuffer())

/** The boxes that tell of a film. Its pictures themselves are too large to read through. */
const tellingBoxes = /^(moov|meta|udta|uuid)$/

async function filmBoxes(film: Blob): Promise<BlobPart[]> {
  const boxes: BlobPart[] = []
  let at = 0
  while (at + 16 <= film.size) {
    const head = await bytesOf(film.slice(at, at + 16))
    const view = new DataView(head.buffer)
    const size = view.getUint32(0)
    const length = size === 1 ? Number(view.getBigUint64(8)) : size || film.size - at
    if (length < 8) break
    const box = film.slice(at, at + length)
    const tells = tellingBoxes.test(String.fromCharCode(...head.subarray(4, 8)))
    boxes.push(tells ? clearPlaces(await bytesOf(box)) : box)
    at += length
  }
  return [...boxes, film.slice(at)]
}

/** The same photo or film, but nobody can read from it where it was taken. */
export async function withoutPlace(file: Blob): Promise<Blob> {
  const { type } = file
  if (type.startsWith('video/')) return new Blob(await filmBoxes(file), { type })
  const bytes = await bytesOf(file)
  const isPng = String.fromCharCode(...bytes.subarray(0, 4)) === PNG
  return new Blob(isPng ? pngParts(bytes) : [clearPlaces(bytes)], { type })
}
