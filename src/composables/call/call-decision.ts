import {
  CALL_ACTION_ACCEPT,
  CALL_ACTION_HANGUP,
  CALL_ACTION_INVITE,
  CALL_ACTION_REJECT,
} from './call-signal'
import type { CallState } from './call-state'

/** What the other side has said of a call; without an action there is nothing to act on. */
export interface CallSignalPick {
  action: string
  kind: string
  roomId: number
}

export interface CallStanding {
  state: CallState
  /** The room of the current call or of the last one. */
  roomId: number
  isCaller: boolean
}

export type CallAct = 'none' | 'ring' | 'activate' | 'end' | 'end-and-hangup'

/** What a signal means for the call as it stands. The same one can come by several ways; only the first changes anything. */
export function decideCall(
  { action, roomId }: CallSignalPick,
  { state, roomId: ownRoomId, isCaller }: CallStanding,
): CallAct {
  const isOwnRoom = roomId > 0 && roomId === ownRoomId
  if (action === CALL_ACTION_INVITE) return state === 'idle' && !isOwnRoom ? 'ring' : 'none'
  if (!isOwnRoom) return 'none'
  if (action === CALL_ACTION_ACCEPT) return state === 'calling' && isCaller ? 'activate' : 'none'
  if (action === CALL_ACTION_REJECT) return isCaller ? 'end-and-hangup' : 'end'
  return action === CALL_ACTION_HANGUP ? 'end' : 'none'
}
