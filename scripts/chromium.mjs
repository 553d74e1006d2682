/*
 * Finds a browser for the journeys, and installs Chromium where the script runs as root on Debian.
 * `chromiumPath` searches, tries one install if that found nothing, and searches again. The result
 * can still be undefined, which callers have to handle.
 */
import { execSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { stop } from './setup.mjs'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

const usualPlaces = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:/Program Files/Google/Chrome/Application/chrome.exe',
  'C:/Program Files (x86)/Microsoft/Edge/Application/msedge.exe',
]

function find() {
  const named = process.env.CHROMIUM_PATH
  // A path set by hand goes before the search, and a wrong one ends the run instead of quietly
  // using another browser.
  if (named) return existsSync(named) ? named : stop(`CHROMIUM_PATH names no file: ${named}`)
  const folders = (process.env.PATH ?? '').split(delimiter)
  const onPath = folders.flatMap((folder) => names.map((name) => join(folder, name)))
  return [...onPath, ...usualPlaces].find((path) => existsSync(path))
}

/**
 * Windows has no `getuid`, so the optional call gives undefined there and nothing is installed.
 */
const canInstall = () =>
  process.getuid?.() === 0 &&
  existsSync('/etc/os-release') &&
  /^ID=debian$/m.test(readFileSync('/etc/os-release', 'utf8'))

/** Path of a browser for the journeys, or none. */
export function chromiumPath() {
  const found = find()
  if (found || !canInstall()) return found
  console.log('Installing Chromium …')
  try {
    execSync(
      'apt-get update && apt-get install -y --no-install-recommends chromium fonts-noto-cjk',
      {
        stdio: ['ignore', 'ignore', 'inherit'],
        env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
      },
    )
  } catch {
    // Whoever asks says what to do without one.
  }
  return find()
}
