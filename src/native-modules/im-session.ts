import { onNetworkReturn } from '@/platform/network/network-return'
import { openImConnection, type ImConnection } from './im-connection'
import type { AppFrame, ImAnswer, ImCredentials, ImMessage, ServiceFrame } from './im-frames'

const FIRST_RETURN_MS = 1000
const LAST_RETURN_MS = 30_000

interface Login extends ImCredentials {
  url: string
}

/** Holds from a login to its end, also while the connection is away. */
let login: Login | undefined
let connection: ImConnection | undefined
let returnTimer: ReturnType<typeof setTimeout> | undefined
let returnMs = FIRST_RETURN_MS
const listeners: ((frame: ServiceFrame) => void)[] = []
const loginListeners: (() => void)[] = []

const comeBack = () => void connect().catch(() => {})

function comeBackLater() {
  returnTimer = setTimeout(comeBack, returnMs)
  returnMs = Math.min(2 * returnMs, LAST_RETURN_MS)
}

function openConnection({ url, ...credentials }: Login): ImConnection {
  clearTimeout(returnTimer)
  const opened = openImConnection(url, credentials, {
    onFrame: (frame) => listeners.forEach((listener) => listener(frame)),
    onEnd(isLoginOver) {
      if (connection !== opened) return
      connection = undefined
      if (isLoginOver) login = undefined
      else comeBackLater()
    },
  })
  opened.ready.then(
    () => {
      returnMs = FIRST_RETURN_MS
      for (const listener of loginListeners) listener()
    },
    () => {},
  )
  return opened
}

/** The connection, made at once when it is away; rejects with the reason when none comes about. */
async function connect(): Promise<ImConnection> {
  if (!login) throw new Error('not logged in')
  connection ??= openConnection(login)
  const current = connection
  await current.ready
  return current
}

onNetworkReturn(() => login && comeBack())

/** Who is logged in at the messaging service, and where; undefined for nobody. */
export const imLogin = (): Readonly<Login> | undefined => login

/** Logs in, in the place of whoever was. Afterwards a lost connection comes back by itself. */
export async function logInAtIm(wanted: Login): Promise<void> {
  logOutFromIm()
  login = wanted
  try {
    await connect()
  } catch (error) {
    if (login === wanted) logOutFromIm()
    throw error
  }
}

export function logOutFromIm(): void {
  login = undefined
  clearTimeout(returnTimer)
  returnMs = FIRST_RETURN_MS
  const left = connection
  connection = undefined
  left?.close('logged out')
}

/** Sends a message, and gives its answer; rejects when there is no connection or it breaks first. */
export const sendImMessage = async (message: ImMessage): Promise<ImAnswer> =>
  (await connect()).sendMessage(message)

/** Sends a frame that has no answer. */
export const sendToIm = async (frame: AppFrame): Promise<void> => (await connect()).send(frame)

/** Takes the frames that the service sends by itself. */
export const onImFrame = (listener: (frame: ServiceFrame) => void) => void listeners.push(listener)

/** Runs each time a connection is there, after a break too: the service has forgotten what the last one was told. */
export const onImConnection = (listener: () => void) => void loginListeners.push(listener)
