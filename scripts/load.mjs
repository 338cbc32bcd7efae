/*
 * Puts the built backend under load and sets exit code 1 when a limit is missed. A first start
 * creates a state folder, which is copied while nothing runs; the copy is filled up, and two
 * backends serve the two folders so that the cost of their first pages can be compared. The full
 * one alone then serves the clients of the worker threads, and the carts are read back to find
 * answered writes that are missing. The same load runs once more with the process killed amid it,
 * and the carts are read again after a restart.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { cpSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { Worker } from 'node:worker_threads'
import { fillState } from './lib/fill-state.mjs'
import { compareFirstPages } from './lib/first-pages.mjs'
import { buildWhenChanged, setUp } from './lib/setup.mjs'

const PORT = 5187
const SAMPLE_PORT = 5188
const CLIENTS = 200
/** The clients take turns on several processors, so that they do not wait for each other. */
const THREADS = 4
/**
 * The workers leave requests of their first second out of the times, so 11 gives about 10 s that
 * count; the report therefore says `SECONDS - 1`.
 */
const SECONDS = 11
const LIMIT_MS = 100
/** How many times as much as with the sample data a first page may cost on the full platform. */
const LIMIT_TIMES = 5
const BUYERS = ['alexey', 'marina', 'timur', 'omar', 'liwei'].map((name) => `${name}@example.com`)
const DEALER = '13800000001'

/**
 * Resolves with `data` alone and throws when the reply's `code` is not 0, so callers need not
 * check. What is left in `options` goes to `fetch` as it is.
 */
async function call(path, { token = '', port = PORT, ...options } = {}) {
  const headers = { authorization: `Bearer ${token}`, 'content-type': 'application/json' }
  const reply = await fetch(`http://localhost:${port}/api${path}`, { headers, ...options })
  const { code, message, data } = await reply.json()
  if (code !== 0) throw new Error(`${path}: ${message}`)
  return data
}

/** Sends what is written beside the answer to a new captcha. */
async function send(path, fields, port) {
  // Each call asks for a captcha of its own. The fixed answer fits because `startBackend` sets the
  // same text in `VELMOR_CAPTCHA`.
  const { captchaId } = await call('/common/auth/captcha', { port })
  const body = JSON.stringify({ ...fields, captchaId, captchaCode: 'TEST' })
  return call(path, { method: 'POST', body, port })
}

async function signIn(email, port) {
  const login = { email, password: 'velmor2026' }
  return (await send('/common/auth/email-login', login, port)).token
}

async function signInDealer(phone, port) {
  await send('/common/auth/send-sms-code', { phone }, port)
  // The code is read from the backend's outbox page, from the first `<article` on, so that digits
  // in the page's head are not taken for it. The word boundaries keep the 11 digits of a phone
  // number from matching. Without a match the destructuring throws.
  const outbox = await (await fetch(`http://localhost:${port}/outbox`)).text()
  const [code] = /\b\d{6}\b/.exec(outbox.slice(outbox.indexOf('<article')))
  return (await send('/common/auth/phone-login', { phone, code }, port)).token
}

/** Tells what each first page costs on the full platform, and how many of them cost too much. */
async function countSlowPages() {
  const readersAt = async (port) => {
    const [buyer, dealer] = [await signIn(BUYERS[0], port), await signInDealer(DEALER, port)]
    return { port, tokens: { guest: '', buyer, dealer } }
  }
  const pages = await compareFirstPages(await readersAt(SAMPLE_PORT), await readersAt(PORT))
  // The ratio is rounded to one decimal before it is compared: 4 ms against 20.1 ms gives 5 and
  // passes, 4 ms against 22 ms gives 5.5 and counts as slow.
  const costs = pages.map(({ path, sample, full }) => ({
    'first page': path,
    'ms with sample data': sample.toFixed(1),
    'ms when full': full.toFixed(1),
    times: Number((full / sample).toFixed(1)),
  }))
  console.table(costs)
  const slow = costs.filter(({ times }) => times > LIMIT_TIMES).length
  console.log(`First pages that cost over ${LIMIT_TIMES} times as much when full: ${slow}`)
  return slow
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
    // `once` also rejects on the worker's `error` event, so a thread that breaks down ends the
    // test instead of leaving it waiting.
    const [result] = await once(worker, 'message')
    return result
  })
  // The clients come back grouped by thread, not in their old order. That does no harm, since each
  // record carries its own token and car. The times are sorted for the percentile taken from them
  // later.
  const results = await Promise.all(threads)
  return {
    times: results.flatMap(({ times }) => times).sort((a, b) => a - b),
    clients: results.flatMap(({ clients }) => clients),
  }
}

