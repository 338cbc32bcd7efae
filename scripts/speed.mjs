/*
 * Measures how fast the built app feels on a phone with a slowed processor, and prints the median
 * of several runs beside a limit. A backend with a fresh state folder serves all measurements, and
 * each run opens a new browser context, so nothing is cached from the run before. The clocks run
 * inside the page, which keeps the round trips to this script out of the figures. A value above
 * its limit is marked in the output and does not change the exit code.
 */
import { spawn } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from 'playwright'
import { findBrowser } from './lib/browser.mjs'
import { AGREED } from './lib/kept-storage.mjs'
import { buildWhenChanged, setUp } from './lib/setup.mjs'

const PORT = 5188
const RUNS = 5
const SLOWDOWN = 4
/**
 * Latency is in milliseconds and throughput in bytes per second: 10 Mbit/s divided by 8 gives
 * 1,250,000.
 */
const LINE = { latency: 20, downloadThroughput: (10 * 1e6) / 8, uploadThroughput: (10 * 1e6) / 8 }
const SHELL = '/pages/buyer/shell/shell'
const USED_CARS = '/pages/buyer/vehicle/list-used/list-used'
const ROWS = 500

await setUp()
await buildWhenChanged()
const state = mkdtempSync(join(tmpdir(), 'velmor-'))
const app = spawn(process.execPath, ['dist/backend/main.js'], {
  env: { ...process.env, PORT: String(PORT), VELMOR_STATE: state },
})
await new Promise((resolve) => app.stdout.once('data', resolve))
const browser = await chromium.launch({ executablePath: findBrowser() })

/** A new phone with a slow processor and, where asked for, a slow line. */
async function openPhone({ stored = {}, slowLine = false } = {}) {
  // The storage is filled before the first page loads, so the app finds it at its start. It
  // belongs to one origin, which must be the address that the pages are opened at.
  const localStorage = Object.entries(stored).map(([name, value]) => ({ name, value }))
  const origin = `http://localhost:${PORT}`
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    storageState: { cookies: [], origins: [{ origin, localStorage }] },
  })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
  if (slowLine) await devtools.send('Network.emulateNetworkConditions', { offline: false, ...LINE })
  return page
}

/** Milliseconds from opening an address until something is painted, and the script that came before it. */
async function firstPicture(path, selector, stored) {
  const page = await openPhone({ stored, slowLine: true })
  await page.addInitScript((wanted) => {
    // What is there when a frame begins is painted by that frame.
    const look = () => {
      // Frame callbacks run before their frame is painted. The timeout lets the painting go first,
      // and only then is the clock read.
      if (!document.querySelector(wanted)) return requestAnimationFrame(look)
      setTimeout(() => console.log('shown', performance.now()))
    }
    requestAnimationFrame(look)
  }, selector)
  // The page says it by itself: asked for it, the slowed processor would have to answer in between.
  const told = page.waitForEvent('console', (message) => message.text().startsWith('shown'))
  // `commit` returns as soon as the navigation has begun to load its document; the console message
  // tells the rest. Its number counts from the start of the navigation, so "shown 812.4" means
  // 812.4 ms.
  await page.goto(`http://localhost:${PORT}/#${path}`, { waitUntil: 'commit' })
  const shownAt = Number((await told).text().split(' ')[1])
  // `responseEnd` runs on the same clock as `shownAt`, so only files that were complete by then
  // count. `encodedBodySize` is the size as sent, after compression and without headers.
  const script = await page.evaluate((limit) => {
    const loaded = performance
      .getEntriesByType('resource')
      .filter((file) => file.responseEnd < limit)
    const scripts = loaded.filter((file) => file.name.endsWith('.js'))
    return scripts.reduce((sum, file) => sum + file.encodedBodySize, 0)
  }, shownAt)
  await page.context().close()
  return { ms: shownAt, kb: script / 1024 }
}

/**
 * Any content directly in the scroller will do, except the placeholder of a page that is still
 * loading.
 */
const ANY_PICTURE = '.page__scroller > :not(.plain-page--loading)'

