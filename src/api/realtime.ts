/** The events that the backend's websocket sends, each as {type, data}. */
export interface RealtimeEvents {
  /** Without data when the user has read something, or blocked somebody, in another window. */
  new_message: { conversationId: number; unreadCount: number } | undefined
  message_recalled: { conversationId: number }
  notification: null
  ai_hint_ready: { conversationId: number }
  call_invite: CallInvite
  call_update: CallUpdate
}

export interface CallInvite {
  conversationId: number
  kind: 'audio' | 'video'
  roomId: number
}

export interface CallUpdate {
  action: 'accept' | 'hangup' | 'reject'
  kind: 'audio' | 'video'
  /** 0 stands for the room of the running call. */
  roomId: number
}

/** One event as its listeners get it; `data` is missing when the backend sent none. */
export type RealtimeEvent = {
  [Type in keyof RealtimeEvents]: { type: Type; data?: RealtimeEvents[Type] }
}[keyof RealtimeEvents]
