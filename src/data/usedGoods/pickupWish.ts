/*
 * Keeps the last complete pickup wish of a member and fills the next form from it. What the form
 * already holds wins over what was stored, and whether the pickup is on is never taken from the
 * store.
 */
import { isAhead } from '~/common/dates'
import { keptUnder } from '../ownStore'
import { textIn } from '../values'
import { memberContact, pickupOwner } from '../viewer'

/** When a runner of the service may fetch a thing. */
export interface PickupWish {
  isOn: boolean
  phone: string
  date: string
  timeStart: string
  timeEnd: string
  memo: string
}

export const noPickup: PickupWish = {
  isOn: false,
  phone: '',
  date: '',
  timeStart: '',
  timeEnd: '',
  memo: '',
}

const withoutBlanks = (phone: string) => phone.replace(/\s/g, '')

/**
 * The owner is part of the key, so one member's phone and times don't turn up in another's form.
 */
const last = keptUnder(() => [`PUBLISH_PICKUP_SERVICE_LAST_INFO_${pickupOwner()}`])

/** Fills what is still empty with what the member asked for last time. */
export function fillPickup(pickup: PickupWish): PickupWish {
  const [stored] = last.read()
  const known = (name: string) => textIn(stored, name)
  // Times and memo can be used again on any day, but a stored date counts only while `isAhead`
  // accepts it.
  const date = known('date')
  return {
    isOn: pickup.isOn,
    phone: pickup.phone || withoutBlanks(known('phone')) || memberContact('produce').mobile,
    date: pickup.date || (isAhead(date) ? date : ''),
    timeStart: pickup.timeStart || known('timeStart'),
    timeEnd: pickup.timeEnd || known('timeEnd'),
    memo: pickup.memo || known('memo'),
  }
}

/**
 * A wish that is off or lacks its phone, date or either time leaves the earlier one in place. The
 * memo may be empty.
 */
export function rememberPickup({ isOn, ...pickup }: PickupWish) {
  const { phone, date, timeStart, timeEnd } = pickup
  if (!isOn || !phone || !date || !timeStart || !timeEnd) return
  last.write({ ...pickup, phone: withoutBlanks(phone), updatedAt: Date.now() })
}
