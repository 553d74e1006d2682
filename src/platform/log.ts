/*
 * Hands each message to the log of the current platform, looked up at the call, so importing this
 * needs no platform yet.
 */
import { platform } from './current'

export interface Log {
  log(text: string, ...values: unknown[]): void
  warn(text: string, ...values: unknown[]): void
  error(text: string, ...values: unknown[]): void
}

export const logger: Log = {
  log: (text, ...values) => platform().log.log(text, ...values),
  warn: (text, ...values) => platform().log.warn(text, ...values),
  error: (text, ...values) => platform().log.error(text, ...values),
}
