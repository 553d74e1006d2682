/*
 * Checks that withoutPlace removes a position from photos and films without harming the rest.
 * Photos are made with sharp and films are put together by hand from small boxes, with the same
 * place written in several notations. Each file is searched for known traces before and after, so
 * a file that never held the position can't pass.
 */
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { withoutPlace } from './withoutPlace'

const exif = {
  IFD0: { Make: 'Kelmo' },
  IFD3: {
    GPSLatitudeRef: 'N',
    GPSLatitude: '42/1 54/1 321/100',
    GPSLongitudeRef: 'E',
    GPSLongitude: '129/1 30/1 123/100',
  },
}
const xmp = `<x:xmpmeta xmlns:x="adobe:ns:meta/"><rdf:RDF
  xmlns:rdf="http://www.w3.org/1999/02/22-rdf-syntax-ns#"><rdf:Description
  xmlns:exif="http://ns.adobe.com/exif/1.0/" exif:GPSLatitude="42,54.05N"><exif:GPSLongitude
  >129,30.02E</exif:GPSLongitude></rdf:Description><rdf:Description
  xmlns:drone-dji="http://www.dji.com/drone-dji/1.0/" drone-dji:GpsLatitude="+42.90091"
  ><drone-dji:GpsLongitude>+129.50031</drone-dji:GpsLongitude></rdf:Description></rdf:RDF></x:xmpmeta>`

/**
 * The orientation is stored among the same camera notes as the position, so it shows whether its
 * neighbours survive the removal.
 */
const photo = () =>
  sharp({ create: { width: 16, height: 8, channels: 3, background: '#2f7d6d' } })
    .withExif(exif)
    .withXmp(xmp)
    .withMetadata({ orientation: 6 })

/** The numbers of the position as the file stores them, and its written form. */
const traces = [
  '\x2a\0\0\0\x01\0\0\0',
  '\x81\0\0\0\x01\0\0\0',
  '42,54.05N',
  '129,30.02E',
  '+42.9009',
  '+129.50031',
  '\x2a\xe6\xa1',
]
/**
 * Latin-1 turns each byte into one character, so binary numbers and written text can be searched
 * alike.
 */
const tracesIn = (bytes: Uint8Array) => {
  const text = Buffer.from(bytes).toString('latin1')
  return traces.filter((trace) => text.includes(trace))
}
const clean = async (content: Uint8Array<ArrayBuffer>, type: string) =>
  new Uint8Array(await (await withoutPlace(new Blob([content], { type }))).arrayBuffer())

test.each([
  ['jpeg', 6],
  ['webp', 6],
  ['heif', undefined],
  ['png', undefined],
] as const)(
  'a %s forgets where it was taken, and stays the same picture',
  async (format, turned) => {
    const options = format === 'heif' ? { compression: 'av1' as const } : undefined
    const before = new Uint8Array(await photo().toFormat(format, options).toBuffer())
    expect(tracesIn(before).length).toBeGreaterThanOrEqual(2)

    const after = await clean(before, `image/${format}`)
    expect(tracesIn(after)).toEqual([])
    // Compares decoded pixels, since the files differ in their notes. Sharp doesn't turn them
    // here, so a lost orientation changes nothing.
    const pixels = (bytes: Uint8Array) => sharp(bytes).raw().toBuffer()
    expect(await pixels(after)).toEqual(await pixels(before))
    expect((await sharp(after).metadata()).orientation).toBe(turned)
  },
)

test('a photo that only speaks of places stays as it is', async () => {
  // The word and the four zeros fit a place box, but no zeros stand where its length would begin.
  const before = new Uint8Array(Buffer.from('\0\0\0\x10Genius loci\0\0\0\0', 'latin1'))
  expect(await clean(before, 'image/jpeg')).toEqual(before)
})

/**
 * Only the last byte of the length is filled, so the content may have 247 characters at most:
 * "frames" gives 6 + 8 = 14.
 */
const box = (name: string, content: string) =>
  `\0\0\0${String.fromCharCode(content.length + 8)}${name}${content}`

// The second film holds the latitude as a fixed-point number: 0x2a is 42, and 0xe6a1 / 65536 is
// about 0.9009.
test.each([
  ['as it was shot', 'moov', box('\xa9xyz', '\0\x12\x15\xc7+42.9009+129.5003/')],
  ['as an app has cut it', 'moov', box('loci', '\0\0\0\0\x15\xc7\0\0\0\x81\x80\x14\0\x2a\xe6\xa1')],
  ["with an editor's notes", 'uuid', '<x exif:GPSLatitude="42,54.05N"/>'],
])('a film forgets it too, %s, and keeps its length', async (_which, name, notes) => {
  // The last box has 14 bytes, fewer than the 16 read as a head, so it passes through as the
  // remainder.
  const film = box('ftyp', 'isom\0\0\0\0') + box(name, notes) + box('mdat', 'frames')
  const before = new Uint8Array(Buffer.from(film, 'latin1'))
  expect(tracesIn(before)).toHaveLength(1)

  const after = await clean(before, 'video/mp4')
  expect([tracesIn(after), after.length]).toEqual([[], before.length])
  expect(Buffer.from(after).toString('latin1')).toContain('frames')
})
