/*
 * Runs the watcher against a stubbed navigator and window, and lists what the handler is told as
 * the connection changes.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { NetworkStatus } from '~/platform/device'
import { onNetworkChange } from './network'

afterEach(() => vi.unstubAllGlobals())

test('another network is told once, another guess at its speed never', () => {
  const connection = Object.assign(new EventTarget(), { type: 'wifi', effectiveType: '4g' })
  const browser = { onLine: true, connection }
  vi.stubGlobal('navigator', browser)
  vi.stubGlobal('window', new EventTarget())
  const told: NetworkStatus[] = []
  onNetworkChange((status) => told.push(status))

  const change = (now: Partial<typeof connection>) => {
    Object.assign(connection, now)
    connection.dispatchEvent(new Event('change'))
  }
  // Still wifi, so nothing is told.
  change({ effectiveType: '3g' })
  // The kind changes from wifi to cellular: told once, with the speed as its type.
  change({ type: 'cellular', effectiveType: '4g' })
  change({ effectiveType: '3g' })
  // Set before the event, because the listener reads `onLine` and not the event.
  browser.onLine = false
  window.dispatchEvent(new Event('offline'))
  expect(told).toEqual([
    { isConnected: true, networkType: '4g' },
    { isConnected: false, networkType: 'none' },
  ])
})
