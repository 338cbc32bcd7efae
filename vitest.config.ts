import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import { findBrowser } from './scripts/lib/browser.mjs'

const browserTests = 'src/**/*.browser.test.ts'

export default defineConfig({
  test: {
    projects: [
      {
        extends: './vite.config.ts',
        test: {
          name: 'unit',
          include: ['{src,backend,vite,scripts}/**/*.test.ts'],
          exclude: [browserTests],
          // A busy machine takes its time for the first backend of a file.
          testTimeout: 120_000,
          expect: { poll: { timeout: 20_000 } },
        },
      },
      {
        extends: './vite.config.ts',
        // Found only while the tests run, they would reload the page under them.
        optimizeDeps: { include: ['vue', 'embla-carousel'] },
        test: {
          name: 'browser',
          include: [browserTests],
          // Long enough for a crowded machine, as those of the journeys are.
          testTimeout: 60_000,
          expect: { poll: { timeout: 20_000 } },
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({
              launchOptions: {
                executablePath: findBrowser(),
                args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
              },
              contextOptions: {
                hasTouch: true,
                permissions: ['camera', 'microphone'],
                // No page asks for them: without them requests go unintercepted between two files, mocks with them.
                httpCredentials: { username: '', password: '' },
              },
            }),
            viewport: { width: 390, height: 844 },
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        extends: './vite.config.ts',
        test: {
          name: 'journeys',
          include: ['tests/journeys/**/*.test.ts'],
          globalSetup: 'tests/journeys/setup.ts',
          // Loading the backend takes longer than most journeys, so that files share it.
          isolate: false,
          testTimeout: 300_000,
          hookTimeout: 300_000,
          expect: { poll: { timeout: 60_000 } },
        },
      },
    ],
  },
})
