import type { EventBus, EventHandler } from '~/platform/bus'
import type { Log } from '~/platform/log'

export function createBus(log: Log): EventBus {
  const listeners = new Map<string, readonly EventHandler[]>()
  return {
    emit(name, payload) {
      for (const handler of listeners.get(name) ?? []) {
        try {
          handler(payload)
        } catch (error) {
          log.error(`[bus] a listener of ${name} failed`, error)
        }
      }
    },
    // Lists are replaced, never changed: a listener may come or go while an event is being told.
    on(name, handler) {
      listeners.set(name, [...(listeners.get(name) ?? []), handler])
    },
    off(name, handler) {
      const others = (listeners.get(name) ?? []).filter((each) => each !== handler)
      listeners.set(name, others)
    },
  }
}
