import { expect, test } from 'vitest'
import { createTokens } from '../accounts/sessions'
import { startWorld, type World } from '../testing/world'

async function upload({ backend, server }: World, name: string, content: string) {
  const { token } = createTokens(backend, 1)
  const reply = await server.inject({
    method: 'POST',
    url: '/api/common/oss/upload?lang=en',
    headers: {
      authorization: `Bearer ${token}`,
      'content-type': 'multipart/form-data; boundary=x',
    },
    payload: `--x\r\nContent-Disposition: form-data; name="file"; filename="${name}"\r\nContent-Type: text/html\r\n\r\n${content}\r\n--x--\r\n`,
  })
  return reply.json().data.key as string
}

test('an upload opens at its signed address, for a while', async () => {
  const world = await startWorld()
  const { guest, pass, server } = world
  const key = await upload(world, 'car.jpg', '0123456789')
  const { url } = await guest('GET /common/oss/sign-url', { key })
  const path = url.replace(/^http:\/\/[^/]+/, '')
  const whole = await server.inject(path)
  expect([whole.statusCode, whole.headers['content-type'], whole.body]).toEqual([
    200,
    'image/jpeg',
    '0123456789',
  ])
  const part = await server.inject({ url: path, headers: { range: 'bytes=2-4' } })
  expect([part.statusCode, part.headers['content-range'], part.body]).toEqual([
    206,
    'bytes 2-4/10',
    '234',
  ])

  expect((await server.inject(path.replace(key, `x${key}`))).statusCode).toBe(403)
  expect((await server.inject(`/files/${key}`)).statusCode).toBe(403)
  expect((await server.inject('/files/../velmor.db')).statusCode).not.toBe(200)
  pass(3 * 24 * 3600)
  expect((await server.inject(path)).statusCode).toBe(403)
})

test('no upload can run as a page', async () => {
  const world = await startWorld()
  for (const name of ['page.html', 'drawing.svg', 'page', 'page.jpg.html']) {
    const key = await upload(world, name, '<script>alert(1)</script>')
    const reply = await world.server.inject(`/api/common/oss/proxy?key=${key}`)
    expect(reply.headers, name).toMatchObject({
      'content-type': 'application/octet-stream',
      'x-content-type-options': 'nosniff',
      'content-disposition': expect.stringMatching(/^attachment/),
    })
  }
})

test('only its owner takes a file away', async () => {
  const world = await startWorld()
  const key = await upload(world, 'car.jpg', 'x')
  const isThere = async () =>
    (await world.server.inject(`/api/common/oss/proxy?key=${key}`)).statusCode === 200
  await world.signIn('timur@example.com')('POST /common/oss/delete', { key, bucket: '' })
  expect(await isThere()).toBe(true)
  await world.signIn('alexey@example.com')('POST /common/oss/delete', { key, bucket: '' })
  expect(await isThere()).toBe(false)
})
