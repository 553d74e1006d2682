/*
 * Looks for an invitation in what the app was launched with and hands it to
 * `saveInviteAttribution`, which cleans and stores it. Launch options that can't be read count as
 * a launch without one.
 */
import { platform } from '~/platform/current'
import { saveInviteAttribution } from './invite'
import { asRecord, firstFilledField } from './records'
import { decodedText } from './text'

function sceneParameters(scene: string): Record<string, string> {
  let text: string
  try {
    // The whole scene is decoded before it is split, as its "=" and "&" may be encoded:
    // "ref%3DAB%26channel%3Dposter" gives `ref` and `channel`.
    text = decodeURIComponent(scene.trim())
  } catch {
    return {}
  }
  const pairs = text.split('&').map((piece) => {
    // Only the first "=" divides: "ref=a=b" gives "a=b".
    const [name = '', ...value] = piece.split('=')
    return [name, value.join('=')] as const
  })
  return Object.fromEntries(pairs.filter(([name]) => name))
}

function launchSources() {
  try {
    const { query, referrerInfo } = platform().device.launchOptions()
    // The scene below is read from the raw query, since `sceneParameters` does its own decoding.
    const values = Object.entries(query).map(([name, value]) => [name, decodedText(value)] as const)
    return {
      query: Object.fromEntries(values),
      scene: sceneParameters(query.scene ?? ''),
      extra: asRecord(referrerInfo?.extraData),
    }
  } catch {
    return { query: {}, scene: {}, extra: {} }
  }
}

/** Answers whether the launch brought an invitation. */
export function captureLaunchInvite(): boolean {
  const { query, scene, extra } = launchSources()
  // The source counts before the name: any of the names in the query wins over all of them in the
  // scene.
  const first = (...names: string[]) =>
    [query, scene, extra].map((source) => firstFilledField(source, names)).find((v) => v !== '')
  return saveInviteAttribution({
    code: first('invite_code', 'code', 'ref'),
    click_id: first('click_id', 'invite_click_id'),
    channel: query.channel || scene.channel || 'launch',
  })
}
