import {
  chromium,
  type Browser,
  type BrowserContextOptions,
  type FrameLocator,
  type Locator,
  type Page,
} from 'playwright'
import { inject, onTestFinished } from 'vitest'
import { keepToasts } from './toasts'

export const PHONE: BrowserContextOptions = {
  // Pages change at once, so that a test never meets the one that is on its way out.
  reducedMotion: 'reduce',
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 1,
  isMobile: true,
  hasTouch: true,
  permissions: ['camera', 'microphone'],
}

export const DESKTOP: BrowserContextOptions = { viewport: { width: 1280, height: 900 } }

let browser: Promise<Browser> | undefined

/** A new visitor's browser, with storage of its own, at an address; it is closed with the test. */
export async function visit(url: string, options: BrowserContextOptions = PHONE): Promise<Page> {
  browser ??= chromium.connect(inject('browserEndpoint'))
  const context = await (await browser).newContext(options)
  onTestFinished(async () => {
    // A request that a test still holds back is no failure of the test.
    await Promise.all(context.pages().map((page) => page.unrouteAll({ behavior: 'ignoreErrors' })))
    await context.close()
  })
  // Long enough for a crowded machine.
  context.setDefaultTimeout(60_000)
  await keepToasts(context)
  const page = await context.newPage()
  await page.goto(url)
  return page
}

/** What a person can reach: the page on top, without those that it covers. */
export const onTop = (page: Page | FrameLocator): Locator =>
  page.locator('.page:not(.page--leaving)').last()
