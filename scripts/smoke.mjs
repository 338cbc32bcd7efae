/*
 * Runs the start script as a child process on a free port with an empty state folder, and waits
 * until its output names that port. Chromium then opens the app, agrees to the consent card and
 * waits for the list of picks. An error at any step passes through the cleanup and ends the script
 * with a failing exit code.
 */
import { spawn } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from 'playwright'
import { findBrowser } from './lib/browser.mjs'
import { freePort } from './lib/free-port.mjs'

// Starts the app as a newcomer does and waits for its first screen in a browser. Silent when all is well.

const START_LIMIT_MS = 120_000

const port = await freePort()
const state = mkdtempSync(join(tmpdir(), 'velmor-'))
const app = spawn(process.execPath, ['scripts/start.mjs'], {
  env: { ...process.env, PORT: String(port), VELMOR_STATE: state },
  stdio: ['ignore', 'pipe', 'inherit'],
})
const browser = await chromium.launch({ executablePath: findBrowser() })
try {
  await new Promise((resolve, reject) => {
    app.stdout.on('data', (text) => String(text).includes(`:${port}`) && resolve())
    app.on('exit', (code) => reject(new Error(`The app ended with code ${code}`)))
    // `unref` keeps this timer from holding the process open for the rest of the two minutes once
    // all is done.
    setTimeout(() => reject(new Error('The app did not start in time')), START_LIMIT_MS).unref()
  })
  // The locale matters, as the button and the heading are looked up by their English texts.
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, locale: 'en-US' })
  page.setDefaultTimeout(START_LIMIT_MS)
  await page.goto(`http://localhost:${port}`)
  await page.getByRole('button', { name: 'Agree', exact: true }).click()
  await page.getByText('Popular picks').waitFor()
} finally {
  await browser.close()
  app.removeAllListeners('exit')
  app.kill()
  rmSync(state, { recursive: true, force: true })
}
