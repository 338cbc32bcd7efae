/*
 * Checks promises that the backend keeps as a whole: state and plans outlive a restart, trouble
 * with storing neither loses a plan nor stops readers, a refused change is rolled back, and odd
 * input, crowding or a broken-off upload still leads to a proper reply. Most tests start a world
 * of their own and call routes as signed-in users. Those about headers, connections or raw bytes
 * talk to the server directly. Planned events are brought on by passTime or pass, so no test has
 * to wait for them.
 */
import { randomUUID } from 'node:crypto'
import { mkdtempSync, rmSync } from 'node:fs'
import { connect, type AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { gunzipSync } from 'node:zlib'
import { expect, onTestFinished, test, vi } from 'vitest'
import { createTokens } from '../accounts/sessions'
import { createBackend } from '../server'
import { BUYER, car, expectStatus, order } from '../testing/trade'
import { startWorld } from '../testing/world'
import { standingClock } from './clock'
import { openDatabase } from './database'
import { passTime } from './later'
import { STATE_FILE } from './state'
import { callAs } from '../accounts/call-as'

test('a restart forgets nothing, what was planned included', async () => {
  const stateFolder = mkdtempSync(join(tmpdir(), 'velmor-state-'))
  const clock = standingClock()
  const buyer = 1
  const first = await createBackend({ stateFolder, clock })
  const { token } = createTokens(first.backend, buyer)
  const params = { id: 1006 }
  const body = { parentId: 0, content: 'Hello' }
  callAs(first.backend, buyer, 'POST /common/vehicles/:id/comments', { params, body })
  await first.server.close()

  const second = await createBackend({ stateFolder, clock })
  // The token comes from the first backend, so the second can only accept it if sessions and the
  // secret were kept in the state folder.
  const headers = { authorization: `Bearer ${token}` }
  const me = await second.server.inject({ url: '/api/common/auth/me', headers })
  expect(me.json().data.userId).toBe(buyer)
  passTime(second.backend, 60)
  const { list } = callAs(second.backend, buyer, 'GET /common/vehicles/:id/comments', { params })
  // The reply was planned before the restart and came due in the second backend. The pattern [{}]
  // asks for exactly one reply, whatever it says.
  expect(list[0]).toMatchObject({ content: 'Hello', replies: [{}] })
  await second.server.close()
  rmSync(stateFolder, { recursive: true })
})

test('what was planned for a time at which the disk was full happens once there is room', async () => {
  const { backend, pass, signIn } = await startWorld()
  const { db } = backend
  const failures = vi.spyOn(console, 'error').mockImplementation(() => {})
  // Registered as a clean-up so that console.error is restored even when an expectation below
  // fails.
  onTestFinished(() => failures.mockRestore())
  const id = await order(signIn(BUYER), car())
  // A random key makes each row a new one, so every insert takes up more room.
  const fill = () => db.run("insert into answers values (:key, '', 0)", { key: randomUUID() })
  const pages = db.one<{ page_count: number }>('pragma page_count')!.page_count
  // The file may not grow beyond the pages it has now. The inserts use up what is free in them,
  // until SQLite reports that the database is full, which is also what ends the endless loop.
  db.script(`pragma max_page_count = ${pages}`)
  expect(() => {
    for (;;) fill()
  }).toThrow('full')

  // The step that moves the order on comes due here but cannot be stored, so the order has to stay
  // where it was.
  pass(60)
  await expectStatus(signIn(BUYER), id, 'PENDING_PAYMENT')
  // Twice the pages give room again, and a short wait is enough for the failed step to be tried
  // once more.
  db.script(`pragma max_page_count = ${pages * 2}`)
  pass(1)
  await expectStatus(signIn(BUYER), id, 'PENDING_CONTRACT')
})

test('people can read while nothing can be stored', async () => {
  const { backend, signIn } = await startWorld()
  const reader = signIn('timur@example.com')
  const other = openDatabase(join(backend.settings.stateFolder!, STATE_FILE))
  // This takes SQLite's write lock on a second connection without changing anything: others can
  // still read, but none can write until the rollback.
  other.script('begin immediate')
  // Each of them counts its readers.
  const [car, post, article] = await Promise.all([
    reader('GET /common/vehicles/:id', { id: 1002 }),
    reader('GET /common/post/posts/:id', { id: 1 }),
    reader('GET /common/articles/:id', { id: 1 }),
  ])
  expect([car?.id, post?.id, article?.id]).toEqual([1002, 1, 1])
  other.script('rollback')
  other.close()
})

test('a refused request changes nothing', async () => {
  const { backend } = await startWorld()
  const { db } = backend
  const heard: string[] = []
  const change = () =>
    db.transaction(() => {
      // Without a condition this touches all users, so a rollback that left out even one row would
      // show in the last check.
      db.run("update users set nickname = 'X'")
      db.whenStored(() => heard.push('stored'))
      db.afterwards(() => heard.push('afterwards'))
      throw new Error('refused')
    })
  expect(change).toThrow('refused')
  // What was handed to whenStored is dropped with the rollback, while what was handed to
  // afterwards runs all the same.
  expect(heard).toEqual(['afterwards'])
  expect(db.one("select 1 from users where nickname = 'X'")).toBeUndefined()
})

test('whatever is sent, the answer is an envelope with a code and a message', async () => {
  const { backend, server } = await startWorld()
  const authorization = `Bearer ${createTokens(backend, 1).token}`
  const json = { 'content-type': 'application/json', authorization }
  // The fields in line replace those of a valid item, so each row below spoils one field and is
  // refused for that one.
  const item = (line: object) =>
    JSON.stringify({ item: { itemType: 'service', itemId: 1, qty: 1, ...line } })
  const cart = '/api/user/buyer/v2/cart'
  // The code is the one in the envelope, where 0 means success. Some odd requests are answered
  // rather than refused, such as a page of -3 with a page size of 100000.
  const requests: [
    method: 'GET' | 'POST' | 'PUT' | 'DELETE',
    url: string,
    payload: string | undefined,
    code: number,
  ][] = [
    ['POST', cart, '{"item"', 400],
    ['POST', cart, '[]', 400],
    ['POST', cart, `{"item":${'['.repeat(50_000)}${']'.repeat(50_000)}}`, 400],
    ['POST', cart, '"text"', 400],
    ['POST', cart, undefined, 400],
    ['POST', cart, item({ qty: 'many' }), 400],
    ['POST', cart, item({ qty: 1.5 }), 400],
    ['POST', cart, item({ qty: true }), 400],
    ['POST', cart, item({ itemType: '__proto__' }), 400],
    ['POST', cart, item({ itemType: { toString: 1 } }), 400],
    ['POST', cart, item({ itemId: { $gt: 0 } }), 400],
    ['POST', cart, item({ itemId: 1e300 }), 400],
    ['PUT', '/api/user/profile', '{"nickname":"","avatar":"http://x/files/%E0%A4%A"}', 400],
    ['PUT', `${cart}/boat/1/qty`, '{"qty":1}', 400],
    ['PUT', `${cart}/service/-1/qty`, '{"qty":1}', 400],
    ['GET', '/api/common/vehicles/%00', undefined, 400],
    ['GET', '/api/common/vehicles?page=one', undefined, 400],
    ['GET', '/api/common/vehicles?sort=id;drop', undefined, 400],
    ['GET', '/api/common/nothing', undefined, 404],
    ['GET', '/api/common/dealers?page=-3&pageSize=100000', undefined, 0],
    ['DELETE', `${cart}/service/77`, undefined, 0],
  ]
  for (const [index, [method, url, payload, code]] of requests.entries()) {
    // An id of its own for each request keeps a stored answer to one row from standing in for the
    // reply to another.
    const headers = { ...json, 'idempotency-key': `try ${index}` }
    const reply = await server.inject({ method, url, payload, headers })
    const envelope = reply.json()
    // The address and payload stand on both sides so that a failure shows which row it belongs to.
    expect([url, payload, envelope.code]).toEqual([url, payload, code])
    if (code) expect(envelope.message).not.toBe('')
    expect(reply.headers['x-request-id']).toBeTruthy()
  }
})

test('who sends many calls at once has nobody else wait for them', async () => {
  const { server, tokensOf } = await startWorld()
  const answered: string[] = []
  // Uses tokens, which is declared further down. That works because ask first runs in the last
  // step, when tokens has been set.
  const ask = async (contact: string) => {
    const headers = { authorization: `Bearer ${tokens[contact]}` }
    const url = '/api/user/notifications/read-all'
    await server.inject({ method: 'PUT', url, headers, payload: {} })
    answered.push(contact)
  }
  const [rude, calm] = [BUYER, 'timur@example.com']
  const tokens = { [rude]: tokensOf(rude).token, [calm]: tokensOf(calm).token }
  await Promise.all([...Array<string>(20).fill(rude), calm].map(ask))
  // The calm caller is sent last, behind 20 calls, so plain order of arrival would give it index
  // 20. It cannot be -1 here, as Promise.all has waited for all of them.
  expect(answered.indexOf(calm)).toBeLessThan(5)
})

test('a refused upload leaves its connection to the next call', async () => {
  const { server } = await startWorld()
  // A real connection is needed, since inject has none that two requests could share. Port 0 lets
  // the system pick a free one.
  await server.listen({ port: 0 })
  const line = connect((server.server.address() as AddressInfo).port)
  onTestFinished(() => void line.destroy())
  let heard = ''
  line.on('data', (data) => (heard += String(data)))
  const start = '--x\r\nContent-Disposition: form-data; name="file"; filename="a.jpg"\r\n\r\n'
  const photo = Buffer.alloc(20_000_000)
  // The announced length has to match the bytes sent exactly, as it tells the server where the
  // photo ends and the next request begins. start is plain ASCII, so its length in characters is
  // its length in bytes.
  line.write(
    'POST /api/common/oss/upload HTTP/1.1\r\nHost: localhost\r\nContent-Type: multipart/form-data; boundary=x\r\n' +
      `Content-Length: ${start.length + photo.length}\r\n\r\n${start}`,
  )
  line.write(photo)
  line.write('GET /api/common/nothing HTTP/1.1\r\nHost: localhost\r\n\r\n')
  // The upload carries no token and gets 401, then the unknown path gets 404. Polling goes on
  // until both have come over the one connection, in the order of the requests.
  await expect.poll(() => heard.match(/"code":\d+/g)).toEqual(['"code":401', '"code":404'])
})

test('a text that was cut amid an emoji is kept without its last half', async () => {
  const { signIn } = await startWorld()
  const dealer = signIn('13800000001')
  await dealer('PUT /user/profile', { nickname: 'Lin \ud83d', avatar: '' })
  expect((await dealer('GET /common/auth/me')).nickname).toBe('Lin \ufffd')
  // Kept within a record of three languages
  await dealer('PUT /user/dealer/shop', { notice: 'Open \ud83d' })
  expect((await dealer('GET /user/dealer/shop')).notice).toBe('Open \ufffd')
})

test('events reach the open apps of a user, and nobody who has signed out', async () => {
  const { backend, server, signIn } = await startWorld()
  await server.ready()
  const dealer = backend.db.one<{ id: number }>("select id from users where phone = '13800000007'")!
  const { token, refreshToken } = createTokens(backend, dealer.id)
  const socket = await server.injectWS(`/api/ws?token=${token}`)
  // Listening begins before the comment is posted, so the frame cannot slip by unheard.
  const frame = new Promise((resolve) =>
    socket.once('message', (data: Buffer) => resolve(JSON.parse(String(data)))),
  )
  const comment = { parentId: 0, content: 'Hi' }
  await signIn('alexey@example.com')('POST /common/vehicles/:id/comments', { id: 1006 }, comment)
  expect(await frame).toEqual({ type: 'notification', data: null })

  const closed = new Promise((resolve) => socket.once('close', resolve))
  // Another user sends this call, yet the dealer's socket closes: the refresh token decides which
  // session ends, not who is signed in.
  await signIn('alexey@example.com')('POST /common/auth/logout', { refreshToken })
  expect(await closed).toBe(4001)
  // The same access token that opened the first socket must now be turned away with the same code,
  // 4001.
  const late = await server.injectWS(`/api/ws?token=${token}`)
  expect(await new Promise((resolve) => late.once('close', resolve))).toBe(4001)
})

test('a long reply comes compressed to whoever can read that, a short one as it is', async () => {
  const { server } = await startWorld()
  const read = (url: string, encoding: string) =>
    server.inject({ url: `/api${url}`, headers: { 'accept-encoding': encoding } })
  // Fetched without gzip, this is the measure for both the size and the content of the compressed
  // replies.
  const plain = await read('/common/dealers', 'identity')
  // Once made for this reader, once kept for the next.
  for (const url of ['/common/dealers', '/common/dealers']) {
    const { headers, rawPayload } = await read(url, 'gzip, deflate, br')
    expect(headers['content-encoding']).toBe('gzip')
    expect(rawPayload.length).toBeLessThan(plain.rawPayload.length / 5)
    expect(gunzipSync(rawPayload).equals(plain.rawPayload)).toBe(true)
  }
  // The caller accepts gzip here as well, but json() can only read the reply if it came
  // uncompressed, as texts under 1024 bytes do.
  expect((await read('/common/dealers/stats', 'gzip')).json().code).toBe(0)
})
