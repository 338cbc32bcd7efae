/**
 * Push notifications for a browser: in place of a phone maker's service, the backend delivers them over a socket while
 * the app is open.
 *
 * Frames are JSON. The app sends {type: "register", appId, key, clientId} with the id it got before or "", and
 * {type: "unregister"}. The backend answers {type: "registered", clientId} or {type: "refused", code, message}, and
 * sends {type: "notification", id, title, body, payload}.
 */
import { hostWindow } from '../host'
import { onNetworkReturn } from '../network/network-return'
import { openSocket, type Socket } from '../network/socket'
import { readText, removeText, writeText } from '../storage'
import { drawOver } from './layers'
import { showNotification } from './notifications'
import PushBanner from './push-banner.vue'

export interface PushAccess {
  /** Address of the push socket. */
  url: string
  appId: number
  key: string
}

export interface PushResult {
  /** 0 for success. */
  code: number
  message: string
}

interface PushNotification {
  id: string
  title: string
  body: string
  payload: string
}

type PushFrame =
  | { type: 'registered'; clientId: string }
  | ({ type: 'refused' } & PushResult)
  | ({ type: 'notification' } & PushNotification)

const CLIENT_ID_KEY = 'push.clientId'
const RECONNECT_MS = { first: 1000, longest: 30_000 }
const MOST_IN_SIGHT = 10

let socket: Socket | undefined
let reconnectTimer: ReturnType<typeof setTimeout> | undefined
/** Set while the socket is away. */
let reconnect: (() => void) | undefined
let clientId = ''
let shownInFront = true
let launchPayload = ''
let removeBanner: (() => void) | undefined
/** The latest ones, which may still be in sight. */
let presented: readonly { payload: string; remove: () => void }[] = []
const tapListeners = new Set<(payload: string) => void>()

function reportTap(payload: string) {
  if (tapListeners.size === 0) launchPayload = payload
  for (const listener of tapListeners) listener(payload)
}

function showBanner(title: string, text: string, onTap: () => void): () => void {
  removeBanner?.()
  const remove = drawOver(PushBanner, { title, text, onTap, onGone: () => remove() })
  removeBanner = remove
  return remove
}

function present({ id, title, body, payload }: PushNotification) {
  if (!hostWindow.document.hidden && !shownInFront) return
  const onTap = () => reportTap(payload)
  const remove =
    showNotification({ title, text: body, key: id }, onTap) ?? showBanner(title, body, onTap)
  presented = [...presented, { payload, remove }].slice(-MOST_IN_SIGHT)
}

/** Takes away the notifications that have become idle, given their payloads. */
export function removeNotifications(isIdle: (payload: string) => boolean): void {
  for (const { payload, remove } of presented) if (isIdle(payload)) remove()
  presented = presented.filter(({ payload }) => !isIdle(payload))
}

function readFrame(text: string): PushFrame | undefined {
  try {
    return JSON.parse(text) as PushFrame
  } catch {
    return undefined
  }
}

function disconnect() {
  clearTimeout(reconnectTimer)
  reconnect = undefined
  socket?.close()
  socket = undefined
}

function connect(access: PushAccess, wait: number, settle: (result: PushResult) => void) {
  clearTimeout(reconnectTimer)
  reconnect = undefined
  const { url, appId, key } = access
  let nextWait = wait
  const connection = openSocket(url, {
    onOpen: () =>
      connection.send(
        JSON.stringify({ type: 'register', appId, key, clientId: readText(CLIENT_ID_KEY) }),
      ),
    onMessage(text) {
      const frame = readFrame(text)
      if (frame?.type === 'notification') present(frame)
      if (frame?.type === 'registered') {
        clientId = frame.clientId
        writeText(CLIENT_ID_KEY, clientId)
        nextWait = RECONNECT_MS.first
        settle({ code: 0, message: '' })
      }
      if (frame?.type === 'refused') {
        disconnect()
        settle({ code: frame.code, message: frame.message })
      }
    },
    onClose(reason) {
      settle({ code: -1, message: reason })
      const longerWait = Math.min(nextWait * 2, RECONNECT_MS.longest)
      reconnect = () => connect(access, longerWait, settle)
      reconnectTimer = setTimeout(reconnect, nextWait)
    },
  })
  socket = connection
}

onNetworkReturn(() => reconnect?.())

/**
 * Registers this browser for notifications. Without a connection it answers with a failure and goes on trying, so that
 * `pushClientId` can come later.
 */
export function registerPush(access: PushAccess): Promise<PushResult> {
  disconnect()
  return new Promise((resolve) => connect(access, RECONNECT_MS.first, resolve))
}

/** The id by which the backend reaches this browser, "" until it is registered. */
export function pushClientId(): string {
  return clientId
}

/** Ends the notifications; the next registration gives another id. */
export function unregisterPush(): void {
  socket?.send(JSON.stringify({ type: 'unregister' }))
  disconnect()
  removeBanner?.()
  clientId = ''
  removeText(CLIENT_ID_KEY)
}

/** Calls the listener with the payload of each notification that is tapped. Returns a function that ends it. */
export function onNotificationTap(listener: (payload: string) => void): () => void {
  tapListeners.add(listener)
  return () => tapListeners.delete(listener)
}

/** The payload of a notification that was tapped before anyone listened, "" when there is none; given once. */
export function takeLaunchPayload(): string {
  const payload = launchPayload
  launchPayload = ''
  return payload
}

/** Whether notifications show while the app is in front; they do at first. */
export function showPushInFront(shown: boolean): void {
  shownInFront = shown
}
