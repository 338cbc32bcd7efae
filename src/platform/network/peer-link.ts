export type MediaKind = 'audio' | 'video'

/** A server that helps two devices to find each other (STUN), or passes on what they send (TURN). */
export type IceServer = RTCIceServer

/** What one side of a link tells the other: what it sends, and where it can be reached. */
export interface PeerSignal {
  description?: RTCSessionDescriptionInit | null
  candidate?: RTCIceCandidateInit
}

export interface PeerLinkOptions {
  iceServers: readonly IceServer[]
  /** Brings a signal to the other side's link, after those before it. */
  onSignal: (signal: PeerSignal) => void
  /** What comes from the other side: called again with each track that is added. */
  onStream: (stream: MediaStream) => void
}

export interface PeerLink {
  /** Begins: one side of the two does. */
  offer: (kinds: readonly MediaKind[]) => void
  /** Tells the offer once more, for a side that was not there yet. */
  offerAgain: () => void
  take: (signal: PeerSignal) => void
  /** Sends this track from now on; without one, nothing of its kind. */
  send: (kind: MediaKind, track: MediaStreamTrack | undefined) => void
  isConnected: () => boolean
  /** No way to the other side was found, or it was lost for good. */
  hasFailed: () => boolean
  close: () => void
}

/** Whether the browser can do so; only https and localhost have it. */
export const canLink = (): boolean => 'RTCPeerConnection' in window && window.isSecureContext

/** Sends sound and pictures to another device directly, and lets its sound be heard until the link is closed. */
export function openPeerLink({ iceServers, onSignal, onStream }: PeerLinkOptions): PeerLink {
  const connection = new RTCPeerConnection({ iceServers: [...iceServers] })
  const speaker = new Audio()
  const sent = new Map<MediaKind, MediaStreamTrack | undefined>()
  const received: MediaStreamTrack[] = []
  let lastStep: Promise<unknown> = Promise.resolve()

  /** One step after the other. One that fails costs the link, which is then made anew. */
  function step(run: () => Promise<unknown>) {
    lastStep = lastStep.then(run).catch((error) => {
      if (connection.signalingState !== 'closed') console.warn('[peer-link] step failed', error)
    })
  }

  const tellDescription = () => onSignal({ description: connection.localDescription?.toJSON() })

  async function describe() {
    await connection.setLocalDescription()
    tellDescription()
  }

  function sendTracks() {
    for (const { sender, receiver } of connection.getTransceivers()) {
      const track = sent.get(receiver.track.kind as MediaKind) ?? null
      if (sender.track !== track) sender.replaceTrack(track).catch(() => {})
    }
  }

  async function takeNow({ description, candidate }: PeerSignal) {
    if (candidate) await connection.addIceCandidate(candidate)
    if (!description) return
    await connection.setRemoteDescription(description)
    if (description.type !== 'offer') return
    for (const transceiver of connection.getTransceivers()) transceiver.direction = 'sendrecv'
    sendTracks()
    await describe()
  }

  connection.onicecandidate = ({ candidate }) =>
    candidate && onSignal({ candidate: candidate.toJSON() })
  connection.ontrack = ({ track }) => {
    received.push(track)
    const stream = new MediaStream(received)
    if (track.kind === 'audio') {
      speaker.srcObject = stream
      speaker.play().catch((error) => console.warn('[peer-link] no sound', error))
    }
    onStream(stream)
  }

  return {
    offer(kinds) {
      for (const kind of kinds) connection.addTransceiver(kind)
      sendTracks()
      step(describe)
    },
    offerAgain: () => connection.localDescription && tellDescription(),
    take: (signal) => step(() => takeNow(signal)),
    send(kind, track) {
      sent.set(kind, track)
      sendTracks()
    },
    isConnected: () => connection.connectionState === 'connected',
    hasFailed: () => connection.connectionState === 'failed',
    close() {
      connection.close()
      speaker.srcObject = null
    },
  }
}
