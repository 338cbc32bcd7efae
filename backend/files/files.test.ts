/*
 * Follows files from upload to removal, mostly through the server's own routes: who may open one
 * and for how long, as what type it is served, and when its sender may still delete it. Other
 * tests call the store and the picture check directly, to see what stays in memory or on disk.
 * Each test starts a world of its own, but sharp's counters belong to the whole process, so the
 * tests that count pictures rely on no other image work going on meanwhile.
 */
import { readdirSync, rmSync } from 'node:fs'
import { Readable } from 'node:stream'
import sharp from 'sharp'
import { expect, onTestFinished, test } from 'vitest'
import { createTokens } from '../accounts/sessions'
import { BUYER, CAR, car, DEALER, order, upload as uploadAs } from '../testing/trade'
import { startWorld, type World } from '../testing/world'
import { isPicture } from './contents'
import { findFile, keepFile, pathOf, saveFile } from './store'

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

/** Tells how many pictures were worked on at once. */
function countPictures(): () => number {
  let most = 0
  const count = () => {
    // One that is begun between the two would count twice if those in the queue came first.
    const { process } = sharp.counters()
    const { queue } = sharp.counters()
    // Work that waits for a thread counts like work under way, so the result does not hang on how
    // many threads the machine gives.
    most = Math.max(most, queue + process)
  }
  sharp.queue.on('change', count)
  // The queue is shared by the whole process: a listener left on it would go on counting during
  // later tests.
  onTestFinished(() => void sharp.queue.off('change', count))
  return () => most
}

