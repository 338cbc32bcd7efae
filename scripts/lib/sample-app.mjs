import { setTimeout as wait } from 'node:timers/promises'
import { chromium } from 'playwright'
import { runnerImport } from 'vite'
import { findBrowser } from './browser.mjs'
import { AGREED, sessionOf } from './kept-storage.mjs'

const QUIET_MS = 700
const MOST_WAITS = 200
const PICTURE = '<svg xmlns="http://www.w3.org/2000/svg" width="4" height="3"/>'
const PHONE = {
  reducedMotion: 'reduce',
  viewport: { width: 390, height: 844 },
  isMobile: true,
  hasTouch: true,
}

const load = async (file) => (await runnerImport(file)).module

/** The built app with the sample data, and a clock that stands still, so that a page reads the same each time. */
export async function startSampleApp() {
  const { createBackend } = await load('./backend/server.ts')
  const { standingClock } = await load('./backend/core/clock.ts')
  const { createTokens } = await load('./backend/accounts/sessions.ts')
  const { server, backend } = await createBackend({
    stateFolder: undefined,
    clock: standingClock(Date.now()),
    appFolder: `${process.cwd()}/dist/app`,
  })
  const origin = await server.listen({ port: 0, host: 'localhost' })
  const browser = await chromium.launch({ executablePath: findBrowser() })

  function tokensOf(contact) {
    const sql = 'select id from users where :contact in (email, phone)'
    return createTokens(backend, backend.db.one(sql, { contact }).id)
  }

  return {
    /** The id of the first entry of one of somebody's lists. */
    async firstId(contact, list) {
      const headers = { authorization: `Bearer ${tokensOf(contact).token}` }
      const reply = await server.inject({ url: `/api${list}`, headers })
      const [first] = reply.json().data?.list ?? []
      if (!first) throw new Error(`There is nothing at ${list}`)
      return first.id
    },

    /** A new phone at a page, once that has all it asked for; `onCall` may answer a call of the API itself. */
    async open(contact, path, onCall = () => undefined) {
      const kept = { ...AGREED, ...sessionOf(tokensOf(contact)) }
      const localStorage = Object.entries(kept).map(([name, value]) => ({ name, value }))
      const storageState = { cookies: [], origins: [{ origin, localStorage }] }
      const context = await browser.newContext({ ...PHONE, storageState })
      // The app forgives a lost network in its first 30 s: they are over as soon as its code has run.
      await context.addInitScript(() => {
        const { now } = Date
        addEventListener('DOMContentLoaded', () => (Date.now = () => now() + 31_000))
      })
      await context.route('**/files/**', (route) =>
        route.fulfill({ body: PICTURE, contentType: 'image/svg+xml' }),
      )

      const calls = new Set()
      const underWay = new Set()
      let lastAt = 0
      await context.route('**/api/**', (route) => {
        const request = route.request()
        const call = `${request.method()} ${request.url().split('/api')[1]}`
        calls.add(call)
        underWay.add(request)
        return onCall(call, route) ?? route.continue()
      })
      const end = (request) => underWay.delete(request) && (lastAt = Date.now())
      context.on('requestfinished', end).on('requestfailed', end)
      async function settle() {
        lastAt = Date.now()
        for (let waits = 0; waits < MOST_WAITS; waits++) {
          if (underWay.size === 0 && Date.now() - lastAt > QUIET_MS) return
          await wait(50)
        }
      }

      const page = await context.newPage()
      await page.goto(`${origin}/#${path}`)
      const top = page.locator('.page:not(.page--leaving)').last()
      await top.waitFor()
      await settle()
      return { page, top, calls, settle, close: () => context.close() }
    },

    async close() {
      await browser.close()
      await server.close()
    },
  }
}
