// Draws the sample videos of the local service; needs ffmpeg: npx tsx scripts/videos.ts
import { execFileSync } from 'node:child_process'
import { mkdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { circle, close, frame, rect, repeat, scatter, toSvg } from '../service/pictures/draw'
import { snowfield, street } from '../service/pictures/grounds'

/**
 * 120 frames at 15 a second make a film of 8 seconds.
 */
const frames = 120
const framesASecond = 15

/** `time` runs from 0 to 1, where everything stands as at the start. */
type Film = (time: number) => string

function bus(x: number) {
  const windows = repeat(5, (i) => rect(x + 16 + i * 40, 398, 32, 30, '#d8eaf0', 4))
  const wheels = repeat(2, (i) => circle(x + 50 + i * 120, 478, 17, '#2b2f3a'))
  return rect(x, 384, 224, 92, '#3c9583', 14) + rect(x, 440, 224, 8, '#f3efdc') + windows + wheels
}

const films: Record<string, Film> = {
  // The bus is 224 wide, so at -240 it is still out of sight on the left, and it ends near 860,
  // past the right edge. The loop therefore shows no jump.
  street: (time) => street() + bus(-240 + time * 1100),
  snow: (time) =>
    snowfield() +
    scatter(110, 3, (chance) => {
      // A whole number from 1 to 3. `y` wraps around that many times in one film, so each flake
      // ends where it began; a fraction would make it jump. Faster flakes are also larger, with a
      // radius from 3.2 to 5.6.
      const falls = 1 + Math.floor(chance() * 3)
      const y = ((chance() + time * falls) % 1) * 640 - 20
      const x = chance() * 800 + Math.sin((time + chance()) * 2 * Math.PI) * 18
      return circle(x, y, 2 + falls * 1.2, '#ffffff')
    }),
}

const folder = fileURLToPath(new URL('../service/files/', import.meta.url))
const scratch = fileURLToPath(new URL('../.cache/videos/', import.meta.url))
mkdirSync(scratch, { recursive: true })

for (const [name, film] of Object.entries(films)) {
  for (let index = 0; index < frames; index += 1) {
    // Stops at 119/120, because a frame at 1 would repeat the first one when the film loops.
    const time = index / frames
    // The camera goes a little way and comes back.
    const aside = 60 - Math.cos(time * 2 * Math.PI) * 60
    const drawing = toSvg(close(frame(film(time)), aside, 60, 680, 510), 640)
    await sharp(Buffer.from(drawing)).png().toFile(`${scratch}${name}-${index}.png`)
  }
  // `%d` matches the frame numbers without leading zeros, as written above. `yuv420p` is the pixel
  // format that players commonly support, and `+faststart` puts the index at the front so that
  // playback can begin during the download.
  execFileSync('ffmpeg', [
    ...['-v', 'error', '-y', '-framerate', `${framesASecond}`, '-i', `${scratch}${name}-%d.png`],
    ...['-c:v', 'libx264', '-preset', 'veryslow', '-crf', '27', '-pix_fmt', 'yuv420p'],
    ...['-movflags', '+faststart', `${folder}${name}.mp4`],
  ])
}
