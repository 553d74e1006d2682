/*
 * Loads and saves the member's message switches and keeps a copy on the phone. Records from
 * storage or the backend become a full set of booleans in normalizeSettings, and toWire turns such
 * a set into 1 and 0 for storing and sending. Loading and saving both call keeper before they wait
 * for the backend, so that it remembers who asked.
 */
import { MESSAGE_SETTINGS } from '~/common/lastMember'
import { readCurrentUser } from '~/common/member'
import { v1Request } from '~/common/v1Api'
import { readStored, writeStored } from '~/platform/store'
import { postWithAuth } from '../request'
import { asRecord, hasOwnKey, isRecord, toBool, toFiniteNumber } from '../values'
import { MESSAGE_CENTER } from './summary'

export const PUSH_SETTINGS = [
  'push_chat',
  'push_system',
  'push_interaction',
  'push_activity',
  'push_mall',
  'push_community',
] as const

/**
 * The setting type, the normalising and the wire format all derive from this list, so a name added
 * here reaches all three.
 */
const SETTINGS = ['receive_message', ...PUSH_SETTINGS] as const

export type MessageSetting = (typeof SETTINGS)[number]
export type MessageSettings = Readonly<Record<MessageSetting, boolean>>

/** A setting that the record doesn't name is on. */
function normalizeSettings(value: unknown): MessageSettings {
  const isOn = (name: MessageSetting) => {
    const sent = asRecord(value)[name]
    // A named setting is on if either reading says so: a 2 counts as on through the number even if
    // toBool doesn't accept it.
    return !hasOwnKey(value, name) || toBool(sent) || toFiniteNumber(sent) !== 0
  }
  return Object.fromEntries(SETTINGS.map((name) => [name, isOn(name)])) as MessageSettings
}

const toWire = (settings: MessageSettings) =>
  Object.fromEntries(SETTINGS.map((name) => [name, settings[name] ? 1 : 0]))

/** The settings as this phone has last stored them. */
export function readStoredSettings(): MessageSettings | undefined {
  const stored = readStored(MESSAGE_SETTINGS)
  // Without this check, an empty store would read as every setting switched on.
  return isRecord(stored) ? normalizeSettings(stored) : undefined
}

/** Stores an answer on the phone, unless another member has logged in before it came. */
function keeper() {
  // Read when keeper is called, not when the answer comes; otherwise the member would be compared
  // with himself.
  const uid = readCurrentUser()?.uid
  return (settings: MessageSettings): MessageSettings => {
    // The caller gets the settings even when they aren't stored.
    if (readCurrentUser()?.uid === uid) writeStored(MESSAGE_SETTINGS, toWire(settings))
    return settings
  }
}

export async function fetchMessageSettings(): Promise<MessageSettings> {
  const keep = keeper()
  const { data } = await v1Request(MESSAGE_CENTER, 'settings', {}, { withAuth: true })
  return keep(normalizeSettings(asRecord(data).settings ?? data))
}

/** Resolves with the settings as the backend has stored them. */
export async function saveMessageSettings(settings: MessageSettings): Promise<MessageSettings> {
  const keep = keeper()
  const { data } = await postWithAuth(MESSAGE_CENTER, 'save_settings', toWire(settings))
  const saved = asRecord(data).settings
  // An answer without settings counts as agreement, so the ones just sent are kept.
  return keep(saved ? normalizeSettings(saved) : settings)
}
