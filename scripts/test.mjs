import { spawn } from 'node:child_process'
import { delimiter, resolve } from 'node:path'
import { chromiumPath } from './chromium.mjs'
import { setUp, stop } from './setup.mjs'

setUp()
if (!chromiumPath()) {
  stop('No browser for the journeys: install Chromium or Chrome, or name one in CHROMIUM_PATH')
}

const cache = 'node_modules/.cache/kelmo'

// Tests know no settings: they would write to the backend of whoever runs them. Where NODE_ENV says
// "production", as in container images, some can't even be loaded.
const inherited = Object.entries(process.env).filter(
  ([name]) => !name.startsWith('VITE_') && name !== 'NODE_ENV',
)
const env = {
  ...Object.fromEntries(inherited),
  PATH: resolve('node_modules/.bin') + delimiter + process.env.PATH,
}

/** Runs one command quietly and tells whether it went well; its output is shown when it didn't. */
function run(name, command) {
  const start = Date.now()
  const child = spawn(command, { shell: true, env, stdio: ['ignore', 'pipe', 'pipe'] })
  const output = []
  child.stdout.on('data', (piece) => output.push(piece))
  child.stderr.on('data', (piece) => output.push(piece))
  return new Promise((resolve) => {
    child.on('close', (code) => {
      const seconds = ((Date.now() - start) / 1000).toFixed(1)
      if (code !== 0) console.log(`\n${Buffer.concat(output)}`)
      console.log(`${code === 0 ? 'passed' : 'FAILED'}  ${name} (${seconds} s)`)
      resolve(code === 0)
    })
  })
}

async function builtApp() {
  if (!(await run('build', 'vite build --mode test --manifest'))) return false
  const results = await Promise.all([
    run('sizes', 'node scripts/sizes.mjs'),
    run('journeys', 'vitest run --reporter minimal --config tests/journeys/vitest.config.mjs'),
  ])
  return results.every(Boolean)
}

// What hasn't changed since the last run isn't looked at again.
const remembered = (name) => `--cache --cache-strategy content --cache-location ${cache}/${name}`

const results = await Promise.all([
  run('types', `vue-tsc --noEmit --incremental --tsBuildInfoFile ${cache}/types`),
  run('lint', `eslint . ${remembered('lint')}`),
  run('format', `prettier --check . ${remembered('format')}`),
  run('unit tests', 'vitest run --reporter minimal'),
  builtApp(),
])
process.exit(results.every(Boolean) ? 0 : 1)
