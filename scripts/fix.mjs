import { finish, runCheck } from './lib/checks.mjs'
import { setUp } from './lib/setup.mjs'

await setUp()

// One after the other, as both write the same files; what lint cannot mend keeps nothing from being formatted.
finish([
  await runCheck('lint', 'eslint', ['.', '--fix', '--max-warnings', '0']),
  await runCheck('format', 'prettier', ['.', '--write', '--log-level', 'warn']),
])
