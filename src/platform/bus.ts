import { platform } from './current'

export type EventHandler = (payload: unknown) => void

/** Events that pages send to each other. The sender hears its own; a throwing listener stops no other. */
export interface EventBus {
  emit(name: string, payload?: unknown): void
  on(name: string, handler: EventHandler): void
  off(name: string, handler: EventHandler): void
}

export function emitEvent(name: string, payload?: unknown) {
  platform().bus.emit(name, payload)
}

/** Listens until the answered function is called. */
export function listen(name: string, handler: EventHandler): () => void {
  const { bus } = platform()
  bus.on(name, handler)
  return () => bus.off(name, handler)
}
