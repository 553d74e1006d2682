/*
 * Holds the one platform that the app runs on and hands it to whoever calls `platform()`.
 * `installPlatform` has to run before the first such call. `perPhone` builds on this to tie
 * remembered values to the installed platform, so that replacing it also replaces them.
 */
import type { Account } from './account'
import type { AppObject } from './app'
import type { Bars } from './bars'
import type { Biometrics } from './biometrics'
import type { EventBus } from './bus'
import type { Chat } from './chat'
import type { Clipboard } from './clipboard'
import type { CloudClient } from './cloud'
import type { Device } from './device'
import type { Feedback } from './feedback'
import type { HttpClient } from './http'
import type { LocationService } from './location'
import type { Log } from './log'
import type { Media } from './media'
import type { Payments } from './payments'
import type { Push } from './push'
import type { Router } from './router'
import type { KeyValueStore } from './store'

/** Everything that the app asks of the phone it runs on. */
export interface Platform {
  account: Account
  app: AppObject
  bars: Bars
  biometrics: Biometrics
  bus: EventBus
  chat: Chat
  clipboard: Clipboard
  cloud: CloudClient
  device: Device
  feedback: Feedback
  http: HttpClient
  location: LocationService
  log: Log
  media: Media
  payments: Payments
  push: Push
  router: Router
  store: KeyValueStore
}

let installed: Platform | undefined

export function installPlatform(platform: Platform) {
  installed = platform
}

export function platform(): Platform {
  // Fails loudly at the first use instead of passing undefined on to a caller.
  if (!installed) throw new Error('No platform is installed')
  return installed
}

/** What the app remembers while it runs. It begins anew with each installed phone. */
export function perPhone<T>(create: () => T): () => T {
  // Keyed weakly, so a replaced platform and its values can be freed once nothing else holds them.
  const remembered = new WeakMap<Platform, T>()
  return () => {
    // Asked at each call, not in `perPhone` itself, so modules can set up their memory before a
    // platform is installed.
    const phone = platform()
    // Tests with `has`, so a created value of undefined is remembered too and `create` runs once
    // per platform.
    if (!remembered.has(phone)) remembered.set(phone, create())
    return remembered.get(phone) as T
  }
}
