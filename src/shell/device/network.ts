import type { NetworkStatus } from '../../platform/device'

interface Connection extends EventTarget {
  type?: string
  effectiveType?: string
}

const connection = (): Connection | undefined =>
  (navigator as Navigator & { connection?: Connection }).connection

function readStatus(): NetworkStatus {
  if (!navigator.onLine) return { isConnected: false, networkType: 'none' }
  // Without the real type the browser only guesses a speed, and changes its mind all the time.
  const { type, effectiveType } = connection() ?? {}
  const networkType = type === 'cellular' ? effectiveType : type
  return { isConnected: true, networkType: networkType ?? 'online' }
}

export function onNetworkChange(handler: (status: NetworkStatus) => void) {
  let known = readStatus()
  const look = () => {
    const status = readStatus()
    if (status.networkType === known.networkType) return
    known = status
    handler(status)
  }
  window.addEventListener('online', look)
  window.addEventListener('offline', look)
  connection()?.addEventListener('change', look)
}
