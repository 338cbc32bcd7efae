import { startDeadline } from '@/platform/network/deadline'
import { openSocket } from '@/platform/network/socket'
import type { AppFrame, ImAnswer, ImCredentials, ImMessage, ServiceFrame } from './im-frames'

export interface ImConnection {
  /** Settles with the login. */
  ready: Promise<unknown>
  send: (frame: AppFrame) => void
  sendMessage: (message: ImMessage) => Promise<ImAnswer>
  close: (reason: string) => void
}

interface ImConnectionHandlers {
  onFrame: (frame: ServiceFrame) => void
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
  const waiting = new Map<unknown, { take: (answer: ServiceFrame) => void; fail: () => void }>()
  let lastId = LOGIN
  let endReason = ''

  function end(reason: string, isLoginOver = false) {
    if (endReason) return
    endReason = reason
    socket.close()
    for (const { fail } of waiting.values()) fail()
    onEnd(isLoginOver)
  }

  async function answerTo(id: number): Promise<ServiceFrame> {
    if (endReason) throw new Error(endReason)
    const stopWaiting = startDeadline(() => end('no answer'), ANSWER_MS)
    try {
      return await new Promise<ServiceFrame>((take, reject) =>
        waiting.set(id, { take, fail: () => reject(new Error(endReason)) }),
      )
    } finally {
      stopWaiting()
      waiting.delete(id)
    }
  }

  const send = (frame: AppFrame) => socket.send(JSON.stringify(frame))

  const socket = openSocket(url, {
    onOpen: () => send({ type: 'login', ...credentials }),
    onMessage(text) {
      const frame = JSON.parse(text) as ServiceFrame
      if (frame.type === 'refused') return end(frame.message, true)
      const asked = waiting.get(frame.type === 'loggedIn' ? LOGIN : 'id' in frame && frame.id)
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
    sendMessage(message) {
      const id = ++lastId
      const answer = answerTo(id)
      send({ ...message, type: 'send', id })
      return answer as Promise<ImAnswer>
    },
    close: end,
  }
}
