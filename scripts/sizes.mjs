// Fails when more than the budget has to arrive before the first screen stands.
import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'

const budget = { script: 165, style: 20 }

const manifest = JSON.parse(readFileSync('dist/.vite/manifest.json', 'utf8'))

/** Files of a chunk and of everything that it imports at once. */
function filesOf(name, seen = new Set()) {
  if (seen.has(name)) return []
  seen.add(name)
  const chunk = manifest[name]
  if (!chunk) throw new Error(`The build has no chunk for ${name}`)
  const imported = (chunk.imports ?? []).flatMap((each) => filesOf(each, seen))
  return [chunk.file, ...(chunk.css ?? []), ...imported]
}

// The home page comes with the entry; of the languages one is waited for, and Korean is the larger.
const files = new Set([...filesOf('index.html'), ...filesOf('virtual:messages/ko')])

const kilobytes = (ending) =>
  [...files]
    .filter((file) => file.endsWith(ending))
    .reduce((sum, file) => sum + gzipSync(readFileSync(`dist/${file}`)).length / 1024, 0)

const size = { script: kilobytes('.js'), style: kilobytes('.css') }
for (const kind of ['script', 'style']) {
  console.log(`${kind} before the first screen: ${size[kind].toFixed(1)} of ${budget[kind]} KB`)
  if (size[kind] > budget[kind]) process.exitCode = 1
}
