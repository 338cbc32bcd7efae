export interface SocketHandlers {
  onOpen?: () => void
  /** A text frame came. */
  onMessage?: (text: string) => void
  /** The connection is over or never came about: called once, and not after a close of our own. */
  onClose?: (reason: string) => void
}

export interface Socket {
  send: (text: string) => void
  close: () => void
}

/** Opens a websocket; an address that begins with "http" is taken as well. */
export function openSocket(url: string, { onOpen, onMessage, onClose }: SocketHandlers): Socket {
  const address = new URL(url, location.href)
  address.protocol = address.protocol.replace('http', 'ws')
  const socket = new WebSocket(address)
  let closing = false

  socket.onopen = () => onOpen?.()
  socket.onmessage = ({ data }) => {
    if (!closing && typeof data === 'string') onMessage?.(data)
  }
  // A broken connection gives an error and then a close; the close alone tells of both.
  socket.onclose = ({ reason, code }) => {
    if (!closing) onClose?.(reason || `closed with code ${code}`)
  }

  return {
    send(text) {
      if (socket.readyState === WebSocket.OPEN) socket.send(text)
    },
    close() {
      closing = true
      socket.close()
    },
  }
}
