import type { CallSignalPick } from './call-decision'
import {
  CALL_ACTION_ACCEPT,
  CALL_ACTION_HANGUP,
  CALL_ACTION_INVITE,
  CALL_ACTION_REJECT,
  isTerminalCallAction,
  type CallSignal,
} from './call-signal'

/** What tells of calls in a chat message. */
export interface CallRowRef {
  id: number
  msgType: string
  /** Sent by this user, in whatever window. */
  out: boolean
  signal?: CallSignal
}

const ACTIONS: readonly string[] = [
  CALL_ACTION_INVITE,
  CALL_ACTION_ACCEPT,
  CALL_ACTION_HANGUP,
  CALL_ACTION_REJECT,
]

/**
 * The first signal of the other side that is newer than the watermark, with the watermark to go on from. A reader that is
 * not primed passes over all that is there, so that old signals change nothing.
 */
export function pickCallSignal(
  rows: readonly CallRowRef[],
  watermark: number,
  primed: boolean,
): CallSignalPick & { watermark: number } {
  let reached = watermark
  for (const { id, msgType, out, signal } of rows) {
    if (msgType !== 'call' || id <= reached) continue
    reached = id
    if (!primed || out || !signal || !ACTIONS.includes(signal.action)) continue
    const { action, callType: kind, roomId } = signal
    return { action, kind, roomId, watermark: reached }
  }
  return { action: '', kind: '', roomId: 0, watermark: reached }
}

/** Without the invitations that somebody has answered or taken back: they ring no more. */
export function withoutAnswered(rows: readonly CallRowRef[]): CallRowRef[] {
  const isInvite = ({ signal }: CallRowRef) => signal?.action === CALL_ACTION_INVITE
  const answered = new Set(rows.filter((row) => !isInvite(row)).map(({ signal }) => signal?.roomId))
  return rows.map((row) =>
    isInvite(row) && answered.has(row.signal!.roomId) ? { ...row, signal: undefined } : row,
  )
}

/** A signal in the history of a conversation, newest first. */
export interface StoredSignal {
  signal?: CallSignal
  out: boolean
  createdAt: string
  /** What its sender's window has marked it with. */
  imMsgKey: string
}

const inRoom = (stored: readonly StoredSignal[], roomId: number) =>
  stored.filter(({ signal }) => signal?.roomId === roomId)

export const isCallOver = (stored: readonly StoredSignal[], roomId: number): boolean =>
  inRoom(stored, roomId).some(({ signal }) => isTerminalCallAction(signal!.action))

/** Where the invitation of the other side stands, the newest first; -1 when it is not there. */
export const invitationIndex = (stored: readonly StoredSignal[], roomId: number): number =>
  stored.findIndex(
    ({ out, signal }) => !out && signal?.action === CALL_ACTION_INVITE && signal.roomId === roomId,
  )

/** The invitation of the other side that still waits for an answer. */
export function openInvitation(
  stored: readonly StoredSignal[],
  roomId: number,
): StoredSignal | undefined {
  const signals = inRoom(stored, roomId)
  const isWaiting = signals.every(({ signal }) => signal!.action === CALL_ACTION_INVITE)
  return isWaiting ? signals.find(({ out }) => !out) : undefined
}

/** The mark of what this user said first to a call that rang: the other windows then have no say in it. */
export const firstAnswerKey = (
  stored: readonly StoredSignal[],
  roomId: number,
): string | undefined =>
  inRoom(stored, roomId).findLast(({ out, signal }) => out && signal!.action !== CALL_ACTION_INVITE)
    ?.imMsgKey
