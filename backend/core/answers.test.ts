/*
 * Checks that a call sent again under the same id does its work once and gets the stored answer
 * back. The calls go through the server's inject with the id as their idempotency key, so they
 * take the way of a real request down to answerOnce. Between the tries a test changes the sender,
 * the path, the body or the backend itself, to show what belongs to the identity of a call and
 * what does not.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { createTokens } from '../accounts/sessions'
import { createBackend, type RunningBackend } from '../server'
import { CAPTCHA, startWorld } from '../testing/world'
import { standingClock } from './clock'
import { sign } from './secrets'

const BUYER = 1
const OTHER_BUYER = 2
const COMMENTS = '/common/vehicles/1006/comments'
const comment = (content: string) => ({ parentId: 0, content })

/** Sends calls that carry an id, as that user; each gives its envelope. */
function sender({ server, backend }: RunningBackend, userId?: number) {
  const authorization = userId ? `Bearer ${createTokens(backend, userId).token}` : ''
  return async (id: string, url: string, payload: object) => {
    const headers = { authorization, 'idempotency-key': id }
    return (await server.inject({ method: 'POST', url: `/api${url}`, headers, payload })).json()
  }
}

test('a call sent again gets its first answer, after a restart as well, and nobody else does', async () => {
  const stateFolder = mkdtempSync(join(tmpdir(), 'velmor-state-'))
  // Both backends share a clock that stands still, so the stored answer has an age of 0 when the
  // second one looks for it, well within the day that answers are kept.
  const clock = standingClock()
  const first = await createBackend({ stateFolder, clock })
  const reply = await sender(first, BUYER)('a', COMMENTS, comment('Hello'))
  expect(reply.code).toBe(0)
  await first.server.close()

  const second = await createBackend({ stateFolder, clock })
  const send = sender(second, BUYER)
  expect(await send('a', COMMENTS, comment('Hello'))).toEqual(reply)
  // Another version gets it, too, and learns whose it is.
  expect(await send('a', COMMENTS, comment('Other'))).toEqual({ ...reply, earlier: true })
  // The key is signed from sender and endpoint, so the same id on another vehicle, or from another
  // user, finds no row and makes a comment of its own.
  const elsewhere = await send('a', '/common/vehicles/1005/comments', comment('Hello'))
  const others = await sender(second, OTHER_BUYER)('a', COMMENTS, comment('Hello'))
  const ids = [reply, elsewhere, others].map(({ data }) => data.id)
  expect(new Set(ids).size).toBe(3)
  // Two comments on vehicle 1006, one by each user, and one on 1005. The repeats, the one with
  // 'Other' included, must add none.
  const kept = second.backend.db.all("select 1 from comments where content in ('Hello', 'Other')")
  expect(kept).toHaveLength(3)
  await second.server.close()
  rmSync(stateFolder, { recursive: true })
})

test('what an earlier version of the backend has answered is not done again', async () => {
  const world = await startWorld()
  const send = sender(world, BUYER)
  const reply = await send('a', COMMENTS, comment('Hello'))
  // This key leaves out the endpoint, which is the form that find is given second. The answer
  // itself is sealed with the id alone, so it can still be opened under the changed key. The
  // update has no condition and so needs a table with a single row, as key is the primary key.
  const key = sign({ secret: 'a' }, 'answer', `user ${BUYER}`)
  world.backend.db.run('update answers set key = :key', { key })
  expect(await send('a', COMMENTS, comment('Hello'))).toEqual(reply)
})

test('a refused call may be mended under its id', async () => {
  const send = sender(await startWorld(), BUYER)
  // A refusal must leave no row behind: the second call has the same key, so a stored refusal
  // would come back to it in spite of its mended text.
  expect((await send('a', COMMENTS, comment(''))).code).not.toBe(0)
  expect((await send('a', COMMENTS, comment('Hello'))).code).toBe(0)
})

test('who signs in by a code or sets a password can try again with the same code', async () => {
  const world = await startWorld()
  const { backend, guest, lastCode } = world
  const phone = '13912345678'
  const { captchaId } = await guest('GET /common/auth/captcha')
  await guest('POST /common/auth/send-sms-code', { ...CAPTCHA, captchaId, phone })
  const signIn = () =>
    sender(world)('a', '/common/auth/phone-login', { phone, code: lastCode(phone) })
  const { data } = await signIn()
  expect(await signIn()).toMatchObject({ code: 0, data })
  // A wrong code under the same id and path must be refused, so that the id alone does not bring
  // the tokens back.
  const guess = sender(world)('a', '/common/auth/phone-login', { phone, code: '000000' })
  expect((await guess).code).not.toBe(0)
  // Whoever reads the state finds no tokens in it.
  const [{ answer }] = backend.db.all<{ answer: string }>('select answer from answers') as [
    { answer: string },
  ]
  // The text is decoded first, since a token would not be recognisable in base64url. With latin1
  // each byte becomes one character, so nothing is lost in the search.
  expect(Buffer.from(answer, 'base64url').toString('latin1')).not.toContain(data.token)

  const email = 'alexey@example.com'
  await guest('POST /common/auth/forgot-password', { email })
  const request = { email, code: lastCode(email), password: 'secret 2' }
  // The first try ends the session that it came with.
  const change = sender(world, BUYER)
  const path = '/common/auth/reset-password'
  // Both calls start before either is awaited, so the second can arrive while the first is running
  // and then shares its promise from underWay. The third call below comes after both have ended
  // and depends on the stored row.
  const tries = [change('b', path, request), change('b', path, request)]
  expect(await Promise.all(tries)).toMatchObject([{ code: 0 }, { code: 0 }])
  expect(await change('b', path, request)).toMatchObject({ code: 0 })
})
