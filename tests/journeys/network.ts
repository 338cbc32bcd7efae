import type { Page, Route } from 'playwright'

// The line of one phone; the others keep theirs.

/** Cuts the line: what is asked for fails, and what others send waits. */
export const cutNetwork = (page: Page) => page.context().setOffline(true)

export const restoreNetwork = (page: Page) => page.context().setOffline(false)

/** Makes every answer come later by so many milliseconds, at the speed of a bad mobile network. */
export async function slowNetwork(page: Page, latency: number) {
  const devtools = await page.context().newCDPSession(page)
  const speed = { downloadThroughput: 60_000, uploadThroughput: 30_000 }
  await devtools.send('Network.emulateNetworkConditions', { offline: false, latency, ...speed })
}

/** Holds back the answers to an address until the function that this gives is called. */
export async function holdAnswers(page: Page, address: string) {
  let goOn!: () => void
  const released = new Promise<void>((resolve) => (goOn = resolve))
  await page.route(address, async (route) => {
    await released
    await route.continue()
  })
  return goOn
}

/** The next write to the path gets through, but its reply finds no network. */
export async function loseReply(page: Page, path: string) {
  let isLost = false
  await page.route(`**${path}*`, async (route) => {
    if (isLost || route.request().method() === 'GET') return route.continue()
    isLost = true
    await route.fetch()
    await route.abort()
  })
}

/**
 * Loses all calls but those to this path and those of the sign-in, until the function that this gives is called: what the
 * app asks by itself does not find out before its user does.
 */
export async function letOnly(page: Page, path: string) {
  const isOther = ({ pathname }: URL) =>
    pathname.startsWith('/api/') &&
    !pathname.includes(path) &&
    !/\/auth\/(refresh|captcha)/.test(pathname)
  const lose = (route: Route) => route.abort()
  await page.route(isOther, lose)
  // What was asked for before is answered first.
  const asked = await page.requests()
  await Promise.all(asked.map((request) => request.response()))
  return () => page.unroute(isOther, lose)
}
