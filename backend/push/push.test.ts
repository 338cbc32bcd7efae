/*
 * Tests to whom a push device belongs and what it hears. The first test follows the rows of
 * pushDevices as sign-ins end; the second opens real sockets, registers them and waits for the
 * frames that a comment and an order set off. A frame is caught only by a listener that is already
 * there, so each wait is set up before the act that causes it.
 */
import { expect, test } from 'vitest'
import { endSessions } from '../accounts/sessions'
import { tellBuyer } from '../orders/news'
import { findOrder } from '../orders/order'
import { startWorld } from '../testing/world'

test('a stolen sign-in takes its device along, and no other', async () => {
  const { backend, guest, pass, tokensOf, withToken } = await startWorld()
  const device = { voipToken: '', platform: 'android', app: 'buyer' } as const
  // Two sign-ins of the same user, so the devices differ only in the sign-in that they were
  // registered with.
  const [stolen, own] = [tokensOf('alexey@example.com'), tokensOf('alexey@example.com')]
  await withToken(stolen.token)('POST /user/push-device', { ...device, clientId: 'stolen' })
  await withToken(own.token)('POST /user/push-device', { ...device, clientId: 'own' })

  // Sends the same old tokens at each call. The first answer's new token is put to use, and after
  // that the old ones are rejected, which ends this sign-in.
  const refresh = () => guest('POST /common/auth/refresh', stolen)
  await withToken((await refresh()).token)('GET /common/auth/me')
  pass(120)
  await expect(refresh()).rejects.toMatchObject({ reason: 'security' })
  const isOwnLeft = () =>
    expect(backend.db.all('select clientId from pushDevices')).toEqual([{ clientId: 'own' }])
  isOwnLeft()

  const stranger = tokensOf('timur@example.com')
  // The delete asks for the user as well as the client id, so a stranger who knows the id removes
  // nothing.
  await withToken(stranger.token)('DELETE /user/push-device', { clientId: 'own' })
  isOwnLeft()
  // Ends the sessions of another user, which must not touch this device.
  endSessions(backend, 2, 'password')
  isOwnLeft()
})

test('a registered device gets notifications in the language in which its user last did something', async () => {
  const { backend, server, signIn } = await startWorld()
  await server.ready()
  const dealer = signIn('13800000007', 'ru')
  const { sdkAppId, pushClientKey } = await dealer('GET /common/im/user-sig')

  const connect = async (key: string) => {
    const socket = await server.injectWS('/api/push')
    // Resolves with the next frame only, so it is called anew for each one expected.
    const next = () =>
      new Promise<Record<string, string>>((resolve) =>
        socket.once('message', (data: Buffer) => resolve(JSON.parse(String(data)))),
      )
    const answer = next()
    socket.send(JSON.stringify({ type: 'register', appId: sdkAppId, key, clientId: '' }))
    return { next, answer: await answer }
  }
  expect((await connect('guessed')).answer).toMatchObject({ type: 'refused', code: 403 })

  // Many that he has thrown away leave it room.
  const { userId } = await dealer('GET /common/auth/me')
  // These fill the limit of 100 devices. The next one makes 101, and the oldest by session must
  // go: a sign-in without sessions sorts last, so an "old" row is dropped and the new device
  // stays.
  for (let count = 0; count < 100; count++)
    backend.db.insert('pushDevices', { clientId: `${count}`, userId, signIn: 'old', app: 'dealer' })
  const { next, answer } = await connect(pushClientKey!)
  const device = {
    clientId: answer.clientId!,
    voipToken: '',
    platform: 'android',
    app: 'dealer',
  } as const
  await dealer('POST /user/push-device', device)
  const view = { pagePath: '/', deviceId: '', lang: 'ru', platform: 'app' }
  await dealer('POST /common/page-view', view)
  // A second window of the same user, in English. The title expected below is still Russian, so
  // these two calls must not change his language.
  const forgottenWindow = signIn('13800000007', 'en')
  await forgottenWindow('GET /user/notifications')
  await forgottenWindow('PUT /user/notifications/read-all', {})
  const stranger = await connect(pushClientKey!)
  const { clientId } = stranger.answer
  await signIn('13800000002')('POST /user/push-device', { ...device, clientId: clientId! })
  // Collects what reaches the device of another user, and must still be empty at the end.
  const heard: unknown[] = []
  void stranger.next().then((frame) => heard.push(frame))
  const notification = next()
  const comment = { parentId: 0, content: 'Is it still there?' }
  await signIn('alexey@example.com')('POST /common/vehicles/:id/comments', { id: 1006 }, comment)
  const { title, body, payload } = await notification
  // The title is translated, while the body is the comment just as it was written.
  expect([title, body]).toEqual([expect.stringMatching(/^Новый комментарий: ./), comment.content])
  expect(JSON.parse(payload!)).toMatchObject({ v: 1, t: 'new_comment', id: 1006, app: 'dealer' })

  // A merchant may buy from others, too.
  const aboutOrder = next()
  // The order is copied with the dealer as its buyer. His device is registered for the dealer
  // side, but the side named in the payload takes precedence.
  tellBuyer(backend, { ...findOrder(backend, 1)!, buyerId: userId }, 'order_paid')
  expect(JSON.parse((await aboutOrder).payload!)).toMatchObject({ id: 1, app: 'buyer' })
  // Checked only after two notifications have reached the other socket, so a stray one has had its
  // chance to arrive.
  expect(heard).toEqual([])

  // A device in other hands hears nothing more once its user has a new password.
  endSessions(backend, userId, 'password')
  // The rows registered under "old" are gone too, not just that of the current sign-in.
  expect(backend.db.all('select * from pushDevices where userId = :userId', { userId })).toEqual([])
})
