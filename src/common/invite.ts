/*
 * Keeps in the phone's storage which invitation brought somebody to the app, and reports it to the
 * service. Values are cleaned when they are saved, so whoever reads them gets them ready for use.
 * The report goes out from storage, not from the launch, which lets a later launch repeat one that
 * failed.
 */
import { defaultApiBase } from '~/config/hosts'
import { platform } from '~/platform/current'
import { readStored, readStoredText, removeStored, writeStored } from '~/platform/store'
import { decodedText } from './text'

const CODE = 'QM_INVITE_CODE'
const CLICK_ID = 'QM_INVITE_CLICK_ID'
const CHANNEL = 'QM_INVITE_CHANNEL'
/**
 * Written with the first invitation and not moved by later ones.
 */
const FIRST_OPEN_AT = 'QM_INVITE_FIRST_OPEN_AT'
const DEVICE_ID = 'QM_INVITE_DEVICE_ID'
/** Signature of the last first-open report that got a reply. */
const REPORTED = 'QM_INVITE_FIRST_OPEN_SYNC'

/**
 * Keeps ASCII letters, digits, "_" and "-". The cut comes last, so characters that were dropped
 * don't count towards the length.
 */
const sanitizeToken = (value: unknown, longest: number): string =>
  String(value ?? '')
    .replace(/[^\w-]/g, '')
    .slice(0, longest)

/** Takes a bare code, the account service's prefixed form, or a whole share link. */
function sanitizeInviteCode(value: unknown): string {
  const { invitePrefix } = platform().account.marks
  const given = String(value ?? '').trim()
  const text = given.startsWith(invitePrefix) ? given.slice(invitePrefix.length) : given
  const linked = /[?&#](?:invite_code|code|ref)=([^&#]*)/i.exec(text)?.[1]
  // A link with an empty code gives an empty code. Testing for undefined keeps its address from
  // being squeezed into one.
  return sanitizeToken(linked === undefined ? text : decodedText(linked), 80)
}

interface InvitePayload {
  code?: unknown
  invite_code?: unknown
  ref?: unknown
  click_id?: unknown
  invite_click_id?: unknown
  channel?: unknown
}

/** Answers whether there was anything to keep. */
export function saveInviteAttribution(payload: InvitePayload): boolean {
  const code = sanitizeInviteCode(payload.code || payload.invite_code || payload.ref)
  const clickId = sanitizeToken(payload.click_id || payload.invite_click_id, 64)
  // A channel says nothing without a code or a click id, so nothing at all is written.
  if (!code && !clickId) return false
  // Only what this payload brings is replaced: a click id without a code leaves the earlier code
  // in place.
  if (code) writeStored(CODE, code)
  if (clickId) writeStored(CLICK_ID, clickId)
  if (payload.channel) writeStored(CHANNEL, sanitizeToken(payload.channel, 50))
  if (!readStored(FIRST_OPEN_AT)) writeStored(FIRST_OPEN_AT, Date.now())
  // Called for its effect: the id is stored now, and every later report carries the same one.
  getInviteDeviceId()
  return true
}

function getInviteDeviceId(): string {
  const known = readStoredText(DEVICE_ID)
  if (known) return known
  // `slice(2)` drops the "0." of the random number; the time in base 36 makes a repeat less likely
  // still.
  const id = `qm_${Math.random().toString(36).slice(2)}${Date.now().toString(36)}`
  writeStored(DEVICE_ID, id)
  return id
}

function getInvitePlatform(): string {
  // A phone that can't describe itself leaves the field empty and doesn't stop the report.
  try {
    const device = platform().device.deviceInfo()
    return device.platform || device.osName || ''
  } catch {
    return ''
  }
}

interface InviteAttribution {
  invite_code: string
  invite_click_id: string
  invite_device_id: string
  invite_first_open_at: number
  invite_channel: string
  invite_platform: string
}

/**
 * "invite_click_id" becomes "inviteClickId".
 */
const camelCase = (name: string) =>
  name.replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase())

/** Empty without an invitation. The account bridge finds each value under a camel-case name as well. */
export function getInviteAttribution(): Partial<InviteAttribution> {
  const code = readStoredText(CODE)
  const clickId = readStoredText(CLICK_ID)
  if (!code && !clickId) return {}
  // If the time of the first open is missing or isn't a number, the present time stands in; it
  // isn't written back.
  const invite: InviteAttribution = {
    invite_code: code,
    invite_click_id: clickId,
    invite_device_id: getInviteDeviceId(),
    invite_first_open_at: Number(readStored(FIRST_OPEN_AT)) || Date.now(),
    invite_channel: readStoredText(CHANNEL),
    invite_platform: getInvitePlatform(),
  }
  const pairs = Object.entries(invite).flatMap(([name, value]) => [
    [name, value] as const,
    [camelCase(name), value] as const,
  ])
  // The camel-case copies are there at run time but not in the return type.
  return Object.fromEntries(pairs)
}

/** The device id and the time of the first open stay for the life of the install. */
export function clearInviteAttribution() {
  // The signature goes too, so the same invitation is reported again if it comes back.
  removeStored(CODE, CLICK_ID, REPORTED, CHANNEL)
}

/** Once for each invitation. Without a reply the next launch tries again. */
export async function reportFirstOpen(): Promise<boolean> {
  const invite = getInviteAttribution()
  if (!invite.invite_code && !invite.invite_click_id) return false
  // A new code or click id gives a new signature and with it a new report.
  const signature = [invite.invite_code, invite.invite_click_id, invite.invite_device_id].join(':')
  if (readStored(REPORTED) === signature) return true
  try {
    // The status isn't looked at: an error status is a reply as well. Only a request that rejects
    // is left for another try.
    await platform().http.request({
      url: `${defaultApiBase().replace(/\/+$/, '')}/invite/first_open`,
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      data: JSON.stringify({
        ra: 1,
        invite_code: invite.invite_code,
        invite_click_id: invite.invite_click_id,
        invite_device_id: invite.invite_device_id,
        first_open_at: invite.invite_first_open_at,
        platform: invite.invite_platform,
        channel: invite.invite_channel,
      }),
    })
  } catch {
    return false
  }
  // Stored after the reply, never before, or a lost report would count as sent.
  writeStored(REPORTED, signature)
  return true
}