/** How many carts do not hold what their last answered write has left there. */
async function countLost(clients) {
  // Many clients share a buyer, so each cart is read once per token.
  const carts = new Map()
  for (const token of new Set(clients.map(({ token }) => token)))
    carts.set(token, await call('/user/buyer/v2/cart', { token }))
  // `isInCart` is undefined when a client's last write got no answer. Either state of the cart is
  // right then, and the client is not counted.
  return clients.filter(({ token, car, isInCart }) => {
    const isThere = carts.get(token).list.some(({ itemId }) => itemId === car)
    return isInCart !== undefined && isThere !== isInCart
  }).length
}

await setUp()
await buildWhenChanged()
const folder = mkdtempSync(join(tmpdir(), 'velmor-'))
const [sampleState, state] = [join(folder, 'sample'), join(folder, 'full')]
const running = new Set()

/** Starts the built backend as a process of its own. */
async function startBackend(stateFolder, port = PORT) {
  const settings = { PORT: String(port), VELMOR_STATE: stateFolder, VELMOR_CAPTCHA: 'TEST' }
  const env = { ...process.env, ...settings }
  const backend = spawn(process.execPath, ['dist/backend/main.js'], { env })
  running.add(backend)
  backend.stderr.pipe(process.stderr)
  // The first output is taken as the sign that the backend is ready for requests.
  await once(backend.stdout, 'data')
  return backend
}

/**
 * Without a signal `kill` sends SIGTERM. The process leaves `running` first, so the cleanup at the
 * end does not wait for an exit that has already happened.
 */
async function stop(backend, signal) {
  running.delete(backend)
  backend.kill(signal)
  await once(backend, 'exit')
}

try {
  await stop(await startBackend(sampleState))
  cpSync(sampleState, state, { recursive: true })
  fillState(join(state, 'velmor.db'))
  const [backend, sample] = [
    await startBackend(state),
    await startBackend(sampleState, SAMPLE_PORT),
  ]
  const slowPages = await countSlowPages()
  await stop(sample)

  const tokens = await Promise.all(BUYERS.map((email) => signIn(email)))
  const { list } = await call('/common/vehicles?pageSize=200')
  const cars = list.filter(({ locked }) => !locked).map(({ id }) => id)
  // No two clients may share both buyer and car, or one would undo what the other is checked for.
  // Client 7 gets token 2 and car 1, client 199 token 4 and car 39, so 40 unlocked cars are
  // needed.
  const clients = Array.from({ length: CLIENTS }, (_, index) => ({
    token: tokens[index % tokens.length],
    car: cars[Math.floor(index / tokens.length)],
  }))

  const calm = await browse(clients)
  // With 1000 sorted times this takes index 990, so 99 of 100 are no slower.
  const slow = Math.round(calm.times[Math.floor(calm.times.length * 0.99)])
  const failure = calm.clients.find(({ failure }) => failure)?.failure
  // This has to be counted before the next round, which changes the same carts.
  const lost = await countLost(calm.clients)
  console.log(
    `${CLIENTS} clients, ${calm.times.length} lists and as many cart writes in ${SECONDS - 1} s: ` +
      `99 of 100 lists within ${slow} ms (limit ${LIMIT_MS}), ${lost} writes lost, ${failure ?? 'no failures'}`,
  )

  // SIGKILL leaves the backend no chance to finish anything. The clients catch the broken
  // connection and still report their last answered write; their failures are expected here and do
  // not affect the exit code.
  const [cutOff] = await Promise.all([
    browse(clients),
    wait(2000).then(() => stop(backend, 'SIGKILL')),
  ])
  // It starts on the same folder, and the carts are read with the tokens from before the kill.
  await startBackend(state)
  const lostByKill = await countLost(cutOff.clients)
  console.log(`Killed amid the writes and started again: ${lostByKill} answered writes lost`)
  if (slowPages || slow > LIMIT_MS || failure || lost || lostByKill) process.exitCode = 1
} finally {
  // `stop` removes entries while the loop runs, which a Set allows. The folder goes only after the
  // processes that use it have ended.
  for (const backend of running) await stop(backend)
  rmSync(folder, { recursive: true, force: true })
}
