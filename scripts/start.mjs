import { createServer as createProbe } from 'node:net'
import { setUp, stop } from './setup.mjs'

const isFree = (port) =>
  new Promise((resolve) => {
    const probe = createProbe()
    probe.once('error', () => resolve(false))
    probe.listen(port, '127.0.0.1', () => probe.close(() => resolve(true)))
  })

const port = Number(process.env.PORT || 5173)
const isDevelopment = process.argv.includes('--dev')
const command = isDevelopment ? 'npm run dev' : 'npm start'

if (!(port > 0 && port < 65536)) stop('PORT has to be a number below 65536')
setUp()
if (!(await isFree(port)))
  stop(`Port ${port} is taken. Choose another: PORT=${port + 1} ${command}`)

const { build, createServer, preview } = await import('vite')
const place = { port, strictPort: true }

if (isDevelopment) {
  const server = await createServer({ server: place })
  await server.listen()
} else {
  console.log('Building …')
  await build({ logLevel: 'warn' })
  await preview({ preview: place, logLevel: 'warn' })
}

console.log(`
  Kelmo is at http://127.0.0.1:${port}

  Accounts to log in with, password kelmo123:
    xiaomei     小梅, buys and sells, has bookings
    haneul      하늘, sells a car and a flat, owns a restaurant
    wangshifu   王师傅, fetches goods, runs a group, teaches
    sora        소라, new here
`)
