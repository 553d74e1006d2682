import type { Call, SentFile } from './wire'
import { stateOf, type World } from './world'

const sentFiles = stateOf(() => new Map<string, SentFile>())

/** Address of a sample picture or a sent one, in the large size that the backend names. */
export function pictureUrl(call: Pick<Call, 'origin'>, name: string): string {
  return name ? `${call.origin}/data/upload/common/${name}_1280.jpg` : ''
}

/** `bicycle.mp4`, `snow.mp4` and `street.mp4` are there from the start. */
export function videoUrl(call: Pick<Call, 'origin'>, file: string): string {
  return file ? `${call.origin}/data/upload/video/${file}` : ''
}

/** The name that `pictureUrl` and `videoUrl` take, from whatever a client sends: name, path or address. */
export function storedName(sent: string): string {
  const file = sent.split(/[?#]/)[0]?.split('/').at(-1) ?? ''
  return file.replace(/(_\d+)?\.(jpg|jpeg|png|webp)$/i, '')
}

/** Keeps what was sent and answers the name under which it can be asked for, without its ending. */
export function keepFile(world: World, file: SentFile): string {
  const files = sentFiles(world)
  // Browsers keep pictures for a while: the next run must not reuse a name.
  const name = `sent-${world.startedAt.toString(36)}-${files.size + 1}`
  files.set(name, file)
  return name
}

export function sentFile(world: World, name: string): SentFile | undefined {
  return sentFiles(world).get(name)
}