/** Milliseconds from a tap on a used car until its page has painted something. */
async function pageChange(selector) {
  const page = await openPhone({ stored: AGREED })
  // It comes while the app is idle.
  const code = page.waitForResponse(/detail-used.*\.js$/)
  await page.goto(`http://localhost:${PORT}/#${SHELL}`)
  const card = page.locator('.vehicle-card', { hasText: 'Used' }).first()
  await card.waitFor()
  // The page's code is here before the tap, so the figure leaves out its download.
  await code
  await page.waitForTimeout(1000)
  // Asked for before the tap, since the asking takes time of the page's own.
  const taking = page.evaluate(
    (wanted) =>
      new Promise((resolve) => {
        // A capturing listener on the window runs before the handlers of the card, so the time
        // includes the work that the app does on the tap.
        const onTap = () => {
          const tapped = performance.now()
          const look = () => {
            // The opened page is looked for as the second one, since the page with the card stays
            // the first and would match as well.
            const shown = document.querySelector(`.page:nth-child(2) ${wanted}`)
            if (!shown) return requestAnimationFrame(look)
            setTimeout(() => resolve(performance.now() - tapped))
          }
          requestAnimationFrame(look)
        }
        addEventListener('click', onTap, { capture: true, once: true })
      }),
    selector,
  )
  await card.tap()
  const ms = await taking
  await page.context().close()
  return { ms }
}

/** The longest frame while a long list is flung from its start to its end. */
async function longList() {
  const page = await openPhone({ stored: AGREED })
  await page.route(/\/api\/common\/vehicles\?/, async (route) => {
    const reply = await (await route.fetch()).json()
    const { list } = reply.data
    // The entries of the real reply are repeated up to 500 rows, each with an id of its own: of 20
    // entries, row 27 repeats entry 7 as 100027. `total` is set to match, so the list counts as
    // complete.
    const rows = Array.from({ length: ROWS }, (_, index) => ({
      ...list[index % list.length],
      id: 100_000 + index,
    }))
    await route.fulfill({ json: { ...reply, data: { ...reply.data, list: rows, total: ROWS } } })
  })
  await page.goto(`http://localhost:${PORT}/#${USED_CARS}`)
  await page
    .locator('.vehicle-card')
    .nth(ROWS - 1)
    .waitFor({ state: 'attached' })
  await page.waitForTimeout(3000)
  const ms = await page.evaluate(async () => {
    const last = [...document.querySelectorAll('.vehicle-card')].at(-1)
    let scroller = last
    // Climbs from the last card to the first ancestor whose content is taller than its box; the
    // extra pixel allows for rounding.
    while (scroller.scrollHeight <= scroller.clientHeight + 1) scroller = scroller.parentElement
    let longest = 0
    let before = await new Promise(requestAnimationFrame)
    for (let step = 0; step < 300; step++) {
      // 300 steps of 60 pixels make 18,000 at most; at the end of the list the browser holds
      // `scrollTop` at its limit.
      scroller.scrollTop += 60
      const now = await new Promise(requestAnimationFrame)
      // Both values are frame timestamps, so a dropped frame shows as a longer gap. At 60 Hz a
      // frame takes about 16.7 ms, and the limit of 34 ms lets one be missed.
      longest = Math.max(longest, now - before)
      before = now
    }
    return longest
  })
  await page.context().close()
  return { ms }
}

/**
 * Sorts the array it is given in place, which is harmless for the fresh one from `measure`. Of 5
 * values it takes index 2.
 */
const median = (values) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]

/**
 * The keys of `limits` choose which fields of the results are reported, so `once` must return each
 * of them. The runs follow one another, as they would slow each other down side by side. The
 * median is rounded before it is compared: 150.4 passes a limit of 150.
 */
async function measure(name, limits, once) {
  const results = []
  for (let run = 0; run < RUNS; run++) results.push(await once())
  const found = Object.keys(limits).map((unit) => {
    const value = Math.round(median(results.map((result) => result[unit])))
    return `${value} ${unit} of ${limits[unit]}${value > limits[unit] ? ' (too much)' : ''}`
  })
  console.log(`${name}: ${found.join(', ')}`)
}

try {
  console.log(`Processor slowed ${SLOWDOWN} times, the middle one of ${RUNS} runs`)
  await measure('First visit, consent card', { ms: 1500 }, () => firstPicture('', '.consent-card'))
  await measure('First cars without a cache', { ms: 1100, kb: 130 }, () =>
    firstPicture('', '.vehicle-card', AGREED),
  )
  await measure('Page change', { ms: 150 }, () => pageChange(ANY_PICTURE))
  await measure('Used car with its texts', { ms: 300 }, () => pageChange('.detail-head__name'))
  await measure(`Longest frame in a list of ${ROWS}`, { ms: 34 }, longList)
} finally {
  await browser.close()
  app.kill()
  rmSync(state, { recursive: true, force: true })
}
