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

/** What the protocol calls a connection that was not closed by anybody. */
const BROKEN = 1006

function connect(url: string): WebSocket {
  const address = new URL(url, location.href)
  address.protocol = address.protocol.replace('http', 'ws')
  return new WebSocket(address)
}

/** Opens a websocket; an address that begins with "http" is taken as well. Never throws. */
export function openSocket(url: string, { onOpen, onMessage, onClose }: SocketHandlers): Socket {
  let socket: WebSocket | undefined
  let closed = false

  function end(reason: string, code: number) {
    if (closed) return
    close()
    onClose?.(reason, code)
  }

  function close() {
    closed = true
    window.removeEventListener('offline', onOffline)
    socket?.close()
  }

  // Without a network the browser keeps a connection as if it could still hear something.
  const onOffline = () => end('no network', BROKEN)
  window.addEventListener('offline', onOffline)

  try {
    socket = connect(url)
    socket.onopen = () => onOpen?.()
    socket.onmessage = ({ data }) => {
      if (!closed && typeof data === 'string') onMessage?.(data)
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
