import { translate, type MessageKey } from '@/locale/locale'
import { readJsonRecord } from '@/utils/json-record'
import { pad2 } from '@/utils/number-format'

export const CALL_KIND_AUDIO = 'audio'
export const CALL_KIND_VIDEO = 'video'
export type CallKind = typeof CALL_KIND_AUDIO | typeof CALL_KIND_VIDEO

export const CALL_ACTION_INVITE = 'invite'
export const CALL_ACTION_ACCEPT = 'accept'
export const CALL_ACTION_HANGUP = 'hangup'
export const CALL_ACTION_REJECT = 'reject'

export type CallAction =
  | typeof CALL_ACTION_INVITE
  | typeof CALL_ACTION_ACCEPT
  | typeof CALL_ACTION_HANGUP
  | typeof CALL_ACTION_REJECT

/** The tools of a chat that start a call. */
export const TOOL_CALL_AUDIO = 'call-audio'
export const TOOL_CALL_VIDEO = 'call-video'

/** What the apps of two people tell each other about a call, as the content of a chat message. */
export interface CallSignal {
  bizType: 'call'
  /** What this version does not know is no reason to ring. */
  action: CallAction | (string & {})
  callType: CallKind | (string & {})
  /** Names the call; 0 stands for none. */
  roomId: number
  /** On "hangup", the seconds that the call has lasted. */
  duration: number
  /** Who has sent it, 0 when the signal does not tell. */
  fromUserId: number
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : '')
const numberOf = (value: unknown) => (typeof value === 'number' ? value : 0)

/** The signal in a message's content; undefined when it holds none. */
export function parseCallSignal(text: string): CallSignal | undefined {
  const written = readJsonRecord(text)
  const action = textOf(written?.action)
  if (written?.bizType !== 'call' || !action) return undefined
  return {
    bizType: 'call',
    action,
    callType: textOf(written.callType) || CALL_KIND_AUDIO,
    roomId: numberOf(written.roomId),
    duration: numberOf(written.duration),
    fromUserId: numberOf(written.fromUserId),
  }
}

/** The content of a message that carries a signal. */
export const buildCallSignal = (
  action: CallAction,
  callType: CallKind,
  roomId: number,
  duration: number,
): string => JSON.stringify({ bizType: 'call', action, callType, roomId, duration })

/** Whether the call is over with it. */
export const isTerminalCallAction = (action: string): boolean =>
  action === CALL_ACTION_HANGUP || action === CALL_ACTION_REJECT

/** What the call screen says of a call that stands at "calling", "ringing" or "active". */
export function callStateTextOf(state: string, kind: string): string {
  const isVideo = kind === CALL_KIND_VIDEO
  const keys: Record<string, MessageKey> = {
    calling: 'commonMessageChat.callCalling',
    ringing: isVideo
      ? 'commonMessageChat.callIncomingVideo'
      : 'commonMessageChat.callIncomingAudio',
    active: 'commonMessageChat.callActive',
  }
  return translate(keys[state] ?? '')
}

export const permissionDeniedText = (kind: string): string =>
  translate(
    kind === CALL_KIND_VIDEO
      ? 'commonMessageChat.callPermissionVideo'
      : 'commonMessageChat.callPermissionAudio',
  )

/** 01:15, 1:00:00; "" for a call that never came about. */
export function formatCallDuration(seconds: number): string {
  if (seconds <= 0) return ''
  const hours = Math.floor(seconds / 3600)
  const rest = `${pad2(Math.floor(seconds / 60) % 60)}:${pad2(seconds % 60)}`
  return hours > 0 ? `${hours}:${rest}` : rest
}

export const callKindText = (kind: string): string =>
  translate(
    kind === CALL_KIND_VIDEO ? 'commonMessageChat.callVideo' : 'commonMessageChat.callAudio',
  )

/** How a call that is over stands in the chat: "Voice call 01:15", "Video call Not connected". */
export function callSummaryText({ callType, duration }: CallSignal): string {
  const length = formatCallDuration(duration) || translate('commonMessageChat.callMissed')
  return `${callKindText(callType)} ${length}`
}
