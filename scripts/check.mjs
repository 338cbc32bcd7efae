/*
 * Checks the work since the branch left main: types for the whole project, lint, format and tests
 * by what changed since that commit. Results gather in one list, from which finish prints the
 * totals and sets the exit code.
 */
import { execFileSync } from 'node:child_process'
import { ensureBrowser } from './lib/browser.mjs'
import { finish, runCheck, runTests } from './lib/checks.mjs'
import { setUp } from './lib/setup.mjs'

await setUp()
await ensureBrowser()

const git = (...args) => execFileSync('git', args, { encoding: 'utf8' }).trim()
const filesOf = (list) => list.split('\n').filter(Boolean)

const hasMain = git('branch', '--list', 'main')
/** Where this branch left main; on main itself, and where there is none, that is the last commit. */
const base = hasMain ? git('merge-base', 'HEAD', 'main') : git('rev-parse', 'HEAD')
/**
 * Committed, staged and unstaged changes come from the diff, without deleted files, which no tool
 * could open; new untracked files come from ls-files.
 */
const files = [
  ...filesOf(git('diff', '--name-only', '--diff-filter=d', base)),
  ...filesOf(git('ls-files', '--others', '--exclude-standard')),
]
const code = files.filter((file) => /\.(ts|vue|css|js|mjs)$/.test(file))
const journeys = files.filter((file) => /^tests\/journeys\/.+\.test\.ts$/.test(file))

const results = await Promise.all([
  runCheck('types of the app', 'vue-tsc', ['-p', 'tsconfig.json']),
  runCheck('types of the backend and the tests', 'tsc', ['-p', 'tsconfig.node.json']),
  ...(code.length
    ? [runCheck('lint', 'eslint', ['--max-warnings', '0', '--no-warn-ignored', ...code])]
    : []),
  ...(files.length
    ? [runCheck('format', 'prettier', ['--check', '--ignore-unknown', ...files])]
    : []),
  runTests('unit', '--changed', base),
])
// Starts only once the parallel checks have ended.
results.push(await runTests('browser', '--changed', base))
if (journeys.length) results.push(await runTests('journeys', ...journeys))
finish(results)
