import { existsSync, readFileSync, rmSync } from 'node:fs'
import { runTool } from './run.mjs'

/** Runs a tool, and tells what is running and how long it took: all of them take minutes, and print only at the end. */
async function runTold(name, tool, args) {
  console.log(`${name} …`)
  const start = Date.now()
  const result = await runTool(tool, args)
  const seconds = Math.round((Date.now() - start) / 1000)
  console.log(`${name}: ${result.code === 0 ? 'passed' : 'FAILED'} after ${seconds} s`)
  return result
}

/** Runs a tool that says by its exit code whether all is well. Only a failure has something to tell. */
export async function runCheck(name, tool, args) {
  const { code, output } = await runTold(name, tool, args)
  return code === 0
    ? { name, output: '', passed: 1, failed: 0 }
    : { name, output, passed: 0, failed: 1 }
}

/** Runs the tests of one project, or those that the arguments choose of them. */
export async function runTests(project, ...chosen) {
  const name = `${project} tests`
  const report = `node_modules/.velmor/${project}-tests.json`
  rmSync(report, { force: true })
  const { code, output } = await runTold(name, 'vitest', [
    ...['run', '--project', project, '--passWithNoTests', ...chosen],
    ...['--reporter=default', '--reporter=json', `--outputFile.json=${report}`],
  ])
  const found = existsSync(report) ? JSON.parse(readFileSync(report, 'utf8')) : {}
  const { numPassedTests: passed = 0, numFailedTests = 0 } = found
  // A run that broke off (a file that does not load, an unhandled error) has failed even if no single test did.
  const failed = code === 0 ? 0 : Math.max(numFailedTests, 1)
  return { name, output, passed, failed }
}

/**
 * Prints how the checks went and ends the process. Those that failed stand last, where they are seen, and the shortest at
 * the very end: failed tests come with all that passed.
 */
export function finish(results) {
  const order = (a, b) => !!a.failed - !!b.failed || b.output.length - a.output.length
  for (const { name, output, failed } of results.toSorted(order)) {
    if (failed || output) process.stdout.write(`\n--- ${name}\n${output}`)
  }
  const sum = (part) => results.reduce((total, result) => total + result[part], 0)
  const end = `\n${sum('passed')} passed, ${sum('failed')} failed\n`
  // Only when all is written: whoever reads it through a pipe would miss the end.
  process.stdout.write(end, () => process.exit(sum('failed') ? 1 : 0))
}
