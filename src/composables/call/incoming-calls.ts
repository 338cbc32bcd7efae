import type { RealtimeEvent } from '@/api/realtime'

// The app cannot take calls yet: it does not ring, and there is no call whose signals it could follow.

/** Catches up with the other side of a running call; does nothing without one. */
export async function pollCallSignals(): Promise<void> {}

/** Takes what the backend tells of calls. */
export function onCallRealtimeEvent(_event: RealtimeEvent): void {}

/** Rings for a call and shows it; false when it is not taken. Never rejects. */
export async function openIncomingCall(
  _conversationId: number,
  _kind: string,
  _roomId: number,
  _peerName = '',
): Promise<boolean> {
  return false
}
