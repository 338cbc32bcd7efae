import { ChatMessageRecord } from '@/api/conversations'
import { buildChatMessage, type ChatMessage } from '@/composables/chat/chat-message'
import { peerImAccount, resolvePeerAvatar } from '@/composables/chat/conversation-lookup'
import { useRealtimeEvents } from '@/composables/loading/use-realtime-events'
import { velmorImMarkConversationRead } from '@/native-modules/velmor-im'
import { sessionUserId } from '@/stores/session'
import { fillHoles } from '@/utils/record'
import { startImReceive, useImReceive, type ImReceivedMessage } from './im-receive'

export interface IncomingMessagesOptions {
  conversationId: number
  readOnly: boolean
  peerName: string
  rows: () => readonly ChatMessage[]
  appendIncoming: (row: ChatMessage) => void
  refresh: () => Promise<unknown>
  refreshSignBriefs: () => Promise<unknown>
}

/** Each gets an id of its own, far below those of messages that are being sent. */
let incomingTempSeq = -1_000_000

const timeText = (seconds: number) => (seconds > 0 ? new Date(seconds * 1000).toISOString() : '')

/** What the messaging service delivers, as the history will have it soon. */
const toRecord = (message: ImReceivedMessage, peerName: string, avatar: string) =>
  fillHoles(
    {
      id: --incomingTempSeq,
      senderUserId: Number(message.fromUserId),
      senderUserName: peerName,
      senderUserAvatar: avatar,
      msgType: message.msgType,
      content: message.text,
      fileUrl: message.cdnUrl,
      fileName: message.fileName,
      fileSize: message.fileSize,
      createdAt: timeText(message.msgTime),
      imMsgKey: message.msgKey,
    },
    ChatMessageRecord,
  )

/**
 * Brings what the other one does into an open chat: the messaging service delivers new messages at once, and the
 * backend's events tell when its history has something new.
 */
export function useIncomingMessages(options: IncomingMessagesOptions): void {
  const { conversationId, readOnly, peerName, rows, appendIncoming, refresh } = options

  async function onImReceived(message: ImReceivedMessage) {
    if (readOnly || conversationId <= 0) return
    const viewerUserId = sessionUserId.value
    const peer = await peerImAccount(conversationId, viewerUserId)
    if (!peer || message.peerUserId !== peer) return
    const avatar = await resolvePeerAvatar(rows(), conversationId)
    if (viewerUserId !== sessionUserId.value) return
    velmorImMarkConversationRead(peer)
    appendIncoming(buildChatMessage(toRecord(message, peerName, avatar), viewerUserId))
  }

  useImReceive(onImReceived)
  useRealtimeEvents(
    ({ type, data }) => {
      switch (type) {
        case 'new_message':
        case 'message_recalled':
        case 'ai_hint_ready':
          if (!data?.conversationId || data.conversationId === conversationId) void refresh()
          break
        case 'notification':
          void refresh()
          void options.refreshSignBriefs()
      }
    },
    () => {
      void refresh()
      void startImReceive()
    },
  )
}
