import { ensureBrowser } from './lib/browser.mjs'
import { finish, runCheck, runTests } from './lib/checks.mjs'
import { buildWhenChanged, setUp } from './lib/setup.mjs'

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
results.push(await runTests('browser'))
await build
results.push(await runTests('journeys'))
finish(results)
