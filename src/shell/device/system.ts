/** The phone or computer below the browser. Its name decides which videos it gets. */
export function systemName(agent: string, touchPoints: number): string {
  if (/android/i.test(agent)) return 'android'
  // An iPad names itself a Mac; no Mac has a touch screen.
  if (/iphone|ipad|ipod/i.test(agent) || (/mac os/i.test(agent) && touchPoints > 1)) return 'ios'
  if (/mac os/i.test(agent)) return 'macos'
  if (/windows/i.test(agent)) return 'windows'
  return 'linux'
}
