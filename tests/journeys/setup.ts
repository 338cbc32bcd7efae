import { chromium } from 'playwright'
import { createServer } from 'vite'
import type { TestProject } from 'vitest/node'
import { findBrowser } from '../../scripts/lib/browser.mjs'
import { buildWhenChanged } from '../../scripts/lib/setup.mjs'

declare module 'vitest' {
  interface ProvidedContext {
    browserEndpoint: string
    testPagesUrl: string
  }
}

/**
 * A full Chromium makes pages of its own for the address bar of every window, which take as long as the app and are never
 * seen here. The list stands in place of Playwright's, so that it also names what tests need of that one.
 */
const NOT_NEEDED = [
  ...['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'WebUIOmniboxFullPopup'],
  ...['HttpsUpgrades', 'PaintHolding', 'ThirdPartyStoragePartitioning'],
  ...['AvoidUnnecessaryBeforeUnloadCheckSync', 'DestroyProfileOnBrowserClose'],
  ...['MediaRouter', 'OptimizationHints', 'PreconnectToSearch', 'AimEnabled'],
]

/** Builds the app, and lends all journeys one browser and the server of the platform's test pages. */
export default async function setup(project: TestProject) {
  const [browser, pages] = await Promise.all([
    chromium.launchServer({
      executablePath: findBrowser(),
      args: [
        // Few pictures a second: drawn without a graphics card, video calls would take the time that others ring.
        '--use-fake-device-for-media-stream=fps=5',
        // Without a window nobody can be asked for the camera.
        '--use-fake-ui-for-media-stream',
        // Without a network, two windows of one machine find each other only so.
        '--allow-loopback-in-peer-connection',
        `--disable-features=${NOT_NEEDED.join()}`,
      ],
    }),
    createServer({
      // A file that is written meanwhile, by a build or an editor, must not reload the page under a test.
      server: { port: 0, hmr: false, watch: null },
      logLevel: 'error',
    }).then((server) => server.listen()),
    buildWhenChanged(),
  ])
  project.provide('browserEndpoint', browser.wsEndpoint())
  project.provide('testPagesUrl', `${pages.resolvedUrls!.local[0]}tests/pages/index.html`)
  return () => Promise.all([browser.close(), pages.close()])
}
