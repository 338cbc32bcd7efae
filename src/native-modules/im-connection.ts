import { openSocket } from '@/platform/network/socket'

/** Who logs in at the messaging service, with the signature that the backend has issued. */
export interface ImCredentials {
  sdkAppId: number
  userId: string
  userSig: string
}

export interface ImFrame {
  type: string
  [field: string]: unknown
}

export interface ImConnection {
  /** Settles with the login. */
  ready: Promise<unknown>
  send: (frame: ImFrame) => void
  /** Sends a frame and gives its answer. */
  ask: (frame: ImFrame) => Promise<ImFrame>
  close: (reason: string) => void
}

interface ImConnectionHandlers {
  onFrame: (frame: ImFrame) => void
  /** Called once. The login is over, too, when the service no longer accepts it. */
  onEnd: (isLoginOver: boolean) => void
}

/** The service closes with it when the user is signed out everywhere. */
const SIGNED_OUT = 4001
/** A connection that owes an answer for so long is gone, even if the browser has not noticed. */
const ANSWER_MS = 15_000
/** Stands for the login among the frames that wait for an answer. */
const LOGIN = 0

/** One connection to the service. Whatever waits for an answer when it ends, is rejected with the reason. */
export function openImConnection(
  url: string,
  credentials: ImCredentials,
  { onFrame, onEnd }: ImConnectionHandlers,
): ImConnection {
  const waiting = new Map<unknown, { take: (frame: ImFrame) => void; fail: () => void }>()
  let lastId = LOGIN
  let endReason = ''

  function end(reason: string, isLoginOver = false) {
    if (endReason) return
    endReason = reason
    socket.close()
    for (const { fail } of waiting.values()) fail()
    onEnd(isLoginOver)
  }

  async function answerTo(id: number): Promise<ImFrame> {
    if (endReason) throw new Error(endReason)
    const limit = setTimeout(() => end('no answer'), ANSWER_MS)
    try {
      return await new Promise<ImFrame>((take, reject) =>
        waiting.set(id, { take, fail: () => reject(new Error(endReason)) }),
      )
    } finally {
      clearTimeout(limit)
      waiting.delete(id)
    }
  }

  const send = (frame: ImFrame) => socket.send(JSON.stringify(frame))

  const socket = openSocket(url, {
    onOpen: () => send({ type: 'login', ...credentials }),
    onMessage(text) {
      const frame = JSON.parse(text) as ImFrame
      if (frame.type === 'refused') return end(String(frame.message), true)
      const asked = waiting.get(frame.type === 'loggedIn' ? LOGIN : frame.id)
      if (asked) asked.take(frame)
      else onFrame(frame)
    },
    onClose: (reason, code) => end(reason, code === SIGNED_OUT),
  })
  const ready = answerTo(LOGIN)
  // Who waits for it hears of its failure; it may be nobody.
  ready.catch(() => {})

  return {
    ready,
    send,
    ask(frame) {
      const id = ++lastId
      const answer = answerTo(id)
      send({ ...frame, id })
      return answer
    },
    close: end,
  }
}
