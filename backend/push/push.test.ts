import { expect, test } from 'vitest'
import { startWorld } from '../testing/world'

test('a registered device gets notifications in its user’s language', async () => {
  const { server, signIn } = await startWorld()
  await server.ready()
  const dealer = signIn('13800000007', 'ru')
  const { sdkAppId, pushClientKey } = await dealer('GET /common/im/user-sig')

  const connect = async (key: string) => {
    const socket = await server.injectWS('/api/push')
    const next = () =>
      new Promise<Record<string, string>>((resolve) => {
        socket.once('message', (data: Buffer) => resolve(JSON.parse(String(data))))
        socket.once('close', (code: number) => resolve({ closed: String(code) }))
      })
    const answer = next()
    socket.send(JSON.stringify({ appId: sdkAppId, key }))
    return { next, answer: await answer }
  }
  expect((await connect('guessed')).answer).toEqual({ closed: '4003' })

  const { next, answer } = await connect(pushClientKey!)
  const device = {
    clientId: answer.clientId!,
    voipToken: '',
    platform: 'android',
    app: 'dealer',
  } as const
  await dealer('POST /user/push-device', device)
  const notification = next()
  const comment = { parentId: 0, content: 'Is it still there?' }
  await signIn('alexey@example.com')('POST /common/vehicles/:id/comments', { id: 1006 }, comment)
  const { title, body, payload } = await notification
  expect([title, body]).toEqual(['Новый комментарий к автомобилю', comment.content])
  expect(JSON.parse(payload!)).toMatchObject({ v: 1, t: 'new_comment', id: 1006, app: 'dealer' })
})
