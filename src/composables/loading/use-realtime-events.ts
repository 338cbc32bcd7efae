import { onScopeDispose, watch } from 'vue'
import type { RealtimeEvent } from '@/api/realtime'
import { getAccessToken } from '@/api/tokens'
import { onNetworkReturn } from '@/platform/network/network-return'
import { openSocket, type Socket } from '@/platform/network/socket'
import { isGuest } from '@/stores/session'
import { readJsonRecord } from '@/utils/json-record'
import { API_BASE_URL } from '@/utils/settings'

type EventListener = (event: RealtimeEvent) => void

/** The events after which the message centre reloads. */
export const MESSAGE_REFRESH_EVENTS: readonly string[] = [
  'new_message',
  'message_recalled',
  'notification',
]

const FIRST_RECONNECT_MS = 1000
const LAST_RECONNECT_MS = 30_000

let socketListeners: readonly EventListener[] = []
let socketReconnectListeners: readonly (() => void)[] = []
/** The socket that is open or opening: there is never a second one. */
let currentSocket: Socket | undefined
let socketReconnectTimer: ReturnType<typeof setTimeout> | undefined
let socketReconnectDelayMs = FIRST_RECONNECT_MS

const isSocketWanted = () =>
  socketListeners.length > 0 && !isGuest.value && Boolean(getAccessToken())

const buildSocketUrl = () => `${API_BASE_URL}/ws?token=${encodeURIComponent(getAccessToken())}`

function parseFrame(text: string): RealtimeEvent | undefined {
  const { type, data } = readJsonRecord(text) ?? {}
  return typeof type === 'string' && type ? ({ type, data } as RealtimeEvent) : undefined
}

function scheduleSocketReconnect() {
  clearTimeout(socketReconnectTimer)
  if (!isSocketWanted()) return
  socketReconnectTimer = setTimeout(connectRealtimeSocket, socketReconnectDelayMs)
  socketReconnectDelayMs = Math.min(2 * socketReconnectDelayMs, LAST_RECONNECT_MS)
}

function connectRealtimeSocket() {
  if (currentSocket || !isSocketWanted()) return
  clearTimeout(socketReconnectTimer)
  /** What a socket tells counts only while it is the current one. */
  const ifCurrent =
    <Args extends unknown[]>(handle: (...args: Args) => void) =>
    (...args: Args) => {
      if (currentSocket === socket) handle(...args)
    }
  const socket = openSocket(buildSocketUrl(), {
    onOpen: ifCurrent(() => {
      socketReconnectDelayMs = FIRST_RECONNECT_MS
      for (const listener of socketReconnectListeners) listener()
    }),
    onMessage: ifCurrent((text: string) => {
      const event = parseFrame(text)
      if (event) for (const listener of socketListeners) listener(event)
    }),
    onClose: ifCurrent(() => {
      currentSocket = undefined
      scheduleSocketReconnect()
    }),
  })
  currentSocket = socket
}

// A socket that was lost with the network need not wait for its turn.
onNetworkReturn(connectRealtimeSocket)

function disconnectSocket() {
  clearTimeout(socketReconnectTimer)
  const socket = currentSocket
  currentSocket = undefined
  socket?.close()
}

const without = <T>(list: readonly T[], item: T) => {
  const index = list.indexOf(item)
  return index < 0 ? list : list.toSpliced(index, 1)
}

/**
 * Hands the listener every event that the backend sends the signed-in user, for the lifetime of the calling component.
 * `onReconnect` runs whenever the connection is there, the first time too: nobody has told of what came before.
 */
export function useRealtimeEvents(listener: EventListener, onReconnect?: () => void): void {
  socketListeners = [...socketListeners, listener]
  if (onReconnect) socketReconnectListeners = [...socketReconnectListeners, onReconnect]
  connectRealtimeSocket()

  watch(isGuest, (guest) => (guest ? disconnectSocket() : connectRealtimeSocket()))

  onScopeDispose(() => {
    socketListeners = without(socketListeners, listener)
    if (onReconnect) socketReconnectListeners = without(socketReconnectListeners, onReconnect)
    if (socketListeners.length === 0) disconnectSocket()
  })
}
