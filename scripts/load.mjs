import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { Worker } from 'node:worker_threads'
import { buildWhenChanged, setUp } from './lib/setup.mjs'

const PORT = 5187
const CLIENTS = 200
/** The clients take turns on several processors, so that they do not wait for each other. */
const THREADS = 4
const SECONDS = 11
const LIMIT_MS = 100
const BUYERS = ['alexey', 'marina', 'timur', 'omar', 'liwei'].map((name) => `${name}@example.com`)

async function call(path, { token = '', ...options } = {}) {
  const headers = { authorization: `Bearer ${token}`, 'content-type': 'application/json' }
  const reply = await fetch(`http://localhost:${PORT}/api${path}`, { headers, ...options })
  const { code, message, data } = await reply.json()
  if (code !== 0) throw new Error(`${path}: ${message}`)
  return data
}

async function signIn(email) {
  const { captchaId } = await call('/common/auth/captcha')
  const login = { email, password: 'velmor2026', captchaId, captchaCode: 'TEST' }
  const body = JSON.stringify(login)
  return (await call('/common/auth/email-login', { method: 'POST', body })).token
}

/** Starts the built backend as a process of its own. */
async function startBackend(state) {
  const env = { ...process.env, PORT: String(PORT), VELMOR_STATE: state, VELMOR_CAPTCHA: 'TEST' }
  const backend = spawn(process.execPath, ['dist/backend/main.js'], { env })
  backend.stderr.pipe(process.stderr)
  await once(backend.stdout, 'data')
  return backend
}

/** Lets all clients read lists and write their carts for a while. */
async function browse(clients) {
  const threads = Array.from({ length: THREADS }, async (_, thread) => {
    const workerData = {
      port: PORT,
      seconds: SECONDS,
      clients: clients.filter((_, index) => index % THREADS === thread),
    }
    const worker = new Worker(new URL('./lib/load-clients.mjs', import.meta.url), { workerData })
    const [result] = await once(worker, 'message')
    return result
  })
  const results = await Promise.all(threads)
  return {
    times: results.flatMap(({ times }) => times).sort((a, b) => a - b),
    clients: results.flatMap(({ clients }) => clients),
  }
}

/** How many carts do not hold what their last answered write has left there. */
async function countLost(clients) {
  const carts = new Map()
  for (const token of new Set(clients.map(({ token }) => token)))
    carts.set(token, await call('/user/buyer/v2/cart', { token }))
  return clients.filter(({ token, car, isInCart }) => {
    const isThere = carts.get(token).list.some(({ itemId }) => itemId === car)
    return isInCart !== undefined && isThere !== isInCart
  }).length
}

await setUp()
await buildWhenChanged()
const state = mkdtempSync(join(tmpdir(), 'velmor-'))
let backend = await startBackend(state)
try {
  const tokens = await Promise.all(BUYERS.map(signIn))
  const { list } = await call('/common/vehicles?pageSize=200')
  const cars = list.filter(({ locked }) => !locked).map(({ id }) => id)
  const clients = Array.from({ length: CLIENTS }, (_, index) => ({
    token: tokens[index % tokens.length],
    car: cars[Math.floor(index / tokens.length)],
  }))

  const calm = await browse(clients)
  const slow = Math.round(calm.times[Math.floor(calm.times.length * 0.99)])
  const failure = calm.clients.find(({ failure }) => failure)?.failure
  const lost = await countLost(calm.clients)
  console.log(
    `${CLIENTS} clients, ${calm.times.length} lists and as many cart writes in ${SECONDS - 1} s: ` +
      `99 of 100 lists within ${slow} ms (limit ${LIMIT_MS}), ${lost} writes lost, ${failure ?? 'no failures'}`,
  )

  const [cutOff] = await Promise.all([
    browse(clients),
    wait(2000).then(() => backend.kill('SIGKILL')),
  ])
  backend = await startBackend(state)
  const lostByKill = await countLost(cutOff.clients)
  console.log(`Killed amid the writes and started again: ${lostByKill} answered writes lost`)
  if (slow > LIMIT_MS || failure || lost || lostByKill) process.exitCode = 1
} finally {
  backend.kill()
  await once(backend, 'exit')
  rmSync(state, { recursive: true, force: true })
}
