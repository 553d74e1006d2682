/*
 * Checks how pictures and videos are delivered, and which uploads are accepted as photos. Content
 * is put straight into the world with `keepFile()` or `keepUpload()`; delivery is then asked for
 * by address, as a client would do it.
 */
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { createService } from '.'
import { keepFile } from './files'
import { keepUpload } from './uploads'
import type { Call } from './wire'

const folder = 'http://kelmo.test/data/upload/common'

test('a picture comes in the width that its name asks for', async () => {
  const service = createService()
  const picture = sharp({
    create: { width: 2000, height: 1000, channels: 3, background: '#2f7d6d' },
  })
  const content = new Uint8Array(await picture.png().toBuffer())
  const name = keepFile(service.world, { name: 'a.png', type: 'image/png', content })

  // The upload is twice as wide as high, so 360 gives 180. Without a width in the name it comes at
  // 1280, and although it was sent as PNG, the reply is JPEG.
  for (const [file, width, height] of [
    [`${name}_360.jpg`, 360, 180],
    [`${name}.jpg`, 1280, 640],
    ['bicycle-1_360.jpg', 360, 270],
  ] as const) {
    const reply = await service.fetch(new Request(`${folder}/${file}`))
    const shown = await sharp(await reply.arrayBuffer()).metadata()
    expect([shown.format, shown.width, shown.height]).toEqual(['jpeg', width, height])
  }
})

test('only photos that browsers draw are taken, whatever their name says', async () => {
  const { world } = createService()
  const send = (content: Uint8Array) => {
    // Name and type claim JPEG each time, so that only the content can decide.
    const file = { name: 'photo.jpg', type: 'image/jpeg', content }
    return keepUpload({ world, file, fields: {}, origin: 'http://kelmo.test' } as unknown as Call)
  }
  const picture = sharp({ create: { width: 8, height: 8, channels: 3, background: '#2f7d6d' } })
  for (const format of ['jpeg', 'png', 'gif', 'webp', 'avif'] as const) {
    expect(send(await picture.toFormat(format).toBuffer())).toHaveProperty('image_url')
  }
  for (const text of ['', 'milk, eggs', '\0\0\0\x1cftypheic']) {
    expect(() => send(new TextEncoder().encode(text))).toThrow('这张照片打不开')
  }
})

test('a video comes piece by piece', async () => {
  const service = createService()
  const content = new TextEncoder().encode('0123456789')
  const name = keepFile(service.world, { name: 'a.mp4', type: 'video/mp4', content })
  const ask = async (range: string) => {
    const request = new Request(`${folder}/${name}.mp4`, { headers: { range } })
    const reply = await service.fetch(request)
    return [reply.status, reply.headers.get('content-range'), await reply.text()]
  }

  // Both ends of a range are included, so 2-4 is three bytes. An end past the last byte is cut to
  // 9, but a start at 10 lies outside the ten bytes and is refused.
  expect(await ask('bytes=2-4')).toEqual([206, 'bytes 2-4/10', '234'])
  expect(await ask('bytes=8-')).toEqual([206, 'bytes 8-9/10', '89'])
  expect(await ask('bytes=-3')).toEqual([206, 'bytes 7-9/10', '789'])
  expect(await ask('bytes=5-99')).toEqual([206, 'bytes 5-9/10', '56789'])
  expect(await ask('bytes=10-')).toEqual([416, 'bytes */10', ''])
})

test('nothing outside the sample files can be read', async () => {
  const service = createService()
  // Only no-such.mp4 has the form that `readAddress()` takes, and it fails because there is no
  // such file. The others lack a known ending.
  for (const path of ['..%2f..%2fpackage.json', '%2e%2e/members.ts', 'no-such.mp4', '']) {
    const reply = await service.fetch(new Request(`${folder}/${path}`))
    expect(reply.status).toBe(404)
  }
})
