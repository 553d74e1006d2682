/*
 * Serves the app on this machine, through Vite's development server with `--dev` and otherwise as
 * a fresh build through its preview. The port is tried first, so that a refusal shows before the
 * build, and the addresses are printed once the server listens.
 */
import { createServer as createProbe } from 'node:net'
import { networkInterfaces } from 'node:os'
import { setUp, stop } from './setup.mjs'

const isDevelopment = process.argv.includes('--dev')
/** On all networks of this machine, so that a phone can reach it. */
const isShared = process.argv.includes('--host')
const host = isShared ? '0.0.0.0' : '127.0.0.1'
/**
 * A PORT that is no number becomes NaN, which fails the range check below.
 */
const port = Number(process.env.PORT || 5173)

/** Why nothing can listen there; nothing where something can. */
const refusal = () =>
  new Promise((resolve) => {
    // The probe closes before the promise resolves, which leaves the port free for Vite.
    const probe = createProbe()
    probe.once('error', ({ code }) => resolve(code))
    probe.listen(port, host, () => probe.close(() => resolve()))
  })

const networkAddresses = () =>
  Object.values(networkInterfaces())
    .flat()
    .filter(({ family, internal }) => family === 'IPv4' && !internal)
    .map(({ address }) => address)

const command = isDevelopment ? 'npm run dev' : 'npm start'

if (!(port > 0 && port < 65536)) stop('PORT has to be a number below 65536')
setUp()
const refused = await refusal()
if (refused) {
  // A taken 5173 leads to the advice PORT=5174. Without the right to a port its neighbour is
  // likely to be refused too, hence 8080.
  const reason = { EADDRINUSE: 'is taken', EACCES: 'is not yours to use' }[refused] ?? refused
  stop(
    `Port ${port} ${reason}. Choose another: PORT=${refused === 'EACCES' ? 8080 : port + 1} ${command}`,
  )
}

/**
 * Loaded only now, since before `setUp` the package may not be installed.
 */
const { build, createServer, preview } = await import('vite')
/**
 * Without `strictPort` Vite would move on to another port, and the address printed below would be
 * wrong.
 */
const place = { port, host, strictPort: true }

if (isDevelopment) {
  const server = await createServer({ server: place })
  await server.listen()
} else {
  console.log('Building …')
  await build({ logLevel: 'warn' })
  await preview({ preview: place, logLevel: 'warn' })
}

const places = ['127.0.0.1', ...(isShared ? networkAddresses() : [])]
console.log(`
  Kelmo is at ${places.map((address) => `http://${address}:${port}`).join(' and ')}

  Accounts to log in with, password kelmo123:
    xiaomei     小梅, buys and sells, has bookings
    haneul      하늘, sells a car and a flat, owns a restaurant
    wangshifu   王师傅, fetches goods, runs a group, teaches
    sora        소라, new here
`)
