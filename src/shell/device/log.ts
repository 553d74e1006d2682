/* eslint-disable no-console -- this is the one place that writes to the console */
import type { Log } from '~/platform/log'

export const consoleLog: Log = {
  log: (text, ...values) => console.log(text, ...values),
  warn: (text, ...values) => console.warn(text, ...values),
  error: (text, ...values) => console.error(text, ...values),
}
