import { expect, test } from 'vitest'
import { startWorld } from '../testing/world'

test('a dealer’s page names its people and how fast they answer', async () => {
  const { guest, server } = await startWorld()
  const { dealer } = await guest('GET /common/dealers/:id', { id: 1 })
  expect(dealer?.replyAgg).toMatchObject({ dataSufficient: true, seconds: expect.any(Number) })
  const { list } = await guest('GET /common/dealers/:id/members', { id: 1 })
  expect(list).toMatchObject([
    { nickname: '周琳', role: 'main', replyDataSufficient: true },
    { nickname: '王磊', role: 'sub', position: 'sales' },
    { nickname: '李娜', role: 'sub', replySampleCount: 0, replyAvgSeconds: null },
  ])
  const [video] = dealer!.introVideos
  expect((await server.inject(video!.url)).headers['content-type']).toBe('video/webm')

  expect((await guest('GET /common/dealers/:id', { id: 99 })).dealer).toBeUndefined()
  expect((await guest('GET /common/dealers/:id/members', { id: 99 })).list).toEqual([])
})
