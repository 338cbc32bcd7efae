/*
 * Plays both the messaging service and the other phone against the room logic. The mocked session
 * records the frames sent and keeps the listeners, so that a test can feed frames in or announce a
 * new connection; the peer links are fakes whose state a test sets. The room lives in module
 * variables and is therefore left before each test, and beats and durations move only with the
 * fake clock.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { openPeerLink, type PeerLink, type PeerLinkOptions } from '@/platform/network/peer-link'
import { aloneMs, enterRoom, isPictureComing, leaveRoom, talkMs } from './trtc-room'

/**
 * The mock factories run before the module's own statements, so what they fill has to be hoisted
 * with them.
 */
const service = vi.hoisted(() => ({
  sent: [] as Record<string, unknown>[],
  take: (_frame: Record<string, unknown>) => {},
  reconnect: () => {},
}))

vi.mock('@/platform/network/peer-link', () => ({ openPeerLink: vi.fn() }))
vi.mock('./im-session', () => ({
  sendToIm: async (frame: Record<string, unknown>) => void service.sent.push(frame),
  onImFrame: (listener: () => void) => void (service.take = listener),
  onImConnection: (listener: () => void) => void (service.reconnect = listener),
}))
vi.mock('./trtc-devices', () => ({
  followOwnTracks: () => {},
  isFilming: () => true,
  ownTrack: () => undefined,
}))

const ROOM = 7

interface FakeLink extends PeerLink {
  options: PeerLinkOptions
  state: string
}
let links: FakeLink[] = []

const joined = (fields = {}) =>
  service.take({ type: 'joined', roomId: ROOM, peers: 0, iceServers: [], ...fields })
const hear = (data: object, roomId = ROOM) => service.take({ type: 'signal', roomId, data })
const hearOffer = (link: string) => hear({ link, description: { type: 'offer', sdp: '' } })
/** The name under which the last link is known to both sides. */
function linkName() {
  // A link's signals go out under its name, so any candidate reveals it.
  links.at(-1)!.options.onSignal({ candidate: {} })
  return (service.sent.at(-1) as { data: { link: string } }).data.link
}

beforeEach(() => {
  // Its leave frame still goes into the old list, which is replaced below.
  leaveRoom()
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'performance'] })
  service.sent = []
  links = []
  vi.mocked(openPeerLink).mockImplementation((options) => {
    const link = {
      options,
      state: 'new',
      isConnected: () => link.state === 'connected',
    } as FakeLink
    link.hasFailed = () => link.state === 'failed'
    for (const name of ['offer', 'offerAgain', 'take', 'send', 'close'] as const)
      link[name] = vi.fn()
    links.push(link)
    return link
  })
})

test('whoever comes second begins, and the first one answers', async () => {
  const entered = enterRoom(ROOM, ['audio'])
  expect(service.sent).toEqual([{ type: 'join', roomId: ROOM }])
  joined()
  await entered
  expect(links).toHaveLength(0)
  hearOffer('theirs')
  // Its name is not that of the current link, so it is dropped and take stays at one call.
  hear({ link: 'an earlier one', candidate: {} })
  expect(links[0]!.take).toHaveBeenCalledOnce()
  expect(links[0]!.offer).not.toHaveBeenCalled()

  // Entering again leaves the former room first, which closes its link.
  void enterRoom(ROOM, ['audio']).catch(() => {})
  joined({ peers: 1 })
  expect(links[1]!.offer).toHaveBeenCalledWith(['audio'])
  expect(links[0]!.close).toHaveBeenCalled()
})

test.each([
  ['~ after all others', 1],
  [' before all others', 0],
])('when both begin at once, the later name stays on both sides: %j', (name, answered) => {
  void enterRoom(ROOM, ['audio']).catch(() => {})
  joined({ peers: 1 })
  // Own names are UUIDs, made of hex digits and hyphens, so "~" sorts after each of them and a
  // space before. The later "~" replaces the own link, which makes two; against the earlier name
  // the own offer is repeated and one link remains.
  hearOffer(name)
  // The other one may not have been there for the first offer.
  expect(links[0]!.offerAgain).toHaveBeenCalledTimes(1 - answered)
  expect(links).toHaveLength(1 + answered)
  hear({ link: linkName(), description: { type: 'answer', sdp: '' } })
  expect(links.at(-1)!.take).toHaveBeenCalled()
})

test('after a break only a link that is broken is made anew', () => {
  void enterRoom(ROOM, ['audio']).catch(() => {})
  joined({ peers: 1 })
  links[0]!.state = 'connected'
  service.sent = []
  service.reconnect()
  expect(service.sent).toEqual([{ type: 'join', roomId: ROOM }])
  // The link between the phones has outlived the break, so being joined again with a peer there
  // starts no new offer.
  joined({ peers: 1 })
  expect(links).toHaveLength(1)
  links[0]!.state = 'failed'
  // One beat, which finds the failed link and offers a new one.
  vi.advanceTimersByTime(3000)
  expect(links).toHaveLength(2)
})

test('a talk begins when both are there, and somebody is as long as anything tells so, a simulated person always', () => {
  void enterRoom(ROOM, ['audio', 'video']).catch(() => {})
  joined()
  vi.advanceTimersByTime(9000)
  expect(aloneMs()).toBe(9000)
  // A signal for another room changes nothing: still 9000 ms alone and no talk.
  hear({ isFilming: false }, 99)
  expect([aloneMs(), talkMs()]).toEqual([9000, 0])
  hear({ isFilming: false })
  expect([aloneMs(), isPictureComing()]).toEqual([0, false])
  vi.advanceTimersByTime(6000)
  // Both count from the signal just heard, since the beats renew the time of the last sign only
  // over a connected link.
  expect([aloneMs(), talkMs()]).toEqual([6000, 6000])

  void enterRoom(ROOM, ['audio']).catch(() => {})
  joined({ isSimulated: true })
  vi.advanceTimersByTime(6000)
  expect([aloneMs(), talkMs()]).toEqual([0, 6000])
})

test('whoever leaves before the service answers never was there', async () => {
  const entered = enterRoom(ROOM, ['audio'])
  leaveRoom()
  // The room is already gone, so neither this frame nor the offer opens a link.
  joined({ peers: 1 })
  hearOffer('theirs')
  await expect(entered).rejects.toThrow('left')
  expect(links).toHaveLength(0)
})
