import { setIconBadge } from '@/platform/device/badge'
import { uploadFile } from '@/platform/network/upload'
import type { ImCredentials, ImMessage } from './im-frames'
import { imLogin, logInAtIm, logOutFromIm, onImFrame, sendImMessage } from './im-session'

// Long operations answer through `success` or `fail`, exactly one of them and once.

interface Outcome<Args extends unknown[]> {
  success: (...args: Args) => void
  /** Gets the service's own text. */
  fail: (text: string) => void
}

type Outgoing = Pick<ImMessage, 'toUserId' | 'mark' | 'pushTitle' | 'pushDesc' | 'pushExt'>

export interface ImLoginOptions extends ImCredentials, Outcome<[]> {
  /** Address of the service. */
  url: string
}

export interface ImTextOptions extends Outgoing, Outcome<[msgKey: string, msgTime: number]> {
  text: string
}

export interface ImCustomOptions extends Outgoing, Outcome<[msgKey: string, msgTime: number]> {
  /** A JSON text. */
  data: string
  desc: string
}

export interface ImMediaOptions
  extends Outgoing, Outcome<[msgKey: string, msgTime: number, fileUrl: string]> {
  mediaType: 'image' | 'video' | 'file'
  /** Local path, without "file://". */
  filePath: string
  fileName: string
}

/** So many messages wait to be taken at most; the history of the chat has the older ones. */
const LONGEST_QUEUE = 500

/** What has arrived since `velmorImStartReceive`, as JSON texts. */
let received: string[] = []
let isReceiving = false

onImFrame(({ type, ...message }) => {
  if (type !== 'message' || !isReceiving) return
  received = [...received, JSON.stringify(message)].slice(-LONGEST_QUEUE)
})

const textOf = (error: unknown) => (error instanceof Error ? error.message : String(error))

async function sendMessage(message: ImMessage): Promise<[string, number]> {
  const answer = await sendImMessage(message)
  if (answer.type === 'failed') throw new Error(answer.message)
  return [answer.msgKey, answer.msgTime]
}

/** Puts a file where the other one can load it, and gives its address. */
async function uploadToIm(path: string): Promise<string> {
  const { url, userId, userSig } = imLogin() ?? {}
  const headers = { Authorization: `Bearer ${userId}.${userSig}` }
  const answer = await uploadFile({ url: `${url}/files`, path, headers }).result
  if ('error' in answer) throw new Error(answer.error)
  if (answer.status !== 200) throw new Error(`upload refused with status ${answer.status}`)
  return (JSON.parse(answer.body) as { url: string }).url
}

/** Whether there is a messaging service; a browser always reaches it. */
export const velmorImAvailable = (): boolean => true

/** Whether a login holds. It goes on while a lost connection comes back. */
export const velmorImLoggedIn = (): boolean => imLogin() !== undefined

export function velmorImLogin({ success, fail, ...login }: ImLoginOptions): void {
  logInAtIm(login).then(
    () => success(),
    (error) => fail(textOf(error)),
  )
}

export function velmorImSendText({ success, fail, ...message }: ImTextOptions): void {
  sendMessage({ ...message, msgType: 'text' }).then(
    (sent) => success(...sent),
    (error) => fail(textOf(error)),
  )
}

/** Sends what only apps read: a card or the signal of a call. */
export function velmorImSendCustom({ success, fail, ...message }: ImCustomOptions): void {
  sendMessage({ ...message, msgType: 'custom' }).then(
    (sent) => success(...sent),
    (error) => fail(textOf(error)),
  )
}

export function velmorImSendMedia({
  success,
  fail,
  filePath,
  mediaType: msgType,
  ...message
}: ImMediaOptions): void {
  const sender = imLogin()
  async function send(): Promise<[string, number, string]> {
    const fileUrl = await uploadToIm(filePath)
    // Whoever has logged in meanwhile did not send it.
    if (imLogin() !== sender) throw new Error('logged out')
    return [...(await sendMessage({ ...message, msgType, fileUrl })), fileUrl]
  }
  send().then(
    (sent) => success(...sent),
    (error) => fail(textOf(error)),
  )
}

/** Queues the messages that arrive from now on. */
export function velmorImStartReceive(): void {
  received = []
  isReceiving = true
}

/** The next message that has arrived, as a JSON text; "" when there is none. */
export function velmorImTakeReceived(): string {
  const [next = '', ...rest] = received
  received = rest
  return next
}

export function velmorImLogout(): void {
  logOutFromIm()
  isReceiving = false
  received = []
}

/** Shows a number at the app's icon. */
export const velmorImSetBadge = (count: number): void => setIconBadge(count)

/** Marks the conversation with a user read in the phone's own store of messages; a browser has none. */
export function velmorImMarkConversationRead(_userId: string): void {}
