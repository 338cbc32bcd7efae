/*
 * Checks the domains as a whole. One test holds the routes they declare against the calls named in
 * the sources under src/api, which are read as text. The other starts a world, empties the rights
 * of one member of staff and sends a request to each dealer route, to learn which of them answer
 * with something other than 403.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { API } from './core/http'
import { STAFF } from './dealers/sample-data'
import { domains } from './domains'
import { startWorld } from './testing/world'

const TABLES = 'src/api'

/** The names of all calls, as the tables of the API write them: 'GET /common/vehicles': … Writes stand in two. */
const names = readdirSync(TABLES)
  .filter((file) => !file.endsWith('.test.ts'))
  .flatMap((file) =>
    [...readFileSync(`${TABLES}/${file}`, 'utf8').matchAll(/^ {2}'([A-Z]+ \/\S+)': /gm)].map(
      ([, name]) => name!,
    ),
  )

test('every call of the API is answered, once', () => {
  // Repeated names are taken out of the expected list alone, so a route that two domains declare
  // makes this list longer and fails the test.
  const answered = domains.flatMap(({ routes = [] }) =>
    routes.map(({ method, path }) => `${method} ${path}`),
  )
  // A route is typed by the tables, so that a name which is missed here shows as well.
  expect(answered.sort()).toEqual([...new Set(names)].sort())
})

test('staff without rights read what their shop shows and sells, and no more', async () => {
  const { server, backend, tokensOf } = await startWorld()
  const { phone } = STAFF[0]!
  backend.db.run("update users set permissions = '[]' where phone = :phone", { phone })
  const headers = { authorization: `Bearer ${tokensOf(phone).token}` }
  const file = new FormData()
  file.set('file', new Blob(['%PDF-1.4']), 'licence.pdf')
  const allowed: string[] = []
  for (const { method, path, upload } of domains.flatMap(({ routes = [] }) => routes)) {
    if (!path.startsWith('/user/dealer/')) continue
    const url = API + path.replace(':documentType', 'CONTRACT').replace(':id', '1')
    const reply = await server.inject({ method, url, headers, ...(upload && { payload: file }) })
    // Only the code 403 in the reply's body counts as a refusal. Requests go out with no body or
    // just the file, so an answer such as 400 or 404 still puts the route among the allowed ones.
    if (reply.json().code !== 403) allowed.push(`${method} ${path}`)
  }
  expect(allowed.sort()).toEqual([
    'GET /user/dealer/certification',
    'GET /user/dealer/dashboard',
    'GET /user/dealer/shop',
    'GET /user/dealer/v2/service-products',
    'GET /user/dealer/vehicles',
    'GET /user/dealer/vehicles/:id',
    'POST /user/dealer/certification',
  ])
})
