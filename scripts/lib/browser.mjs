import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { run } from './run.mjs'

/** A Chromium that has no window, and opens a page with less than half the work. */
const WINDOWLESS = 'chromium-headless-shell'
const NAMES = [
  WINDOWLESS,
  ...['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'],
]

/** The Chromium that the tests use: the one named in CHROMIUM_PATH, or on PATH; undefined leaves it to Playwright. */
export function findBrowser() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH
  const folders = (process.env.PATH ?? '').split(delimiter)
  return NAMES.flatMap((name) => folders.map((folder) => join(folder, name))).find(existsSync)
}

/** Makes sure that a Chromium and the fonts of the three languages are there, installing them where that is possible. */
export async function ensureBrowser() {
  if (findBrowser()) return
  const { chromium } = await import('playwright')
  if (existsSync(chromium.executablePath())) return

  console.log('Installing a browser for the tests …')
  const debianRoot = process.getuid?.() === 0 && existsSync('/etc/debian_version')
  if (debianRoot) {
    run('apt-get', ['update', '-qq'])
    run('apt-get', [
      ...['install', '-y', '-qq', '--no-install-recommends'],
      ...[WINDOWLESS, 'fonts-roboto', 'fonts-noto-cjk', 'fonts-noto-color-emoji'],
    ])
  } else {
    run('npx', ['playwright', 'install', 'chromium'])
  }
}
