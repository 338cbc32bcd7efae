import { startDeadline } from './deadline'
import { endDeadRequests } from './under-way'

export interface SocketHandlers {
  onOpen?: () => void
  /** A text frame came. */
  onMessage?: (text: string) => void
  /**
   * The connection is over or never came about: called once, and not after a close of our own. The code is that of the
   * websocket protocol.
   */
  onClose?: (reason: string, code: number) => void
}

export interface Socket {
  /** Sends a text frame; one for a connection that is not open is lost. */
  send: (text: string) => void
  close: () => void
}

/** What the backend sends every 10 seconds: a line that has died without a word is as quiet as one without news. */
export type AliveFrame = '{"type":"alive"}'

const ALIVE: AliveFrame = '{"type":"alive"}'
const LONGEST_SILENCE_MS = 25_000
/** A backend that tells nothing of the kind is silent for as long as nothing happens. */
let isToldAlive = false

/** What the protocol calls a connection that was not closed by anybody. */
const BROKEN = 1006

/** So many connections to a host a browser keeps for its next requests. */
const KEPT_CONNECTIONS = 6

let asked: Promise<unknown> | undefined

/**
 * Has the browser find out which of its other connections have died with the line: its next requests would take them and
 * wait for a minute each.
 */
function tryKeptConnections(url: string) {
  const { origin } = new URL(url.replace(/^ws/, 'http'), location.href)
  const ask = () => {
    const signal = AbortSignal.timeout(3000)
    return fetch(origin, { method: 'HEAD', mode: 'no-cors', cache: 'no-store', signal })
  }
  asked ??= Promise.allSettled(Array.from({ length: KEPT_CONNECTIONS }, ask)).then(
    () => (asked = undefined),
  )
}

function connect(url: string): WebSocket {
  const address = new URL(url, location.href)
  address.protocol = address.protocol.replace('http', 'ws')
  return new WebSocket(address)
}

/** Opens a websocket; an address that begins with "http" is taken as well. Never throws. */
export function openSocket(url: string, { onOpen, onMessage, onClose }: SocketHandlers): Socket {
  let socket: WebSocket | undefined
  let closed = false
  let stopWaiting = () => {}

  function end(reason: string, code: number) {
    if (closed) return
    close()
    onClose?.(reason, code)
  }

  function close() {
    closed = true
    stopWaiting()
    window.removeEventListener('offline', onOffline)
    socket?.close()
  }

  // Without a network the browser keeps a connection as if it could still hear something.
  const onOffline = () => end('no network', BROKEN)
  window.addEventListener('offline', onOffline)

  function fallSilent() {
    endDeadRequests()
    tryKeptConnections(url)
    end('silence', BROKEN)
  }

  function hear() {
    stopWaiting()
    if (isToldAlive) stopWaiting = startDeadline(fallSilent, LONGEST_SILENCE_MS)
  }

  try {
    socket = connect(url)
    hear()
    socket.onopen = () => onOpen?.()
    socket.onmessage = ({ data }) => {
      if (closed) return
      isToldAlive ||= data === ALIVE
      hear()
      if (typeof data === 'string' && data !== ALIVE) onMessage?.(data)
    }
    // A broken connection gives an error and then a close; the close alone tells of both.
    socket.onclose = ({ reason, code }) => end(reason || `closed with code ${code}`, code)
  } catch (error) {
    // The caller first gets the socket, as for any other failure.
    setTimeout(() => end(String(error), BROKEN))
  }

  return {
    send(text) {
      if (socket?.readyState === WebSocket.OPEN) socket.send(text)
    },
    close,
  }
}
