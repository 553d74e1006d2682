import { platform } from './current'

export type EventHandler = (payload: unknown) => void

/** Events that pages send to each other. The sender hears its own; a throwing listener stops no other. */
export interface EventBus {
  emit(name: string, payload?: unknown): void
  on(name: string, handler: EventHandler): void
  off(name: string, handler: EventHandler): void
}

/**
 * A name with the way to read what comes under it, as `config/signals` lists them. What reads as
 * undefined counts as not sent.
 */
export interface Signal<Payload> {
  readonly name: string
  readonly read: (value: unknown) => Payload | undefined
}

export type EventSource = string | Signal<unknown>
/** Nothing is known of what comes under a bare name. */
export type PayloadOf<Event> = Event extends Signal<infer Payload> ? Payload : unknown

export function emitEvent<Event extends EventSource>(event: Event, payload?: PayloadOf<Event>) {
  platform().bus.emit(typeof event === 'string' ? event : event.name, payload)
}

/** Listens until the answered function is called. Pages have `onEvent`, which stops by itself. */
export function listen<Event extends EventSource>(
  event: Event,
  handler: (payload: PayloadOf<Event>) => void,
): () => void {
  const { bus } = platform()
  const [name, read] =
    typeof event === 'string' ? [event, (value: unknown) => value] : [event.name, event.read]
  const take = (value: unknown) => {
    const payload = read(value)
    if (payload !== undefined || typeof event === 'string') handler(payload as PayloadOf<Event>)
  }
  bus.on(name, take)
  return () => bus.off(name, take)
}
