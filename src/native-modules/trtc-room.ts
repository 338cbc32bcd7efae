import { shallowRef } from 'vue'
import {
  openPeerLink,
  type IceServer,
  type MediaKind,
  type PeerLink,
  type PeerSignal,
} from '@/platform/network/peer-link'
import type { RoomSignal, ServiceFrame } from './im-frames'
import { onImConnection, onImFrame, sendToIm } from './im-session'
import { followOwnTracks, isFilming, ownTrack } from './trtc-devices'

type Joined = Extract<ServiceFrame, { type: 'joined' }>

interface Room {
  id: number
  kinds: readonly MediaKind[]
  enter: () => void
  fail: (reason: Error) => void
  /** A simulated person is on the phone without ever coming. */
  isSimulated: boolean
  iceServers: readonly IceServer[]
  /** When anything last told that the other one is there. */
  seenAt: number
  /** When the other one came. */
  metAt?: number
  isPeerFilming?: boolean
  linkId: string
  link?: PeerLink
  /** The offer has found no answer yet. */
  isOffering: boolean
}

/** So often each side tells that it is there, and looks after the link. */
const BEAT_MS = 3000

/** What comes from the other one; undefined while nothing does. */
export const peerStream = shallowRef<MediaStream>()

let room: Room | undefined
let beatTimer: ReturnType<typeof setInterval> | undefined

function tell({ id: roomId }: Room, data: RoomSignal) {
  sendToIm({ type: 'signal', roomId, data }).catch(() => {})
}

const askToJoin = ({ id: roomId }: Room) => sendToIm({ type: 'join', roomId }).catch(() => {})

function sendTracks() {
  for (const kind of room?.kinds ?? []) room!.link?.send(kind, ownTrack(kind))
  if (room) tell(room, { isFilming: isFilming() })
}

function openLink(own: Room, linkId: string) {
  own.link?.close()
  own.linkId = linkId
  own.link = openPeerLink({
    iceServers: own.iceServers,
    onSignal: (signal) => own.linkId === linkId && tell(own, { link: linkId, ...signal }),
    onStream: (stream) => own.linkId === linkId && room === own && (peerStream.value = stream),
  })
  sendTracks()
}

function offer(own: Room) {
  openLink(own, crypto.randomUUID())
  own.isOffering = true
  own.link!.offer(own.kinds)
}

function takeLinkSignal(own: Room, { link, ...signal }: { link: string } & PeerSignal) {
  const type = signal.description?.type
  if (type === 'offer') {
    if (link === own.linkId) return
    // Both have begun one at once: on both sides the same one stays. The other one may not have heard of it yet.
    if (own.isOffering && own.linkId > link) return own.link!.offerAgain()
    openLink(own, link)
  }
  if (link !== own.linkId) return
  if (type) own.isOffering = false
  own.link!.take(signal)
}

function beat() {
  if (!room) return
  tell(room, { isFilming: isFilming() })
  if (room.link?.isConnected()) room.seenAt = performance.now()
  if (room.link?.hasFailed()) offer(room)
}

function takeJoined(own: Room, { isSimulated, iceServers, peers }: Joined) {
  own.isSimulated = isSimulated
  if (isSimulated) own.metAt ??= performance.now()
  own.iceServers = iceServers
  own.enter()
  // Back after a break of the service, the two may still hear each other.
  if (peers > 0 && !own.link?.isConnected()) offer(own)
}

function hear(own: Room, signal: RoomSignal) {
  own.seenAt = performance.now()
  own.metAt ??= own.seenAt
  if ('link' in signal) takeLinkSignal(own, signal)
  else own.isPeerFilming = signal.isFilming
}

onImFrame((frame) => {
  if (!room || !('roomId' in frame) || room.id !== frame.roomId) return
  if (frame.type === 'joined') takeJoined(room, frame)
  // What comes from another phone may be anything.
  if (frame.type === 'signal' && typeof frame.data === 'object' && frame.data)
    hear(room, frame.data)
})

onImConnection(() => room && void askToJoin(room))
followOwnTracks(sendTracks)

/** Goes into the room of a call. It rejects when the room is left first, and waits where the service has no such call. */
export function enterRoom(id: number, kinds: readonly MediaKind[]): Promise<void> {
  leaveRoom()
  return new Promise<void>((enter, fail) => {
    room = {
      id,
      kinds,
      enter,
      fail,
      isSimulated: false,
      iceServers: [],
      seenAt: performance.now(),
      linkId: '',
      isOffering: false,
    }
    void askToJoin(room)
    beatTimer = setInterval(beat, BEAT_MS)
  })
}

export function leaveRoom(): void {
  const left = room
  room = undefined
  peerStream.value = undefined
  clearInterval(beatTimer)
  if (!left) return
  left.link?.close()
  left.fail(new Error('left'))
  sendToIm({ type: 'leave', roomId: left.id }).catch(() => {})
}

/** Milliseconds since both have been there; 0 until then. */
export const talkMs = (): number => (room?.metAt ? performance.now() - room.metAt : 0)

/** Milliseconds for which nothing has told that the other one is there; 0 without a call. */
export function aloneMs(): number {
  if (!room || room.isSimulated || room.link?.isConnected()) return 0
  return performance.now() - room.seenAt
}

/** Whether a picture of the other one comes; undefined while that is not known. */
export function isPictureComing(): boolean | undefined {
  if (room?.isPeerFilming === false) return false
  const isThere = peerStream.value?.getVideoTracks().some(({ muted }) => !muted)
  return (isThere && room?.link?.isConnected()) || undefined
}
