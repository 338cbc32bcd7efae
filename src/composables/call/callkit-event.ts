/** What the user has done on the phone's own call screen. */
export interface CallkitEvent {
  type: string
  conversationId: number
  roomId: number
  kind: string
  peerName: string
}

const numberOf = (text = '') => (/^\d{1,15}$/.test(text) ? Number(text) : 0)

/** Reads an event like "answer:12:3456:video:Li Wei". */
export function parseCallkitEvent(text: string): CallkitEvent {
  const [type = '', conversationId, roomId, kind, peerName = ''] = text.split(':')
  return {
    type,
    conversationId: numberOf(conversationId),
    roomId: numberOf(roomId),
    kind: kind || 'audio',
    peerName,
  }
}
