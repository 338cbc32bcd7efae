/*
 * Runs request in Node against a small HTTP server on a free local port. The server echoes what it
 * was asked with status 500, except for two paths that never finish, so the tests can check both
 * answers and failures.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { request } from './request'

let server: Server
let origin: string

beforeAll(async () => {
  server = createServer(async (asked, reply) => {
    if (asked.url === '/silent') return
    // The headers and half a body arrive, so fetch resolves and it is the reading of the text that
    // hangs until the deadline aborts it.
    if (asked.url === '/slow-body') return void reply.writeHead(200).write('{"half":')
    const body = (await asked.toArray()).join('')
    const { method, url, headers } = asked
    reply.writeHead(500, { 'X-Auth-Reason': 'frozen' })
    reply.end(JSON.stringify({ method, url, token: headers.authorization, body }))
  })
  // Port 0 lets the system choose a free one, known only once the server listens.
  await new Promise<void>((listening) => server.listen(0, 'localhost', listening))
  origin = `http://localhost:${(server.address() as AddressInfo).port}`
})

afterAll(() => {
  // The two unfinished replies may hold connections open, and close alone would wait for them.
  server.closeAllConnections()
  server.close()
})

test('any status is an answer, and a DELETE carries its body', async () => {
  const answer = await request({
    url: `${origin}/device?lang=ru`,
    method: 'DELETE',
    json: { clientId: 'ж' },
    headers: { Authorization: '' },
  })
  expect(answer).toMatchObject({ status: 500, headers: { 'x-auth-reason': 'frozen' } })
  // The empty token shows that an empty header is sent, not dropped.
  expect('body' in answer && JSON.parse(answer.body)).toEqual({
    method: 'DELETE',
    url: '/device?lang=ru',
    token: '',
    body: '{"clientId":"ж"}',
  })
})

test.each([
  ['no answer in time', '/silent', {}],
  ['an answer that stops half-way', '/slow-body', {}],
  ['a header that cannot be sent', '/', { headers: { Authorization: 'ж' } }],
])('%s is a failure with a text', async (_, path, options) => {
  const failure = await request({ url: origin + path, timeout: 200, ...options })
  expect(failure).toEqual({ error: expect.stringMatching(/./) })
})

test('an address where nobody listens is a failure with a text', async () => {
  expect(await request({ url: 'http://localhost:1/' })).toEqual({
    error: expect.stringMatching(/./),
  })
})
