import { onScopeDispose, watch } from 'vue'
import type { MessageType } from '@/api/conversations'
import { quietly } from '@/api/error-toast'
import { ensureImLogin, imAvailable } from '@/composables/chat/im-login'
import { velmorImStartReceive, velmorImTakeReceived } from '@/native-modules/velmor-im'
import { isGuest, sessionUserId } from '@/stores/session'

/** A message as the messaging service delivers it. */
export interface ImReceivedMessage {
  msgKey: string
  /** Epoch seconds. */
  msgTime: number
  /** The accounts of its sender and of the other one in the conversation. */
  fromUserId: string
  peerUserId: string
  msgType: MessageType
  text: string
  cdnUrl: string
  fileName: string
  fileSize: number
}

type Listener = (message: ImReceivedMessage) => void

const PASS_MS = 500
const MAX_PER_PASS = 50

let imReceiveListeners: readonly Listener[] = []
let imReceiveTimer: ReturnType<typeof setTimeout> | undefined
let imReceiveRunning = false

/** The next message that waits; undefined when there is none. */
function takeNext(): ImReceivedMessage | undefined {
  try {
    const text = velmorImTakeReceived()
    return text ? (JSON.parse(text) as ImReceivedMessage) : undefined
  } catch {
    return undefined
  }
}

function drainImReceived() {
  if (!imReceiveRunning) return
  for (let taken = 0; taken < MAX_PER_PASS; taken++) {
    const message = takeNext()
    if (!message) break
    for (const listener of imReceiveListeners) listener(message)
  }
  imReceiveTimer = setTimeout(drainImReceived, PASS_MS)
}

function stopImReceive() {
  imReceiveRunning = false
  clearTimeout(imReceiveTimer)
}

/** Logs in where necessary and hands over what arrives, as long as anybody listens. */
export async function startImReceive(): Promise<void> {
  if (isGuest.value || !imAvailable()) return
  try {
    await quietly(ensureImLogin)
  } catch {
    // The backend's events bring the messages, too.
    return
  }
  if (imReceiveRunning || imReceiveListeners.length === 0) return
  imReceiveRunning = true
  velmorImStartReceive()
  drainImReceived()
}

/** Hands the listener each message that arrives at the signed-in user, for the lifetime of the calling component. */
export function useImReceive(listener: Listener): void {
  imReceiveListeners = [...imReceiveListeners, listener]
  void startImReceive()
  watch([isGuest, sessionUserId], () => {
    stopImReceive()
    void startImReceive()
  })
  onScopeDispose(() => {
    imReceiveListeners = imReceiveListeners.filter((other) => other !== listener)
    if (imReceiveListeners.length === 0) stopImReceive()
  })
}
