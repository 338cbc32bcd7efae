/*
 * Runs the built backend as a process of its own, kills it and starts it again on the same port
 * and state directory. A login and a cart entry made before the kill must still count afterwards.
 * It needs dist/backend/main.js to be built beforehand.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { freePort } from '../../scripts/lib/free-port.mjs'

const port = await freePort()
const CAR = { itemType: 'used_car', itemId: 1002, qty: 1 }

/**
 * A body makes it a POST, none a GET. Any code but 0 fails the test, with the backend's message in
 * the output.
 */
async function call<T>(path: string, body?: object, token = ''): Promise<T> {
  const reply = await fetch(`http://localhost:${port}/api${path}`, {
    method: body ? 'POST' : 'GET',
    headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
    body: body && JSON.stringify(body),
  })
  const { code, message, data } = (await reply.json()) as { code: number; message: string; data: T }
  expect({ code, message }).toMatchObject({ code: 0 })
  return data
}

test('what was answered is there after the backend was killed and started again', async () => {
  const state = mkdtempSync(join(tmpdir(), 'velmor-'))
  const env = { ...process.env, PORT: `${port}`, VELMOR_STATE: state, VELMOR_CAPTCHA: 'TEST' }
  const start = async () => {
    const backend = spawn(process.execPath, ['dist/backend/main.js'], { env })
    // The first output is taken as the sign that the backend can be called.
    await once(backend.stdout, 'data')
    return backend
  }
  let backend = await start()
  // Reads the variable when the test ends, so it stops the second process, and waits for its exit
  // before removing the directory it writes to.
  onTestFinished(async () => {
    backend.kill()
    await once(backend, 'exit')
    rmSync(state, { recursive: true })
  })

  const { captchaId } = await call<{ captchaId: string }>('/common/auth/captcha')
  const account = { email: 'marina@example.com', password: 'velmor2026' }
  const login = { ...account, captchaId, captchaCode: 'TEST' }
  const { token } = await call<{ token: string }>('/common/auth/email-login', login)
  await call('/user/buyer/v2/cart', { item: CAR }, token)
  // SIGKILL cannot be caught, so nothing can be saved on the way out: what survives was stored
  // before.
  backend.kill('SIGKILL')
  await once(backend, 'exit')

  backend = await start()
  // Uses the old token without a new login, so the session must have survived as well.
  const { list } = await call<{ list: object[] }>('/user/buyer/v2/cart', undefined, token)
  expect(list).toContainEqual(expect.objectContaining({ itemId: CAR.itemId }))
})
