import { existsSync, readFileSync, rmSync } from 'node:fs'
import { ensureBrowser } from './lib/browser.mjs'
import { runTool } from './lib/run.mjs'
import { setUp } from './lib/setup.mjs'

await setUp()
await ensureBrowser()

const checks = [
  ['types of the app', 'vue-tsc', ['-p', 'tsconfig.json']],
  ['types of the backend and the tests', 'tsc', ['-p', 'tsconfig.node.json']],
  ['lint', 'eslint', ['.', '--max-warnings', '0', '--cache', '--cache-location', '.cache/eslint']],
  ['format', 'prettier', ['.', '--check', '--log-level', 'warn']],
]

/** The checks side by side, then what needs a browser, one after the other: a crowded machine makes it stumble. */
const unitTests = runTests('unit')
const results = await Promise.all(
  checks.map(async ([name, tool, args]) => {
    const { code, output } = await runTool(tool, args)
    return { name, output, passed: code === 0 ? 1 : 0, failed: code === 0 ? 0 : 1 }
  }),
)
results.push(await unitTests, await runTests('browser'), await runTests('journeys'))

/** Runs the tests of one project. */
async function runTests(project) {
  const report = `node_modules/.velmor/${project}-tests.json`
  rmSync(report, { force: true })
  const { code, output } = await runTool('vitest', [
    ...['run', '--project', project],
    ...['--reporter=default', '--reporter=json', `--outputFile.json=${report}`],
  ])
  const found = existsSync(report) ? JSON.parse(readFileSync(report, 'utf8')) : {}
  const { numPassedTests: passed = 0, numFailedTests = 0 } = found
  // A run that broke off (a file that does not load, an unhandled error) has failed even if no single test did.
  const failed = code === 0 ? 0 : Math.max(numFailedTests, 1)
  return { name: `${project} tests`, output, passed, failed }
}

for (const { name, output, failed } of results) {
  if (failed || name.endsWith('tests')) process.stdout.write(`\n--- ${name}\n${output}`)
}
const sum = (part) => results.reduce((total, result) => total + result[part], 0)
console.log(`\n${sum('passed')} passed, ${sum('failed')} failed`)
process.exit(sum('failed') ? 1 : 0)
