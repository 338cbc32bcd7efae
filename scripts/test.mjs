import { existsSync, readFileSync } from 'node:fs'
import { ensureBrowser } from './lib/browser.mjs'
import { runTool } from './lib/run.mjs'
import { setUp } from './lib/setup.mjs'

const REPORT = 'node_modules/.velmor/tests.json'

await setUp()
await ensureBrowser()

const checks = [
  ['types of the app', 'vue-tsc', ['-p', 'tsconfig.json']],
  ['types of the backend and the tests', 'tsc', ['-p', 'tsconfig.node.json']],
  ['lint', 'eslint', ['.', '--max-warnings', '0', '--cache', '--cache-location', '.cache/eslint']],
  ['format', 'prettier', ['.', '--check', '--log-level', 'warn']],
]
const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${REPORT}`]

const results = await Promise.all([
  ...checks.map(async ([name, tool, args]) => ({ name, ...(await runTool(tool, args)) })),
  runTool('vitest', ['run', ...reporters]).then((result) => ({ name: 'tests', ...result })),
])

let passed = 0
let failed = 0
for (const { name, code, output } of results) {
  if (code !== 0 || name === 'tests') process.stdout.write(`\n--- ${name}\n${output}`)
  if (name === 'tests') continue
  if (code === 0) passed++
  else failed++
}

const report = existsSync(REPORT) ? JSON.parse(readFileSync(REPORT, 'utf8')) : undefined
passed += report?.numPassedTests ?? 0
failed += report?.numFailedTests ?? 0
// A run that broke off (a file that does not load, an unhandled error) has failed even if no single test did.
if (results.at(-1).code !== 0 && !report?.numFailedTests) failed++

console.log(`\n${passed} passed, ${failed} failed`)
process.exit(failed ? 1 : 0)
