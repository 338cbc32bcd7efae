import { ensureBrowser } from './lib/browser.mjs'
import { finish, runCheck, runTests } from './lib/checks.mjs'
import { buildWhenChanged, setUp } from './lib/setup.mjs'

/** A browser on a crowded machine may stumble. Such a test is marked "retry" in the output and is to be mended. */
const SECOND_TRY = '--retry=1'

await setUp()
await ensureBrowser()

// The journeys need the built app. When it does not build, they say why.
const build = buildWhenChanged().catch(() => {})

// The checks side by side, then what needs a browser, one after the other: a crowded machine makes it stumble.
const results = await Promise.all([
  runCheck('types of the app', 'vue-tsc', ['-p', 'tsconfig.json']),
  runCheck('types of the backend and the tests', 'tsc', ['-p', 'tsconfig.node.json']),
  runCheck('lint', 'eslint', [
    ...['.', '--max-warnings', '0', '--cache', '--cache-location', '.cache/eslint'],
  ]),
  runCheck('format', 'prettier', ['.', '--check', '--log-level', 'warn']),
  runTests('unit'),
])
results.push(await runTests('browser', SECOND_TRY))
await build
results.push(await runTests('journeys', SECOND_TRY))
finish(results)
