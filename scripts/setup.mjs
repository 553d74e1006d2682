/*
 * Checks the Node version and installs the packages when they differ from the lock file. It
 * imports only Node's own modules, because `node_modules` may not exist yet. `setUp` also moves
 * the process to the repository root, on which the relative paths in `isInstalled` depend.
 */
import { execSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))

export function stop(message) {
  console.error(message)
  process.exit(1)
}

function checkNode() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  // 20.19 and 23.0 pass; 22.11 and all of 21 don't.
  const fits = major > 22 || (major === 22 && minor >= 12) || (major === 20 && minor >= 19)
  if (!fits) {
    stop(
      `Kelmo needs Node 20.19, 22.12 or newer, and this is ${process.versions.node}: get one at nodejs.org`,
    )
  }
}

const packagesIn = (file) => JSON.parse(readFileSync(file, 'utf8')).packages

function isInstalled() {
  if (!existsSync('node_modules/.package-lock.json')) return false
  const found = packagesIn('node_modules/.package-lock.json')
  // The entry with an empty path is the project itself, and optional packages may rightly be
  // missing on this system.
  return Object.entries(packagesIn('package-lock.json')).every(
    ([path, { version, optional }]) => !path || optional || found[path]?.version === version,
  )
}

/** Makes a fresh clone ready: whatever comes after may import packages. */
export function setUp() {
  checkNode()
  process.chdir(root)
  if (isInstalled()) return
  console.log('Installing packages …')
  try {
    execSync('npm ci --no-audit --no-fund --loglevel=error', {
      stdio: ['ignore', 'inherit', 'inherit'],
    })
  } catch {
    stop('The packages could not be installed: see the lines above, then run the command again')
  }
}