test('an upload opens at its signed address, for a while', async () => {
  const world = await startWorld()
  const { guest, pass, server } = world
  const key = await upload(world, 'car.jpg', '0123456789')
  const { url } = await guest('GET /common/oss/sign-url', { key })
  // The address comes with scheme and host, while inject is given the path and query alone.
  const path = url.replace(/^http:\/\/[^/]+/, '')
  const whole = await server.inject(path)
  expect([whole.statusCode, whole.headers['content-type'], whole.body]).toEqual([
    200,
    'image/jpeg',
    '0123456789',
  ])
  // Both ends of a range are included: 2-4 of these ten bytes are the three bytes 234.
  const part = await server.inject({ url: path, headers: { range: 'bytes=2-4' } })
  expect([part.statusCode, part.headers['content-range'], part.body]).toEqual([
    206,
    'bytes 2-4/10',
    '234',
  ])

  const proxied = await server.inject({
    url: `/api/common/oss/sign-url?key=${key}`,
    headers: { 'x-forwarded-proto': 'https', 'x-forwarded-host': 'cars.example.com' },
  })
  expect(proxied.json().data.url).toMatch(/^https:\/\/cars\.example\.com\/files\//)

  // The signature is made over the key and the expiry, so one key's signature does not open
  // another. A bare key has no expiry either, which counts as 0 and is long past.
  expect((await server.inject(path.replace(key, `x${key}`))).statusCode).toBe(403)
  expect((await server.inject(`/files/${key}`)).statusCode).toBe(403)
  expect((await server.inject('/files/../velmor.db')).statusCode).not.toBe(200)
  // Keys under drawn/ are answered before any signature is looked at, hence 404 for one that
  // cannot be drawn, and not 403.
  expect((await server.inject('/files/drawn/avatar/%01.webp')).statusCode).toBe(404)
  // An address lasts until the end of tomorrow, counted in whole days: one made at day 100.5 ends
  // at day 102. Three days later is past that at whatever hour the test runs.
  pass(3 * 24 * 3600)
  expect((await server.inject(path)).statusCode).toBe(403)
})

test('no upload can run as a page', async () => {
  const world = await startWorld()
  // The last ending decides, so page.jpg.html is no picture, and a name without an ending is
  // offered as a download too.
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

test('however many pictures are checked, one is in memory, and none stays there', async () => {
  const { backend } = await startWorld()
  const create = { width: 2000, height: 2000, channels: 3, background: 'teal' } as const
  // Progressive, so that it is opened as a whole; its 4 million pixels are far below the limit for
  // such pictures, and each check really decodes it.
  const bytes = await sharp({ create }).jpeg({ progressive: true }).toBuffer()
  const { key } = keepFile(backend, 1, { name: 'receipt.jpg', type: 'image/jpeg', bytes })
  const most = countPictures()
  // All six begin before the first is awaited. Awaited one by one, they would give a count of 1
  // even without the queue in isPicture.
  const checks = Array.from({ length: 6 }, () => isPicture(backend, key))
  expect(await Promise.all(checks)).not.toContain(false)
  expect(most()).toBe(1)
  expect(sharp.cache().items.current).toBe(0)
})

test('a picture that is opened as a whole may be less large than one that is opened line by line', async () => {
  const { backend } = await startWorld()
  // 7200 × 7200 is 51.84 million pixels, just above the 50 million allowed for a picture that is
  // opened whole. The same picture passes when it is not progressive.
  const create = { width: 7200, height: 7200, channels: 3, background: 'teal' } as const
  for (const progressive of [false, true]) {
    const bytes = await sharp({ create }).png({ progressive, compressionLevel: 1 }).toBuffer()
    const { key } = keepFile(backend, 1, { name: 'receipt.png', type: 'image/png', bytes })
    expect(await isPicture(backend, key)).toBe(!progressive)
  }
})

test('whoever asks for many drawn pictures leaves room for others', async () => {
  const { server } = await startWorld()
  const most = countPictures()
  const replies = await Promise.all(
    Array.from({ length: 6 }, (_, seed) =>
      server.inject(`/files/drawn/car/suv/8a9098/${seed}/side/port.webp`),
    ),
  )
  expect(replies.map(({ statusCode }) => statusCode)).toEqual(replies.map(() => 200))
  // Exactly two: fewer would mean that the drawings wait needlessly for each other, more that the
  // limit is gone. The others have to wait their turn, not be turned away, as each reply is a 200.
  expect(most()).toBe(2)
})

test('only its owner takes a file away', async () => {
  const world = await startWorld()
  const key = await upload(world, 'car.jpg', 'x')
  const isThere = async () =>
    (await world.server.inject(`/api/common/oss/proxy?key=${key}`)).statusCode === 200
  // Someone else's delete is answered like a successful one, so only a look at the file afterwards
  // tells the two apart.
  await world.signIn('timur@example.com')('POST /common/oss/delete', { key, bucket: '' })
  expect(await isThere()).toBe(true)
  await world.signIn('alexey@example.com')('POST /common/oss/delete', { key, bucket: '' })
  expect(await isThere()).toBe(false)
})

test('what others rely on is no longer its sender’s to take away', async () => {
  const world = await startWorld()
  const buyer = world.signIn('alexey@example.com')
  const { list: conversations } = await buyer('GET /user/conversations')
  const { list: orders } = await buyer('GET /user/buyer/v2/orders', { status: 'PENDING_CONTRACT' })
  const photo = await upload(world, 'scratch.jpg', 'x')
  const message = {
    msgType: 'image',
    content: '',
    fileUrl: photo,
    fileName: '',
    fileSize: 1,
  } as const
  await buyer('POST /user/conversations/:id/messages', { id: conversations[0]!.id }, message)
  const fileKey = await upload(world, 'signed.pdf', '%PDF-1.7')
  const copy = { documentType: 'CONTRACT', fileKey } as const
  await buyer('POST /user/buyer/v2/orders/:id/contract/upload', { id: orders[0]!.id }, copy)
  const status = async (key: string) =>
    (await world.server.inject(`/api/common/oss/proxy?key=${key}`)).statusCode
  // Both files still belong to this buyer. What keeps them is the isHandedOver mark, set when the
  // message and the contract took them over.
  for (const key of [photo, fileKey]) {
    await buyer('POST /common/oss/delete', { key, bucket: '' })
    expect(await status(key)).toBe(200)
  }

  // Who runs the backend makes room by hand. Others with a scan of the same size still sign.
  rmSync(pathOf(world.backend, findFile(world.backend, fileKey)!.id))
  // Only the bytes are gone; the row in the table stays, still marked as handed over.
  expect(await status(fileKey)).toBe(404)
  // Both texts are eight bytes long, so a search by size, as in handedOverAlready, comes upon the
  // lost file as well. Its head is read as empty, which equals no real scan, instead of failing on
  // the missing bytes.
  const again = { ...copy, fileKey: await upload(world, 'signed.pdf', '%PDF-1.8') }
  await buyer('POST /user/buyer/v2/orders/:id/contract/upload', { id: orders[0]!.id }, again)
})

test('the photos by which a car was ordered stay, whatever its dealer would rather not have shown', async () => {
  const world = await startWorld()
  const { db } = world.backend
  const [cover, scratch] = [
    await uploadAs(world, DEALER, 'cover.jpg'),
    await uploadAs(world, DEALER, 'scratch.jpg'),
  ]
  // One photo is the cover and one stands in the list of images, since an order has to hold on to
  // both places. Written straight to the table, neither is handed over before the order is made.
  db.update('vehicles', CAR, { coverImage: cover, images: [{ category: 'side', url: scratch }] })
  await order(world.signIn(BUYER), car())
  for (const key of [cover, scratch]) {
    await world.signIn(DEALER)('POST /common/oss/delete', { key, bucket: '' })
    expect((await world.server.inject(`/api/common/oss/proxy?key=${key}`)).statusCode).toBe(200)
  }
})

test('an upload that breaks off or makes no sense is the sender’s fault, and leaves nothing', async () => {
  const { backend, server, signIn } = await startWorld()
  const { userId, userSig } = await signIn('alexey@example.com')('GET /common/im/user-sig')
  const { token } = createTokens(backend, 1)
  const multipart = 'multipart/form-data; boundary=x'
  const start = '--x\r\nContent-Disposition: form-data; name="file"; filename="a.jpg"\r\n\r\n'
  const send = (url: string, credentials: string, type: string, payload: string) => {
    const headers = { authorization: `Bearer ${credentials}`, 'content-type': type }
    return server.inject({ method: 'POST', url, headers, payload })
  }
  // The first two bodies are complete and fail by their header, which names no boundary or another
  // one. The rest are no multipart at all or stop in the part's headers, before its content, after
  // it, or within the closing mark.
  for (const [type, payload] of [
    ['multipart/form-data', `${start}abc\r\n--x--\r\n`],
    ['multipart/form-data; boundary=y', `${start}abc\r\n--x--\r\n`],
    [multipart, 'abc'],
    [multipart, '--x\r\nContent-Disp'],
    [multipart, start],
    [multipart, `${start}abc`],
    [multipart, `${start}abc\r\n--x`],
  ] as const) {
    const reply = await send('/api/common/oss/upload', token, type, payload)
    // The payload stands on both sides so that a failure shows which case it was. This route tells
    // the fault by the code in its body, the next one by the HTTP status.
    expect([payload, reply.json().code]).toEqual([payload, 400])
    const file = await send('/api/im/files', `${userId}.${userSig}`, type, payload)
    expect([payload, file.statusCode]).toEqual([payload, 400])
  }
  expect(backend.db.all('select 1 from files')).toEqual([])
})

test('what came of an upload for which the disk has no room makes way, or nothing could ever be stored again', async () => {
  const { backend } = await startWorld()
  // As a full disk does.
  backend.db.script(
    "create trigger noRoom before delete on files begin select raise(abort, 'full'); end",
  )
  // The content fails after its first 1000 bytes, so there is something to clear away. The trigger
  // makes deleting the row fail too, and the bytes must leave the folder all the same.
  const content = Readable.from(
    (async function* () {
      yield Buffer.alloc(1000)
      throw new Error('full')
    })(),
  )
  await expect(saveFile(backend, 1, { name: 'a.mp4', type: '', content })).rejects.toThrow('full')
  expect(readdirSync(backend.filesFolder)).toEqual([])
})

test('a record shows no picture of another server, which every viewer’s phone would call', async () => {
  const { signIn } = await startWorld()
  const dealer = signIn('13800000001')
  const me = await dealer('GET /common/auth/me')
  const service = {
    categoryId: 412,
    title: 'Battery report',
    description: '',
    price: 200,
    externalUrl: '',
    coverImage: 'report.jpg',
    images: [],
    sortOrder: 9,
  }
  // fileKey shortens only lower-case http and https addresses with /files/ after the host to their
  // key. These four stay whole and are refused for the // at their start. The long text has 1500
  // characters: under the 2000 that may be sent, over the 100 that a key may have.
  for (const picture of [
    'https://elsewhere.example/pixel.png',
    'HTTP://elsewhere.example/pixel.png',
    '//elsewhere.example/pixel.png',
    'ftp://elsewhere.example/files/pixel.png',
    // A page of services would be as long as thousands of such texts.
    'key'.repeat(500),
  ])
    for (const send of [
      () => dealer('PUT /user/profile', { nickname: '', avatar: picture }),
      () => dealer('POST /user/dealer/v2/service-products', { ...service, coverImage: picture }),
      () => dealer('POST /user/dealer/v2/service-products', { ...service, images: [picture] }),
      () => dealer('PUT /user/dealer/shop', { logo: picture }),
    ])
      await expect(send(), picture).rejects.toMatchObject({ code: 400 })
  // What the app was given, it may send back.
  await dealer('PUT /user/profile', { nickname: '', avatar: me.avatar })
  // The address sent in is kept as a key and made into an address again. Its expiry moves once a
  // day at most, so the same text comes back.
  expect((await dealer('GET /common/auth/me')).avatar).toBe(me.avatar)
})
