import { platform } from '~/platform/current'
import type { DeviceInfo, NativeIds } from '~/platform/device'
import { firstFilledField } from './records'
import { decodedText } from './text'

/** What an ad platform learns of the first start that its advertisement brought about. */
interface ActivationReport {
  event_type: 'active'
  timestamp_ms: number
  platform: string
  device_id: string
  oaid: string
  idfa: string
  app_version: string
  callback_param: string
}

const clipReportField = (value: unknown, longest = 128): string =>
  String(value || '')
    .trim()
    .slice(0, longest)

/** Empty without a native runtime. */
function readRuntimeVersionForReport(): string {
  try {
    const { isNative, version } = platform().device.runtime()
    return isNative ? clipReportField(version, 50) : ''
  } catch {
    return ''
  }
}

function readDevice(): DeviceInfo {
  try {
    return platform().device.deviceInfo()
  } catch {
    return {}
  }
}

async function readNativeIds(): Promise<NativeIds> {
  try {
    return (await platform().device.nativeIds?.()) ?? {}
  } catch {
    return {}
  }
}

/** The mark that the advertisement's link put into the launch query. */
function readClickCallback(): string {
  try {
    const { query } = platform().device.launchOptions()
    const names = ['callback_param', 'callback', 'clickid', 'click_id']
    return clipReportField(decodedText(String(firstFilledField(query, names))), 1024)
  } catch {
    return ''
  }
}

/** Never rejects: what the device doesn't tell goes as an empty text. */
export async function buildActivationReport(): Promise<ActivationReport> {
  const device = readDevice()
  const native = await readNativeIds()
  const system = device.osName || device.platform || native.osName || native.platform
  return {
    event_type: 'active',
    timestamp_ms: Date.now(),
    platform: clipReportField(system, 30),
    device_id: clipReportField(device.deviceId || native.uuid),
    oaid: clipReportField(device.oaid || native.oaid),
    idfa: clipReportField(device.idfa || native.idfa),
    app_version: readRuntimeVersionForReport(),
    callback_param: readClickCallback(),
  }
}
