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

/** Builds the app, and lends all journeys one browser and the server of the platform's test pages. */
export default async function setup(project: TestProject) {
  const [browser, pages] = await Promise.all([
    chromium.launchServer({
      executablePath: findBrowser(),
      args: ['--use-fake-device-for-media-stream'],
    }),
    createServer({ server: { port: 0 }, logLevel: 'error' }).then((server) => server.listen()),
    buildWhenChanged(),
  ])
  project.provide('browserEndpoint', browser.wsEndpoint())
  project.provide('testPagesUrl', `${pages.resolvedUrls!.local[0]}tests/pages/index.html`)
  return () => Promise.all([browser.close(), pages.close()])
}
