/*
 * Watches the browser's connection and tells a handler when its kind changes. The last known kind
 * is kept per call, so each handler is compared with its own.
 */
import type { NetworkStatus } from '~/platform/device'

interface Connection extends EventTarget {
  type?: string
  effectiveType?: string
}

const connection = (): Connection | undefined =>
  (navigator as Navigator & { connection?: Connection }).connection

/**
 * Browsers without `navigator.connection` give "online" here, so only going on or off is noticed.
 */
const networkKind = (): string => (navigator.onLine ? (connection()?.type ?? 'online') : 'none')

function readStatus(): NetworkStatus {
  const kind = networkKind()
  // Only a cellular connection is named by its speed, such as "4g"; wifi stays "wifi".
  const speed = kind === 'cellular' ? connection()?.effectiveType : undefined
  return { isConnected: navigator.onLine, networkType: speed ?? kind }
}

export function onNetworkChange(handler: (status: NetworkStatus) => void) {
  let known = networkKind()
  const look = () => {
    // The speed is a guess, about which the browser changes its mind all the time.
    const kind = networkKind()
    if (kind === known) return
    known = kind
    handler(readStatus())
  }
  window.addEventListener('online', look)
  window.addEventListener('offline', look)
  connection()?.addEventListener('change', look)
}
