import { accountMethods } from './account'
import { bridgeMethods } from './bridge'
import { chatMethods } from './chat'
import { paymentMethods } from './shop/payments'
import type { Lang } from './wire'
import type { World } from './world'

export interface CloudRequest {
  world: World
  fields: Readonly<Record<string, unknown>>
  /** The account login, empty for a guest. */
  token: string
  lang: Lang
  origin: string
}

/** The reply body is the answer itself; an `errCode` in it means failure. */
export type CloudMethod = (request: CloudRequest) => Record<string, unknown>

/** Keyed by "object/method". */
export const cloudObjects: Readonly<Record<string, CloudMethod>> = {
  ...accountMethods,
  ...bridgeMethods,
  ...chatMethods,
  ...paymentMethods,
}
