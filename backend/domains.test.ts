import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { domains } from './domains'

const API = 'src/api'

/** The names of all calls, as the tables of the API write them: 'GET /common/vehicles': … Writes stand in two. */
const names = readdirSync(API)
  .filter((file) => !file.endsWith('.test.ts'))
  .flatMap((file) =>
    [...readFileSync(`${API}/${file}`, 'utf8').matchAll(/^ {2}'([A-Z]+ \/\S+)': /gm)].map(
      ([, name]) => name!,
    ),
  )

test('every call of the API is answered, once', () => {
  const answered = domains.flatMap(({ routes = [] }) =>
    routes.map(({ method, path }) => `${method} ${path}`),
  )
  // A route is typed by the tables, so that a name which is missed here shows as well.
  expect(answered.sort()).toEqual([...new Set(names)].sort())
})
