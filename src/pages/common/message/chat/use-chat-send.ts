import { computed, watch } from 'vue'
import { apiErrorCode, isNetworkError, UNAUTHORISED_CODE } from '@/api/api-error'
import {
  ChatUploadResult,
  postConversationMessage,
  reportSentMessage,
  type MessageType,
  type SentMessageReport,
} from '@/api/conversations'
import { quietly, showFailure } from '@/api/error-toast'
import { getSessionId } from '@/api/tokens'
import { startUpload } from '@/api/upload'
import { CARD_LABEL_KEYS, isCardType } from '@/composables/chat/chat-card'
import type { ChatMessage } from '@/composables/chat/chat-message'
import { peerImAccount } from '@/composables/chat/conversation-lookup'
import { ERR_IM_NOT_LOGIN, imAvailable } from '@/composables/chat/im-login'
import { isRefusedByIm } from '@/composables/chat/im-refusal'
import { sendThroughIm } from '@/composables/chat/im-send'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { knownUserId, sessionUserId } from '@/stores/session'
import { formatFileSize, MB } from '@/utils/number-format'
import { randomUuid } from '@/utils/random-id'
import { MEDIA_SIZE_LIMITS, pickChatMedia } from './pick-chat-media'
import { tellSendFailure } from './send-failure'
import { newTempId, sendQueueOf, type PendingMessage } from './send-queue'

export interface ChatSendOptions {
  conversationId: number
  canSend: () => boolean
  /** The messages of the history. What has arrived there is no longer on its way. */
  history: () => readonly ChatMessage[]
  /** Has the history fetch what was sent; true when it has. */
  afterSend: () => Promise<boolean>
}

/** The messaging service takes no larger files. */
const IM_SIZE_LIMIT = 20 * MB
const NO_FILE = { localPath: '', fileName: '', fileSize: 0 }

const fitsIm = ({ localPath, fileSize }: PendingMessage) =>
  imAvailable() && (!localPath || (fileSize > 0 && fileSize <= IM_SIZE_LIMIT))

function checkSender({ senderUserId }: PendingMessage) {
  if (sessionUserId.value !== senderUserId) throw new Error(ERR_IM_NOT_LOGIN)
}

/** A message on its way as a row of the chat. A card has nothing to show yet but its kind. */
function toChatMessage(message: PendingMessage): ChatMessage {
  const { tempId, mark, msgType, content, localPath, fileName, fileSize } = message
  const isMedia = msgType === 'image' || msgType === 'video' || msgType === 'file'
  return {
    id: tempId,
    imMsgKey: mark,
    out: true,
    senderName: '',
    avatar: '',
    kind: isMedia ? msgType : 'text',
    msgType,
    text: isCardType(msgType) ? translate(CARD_LABEL_KEYS[msgType]) : content,
    mediaUrl: localPath,
    fileName,
    fileSize,
    isRecalled: false,
    createdAt: '',
    aiHint: '',
    hidden: false,
  }
}

/** On a slow line the user writes before it is known who that is. */
async function findSender(): Promise<number> {
  const session = getSessionId()
  const senderUserId = await knownUserId()
  if (!senderUserId || session !== getSessionId()) throw new Error(ERR_IM_NOT_LOGIN)
  return senderUserId
}

async function uploadChatFile(path: string): Promise<string> {
  try {
    return (await startUpload('POST /common/upload/chat', ChatUploadResult, path).reply).url
  } catch (error) {
    showToast(translate('commonMessageChat.uploadFailed'))
    throw error
  }
}

/**
 * Tells the backend what the other one has already. Without an answer the history may have it all the same: then the
 * message shows what has become of it, and nothing speaks of a failure.
 */
async function report(sent: SentMessageReport): Promise<void> {
  try {
    await quietly(() => reportSentMessage(sent))
  } catch (failure) {
    const isEndOfSession = apiErrorCode(failure) === UNAUTHORISED_CODE
    if (!isNetworkError(failure) && !isEndOfSession) showFailure(failure)
    throw failure
  }
}

/**
 * Sends what the user writes and picks. Each message is shown from the first moment on, is sent once however often it is
 * tried, and stays to be tried again when it has failed.
 */
export function useChatSend({ conversationId, canSend, history, afterSend }: ChatSendOptions) {
  const queue = sendQueueOf(conversationId)
  const { messages } = queue

  function update(id: number, change: Partial<PendingMessage>) {
    messages.value = messages.value.map((message) =>
      message.tempId === id ? { ...message, ...change } : message,
    )
  }

  function drop(isDone: (message: PendingMessage) => boolean) {
    if (messages.value.some(isDone)) messages.value = messages.value.filter((m) => !isDone(m))
  }

  function inOrder(message: PendingMessage, handOver: () => Promise<unknown>) {
    const handOverAsSender = () => {
      checkSender(message)
      return handOver()
    }
    queue.lastHandover = queue.lastHandover.then(handOverAsSender, handOverAsSender)
    return queue.lastHandover
  }

  async function throughIm(message: PendingMessage, toUserId: string) {
    const sent = await sendThroughIm({ ...message, toUserId, conversationId })
    update(message.tempId, { report: sent })
    return inOrder(message, () => report(sent))
  }

  async function throughBackend(message: PendingMessage) {
    const { tempId, mark: imMsgKey, msgType, content, localPath, fileName, fileSize } = message
    const fileUrl = message.fileUrl || (localPath && (await uploadChatFile(localPath)))
    update(tempId, { fileUrl })
    const sent = { imMsgKey, msgType, content, fileUrl, fileName, fileSize }
    return inOrder(message, () => postConversationMessage(conversationId, sent))
  }

  async function deliver(written: PendingMessage) {
    const senderUserId = written.senderUserId || (await findSender())
    const message = { ...written, senderUserId }
    update(message.tempId, { senderUserId })
    const { report: sent } = message
    if (sent) return inOrder(message, () => report(sent))
    const peer = fitsIm(message) ? await peerImAccount(conversationId, senderUserId) : ''
    checkSender(message)
    if (!peer) return throughBackend(message)
    try {
      return await throughIm(message, peer)
    } catch (error) {
      if (!isRefusedByIm(error)) throw error
      return throughBackend(message)
    }
  }

  async function sendPending(message: PendingMessage): Promise<boolean> {
    try {
      await deliver(message)
    } catch (error) {
      tellSendFailure(error)
      update(message.tempId, { state: 'failed' })
      return false
    }
    update(message.tempId, { state: 'sent' })
    if (await afterSend()) drop(({ tempId }) => tempId === message.tempId)
    return true
  }

  function send(
    message: Pick<PendingMessage, 'msgType' | 'content' | 'localPath' | 'fileName' | 'fileSize'>,
  ): Promise<boolean> {
    const pending: PendingMessage = {
      ...message,
      tempId: newTempId(),
      senderUserId: sessionUserId.value,
      mark: randomUuid(),
      fileUrl: '',
      state: 'sending',
    }
    messages.value = [...messages.value, pending]
    return sendPending(pending)
  }

  async function sendText(text: string): Promise<boolean> {
    const content = text.trim()
    return content !== '' && canSend() && send({ ...NO_FILE, msgType: 'text', content })
  }

  /** @param payload as `cardPayloadOf` writes it */
  async function sendCard(msgType: MessageType, payload: string): Promise<boolean> {
    return canSend() && send({ ...NO_FILE, msgType, content: payload })
  }

  /** Lets the user pick what the tool is for, and sends it. */
  async function sendToolMedia(toolKey: string): Promise<boolean> {
    if (!canSend()) return false
    const picked = await pickChatMedia(toolKey)
    if (!picked) return false
    const { mediaType, path: localPath, name: fileName, size: fileSize } = picked
    const limit = MEDIA_SIZE_LIMITS[mediaType]
    if (fileSize > limit) {
      showToast(translate('commonMessageChat.fileTooLarge', [formatFileSize(limit)]))
      return false
    }
    return send({ msgType: mediaType, content: '', localPath, fileName, fileSize })
  }

  /** Tries a message again that has failed. */
  async function retryRow(id: number): Promise<boolean> {
    const message = messages.value.find(({ tempId }) => tempId === id)
    if (!canSend() || message?.state !== 'failed') return false
    update(id, { state: 'sending' })
    return sendPending(message)
  }

  /** A message that has failed, which can be given up as well; one that the other side has already cannot. */
  function failedRowById(id: number): ChatMessage | undefined {
    const message = messages.value.find(({ tempId }) => tempId === id)
    return message?.state === 'failed' && !message.report ? toChatMessage(message) : undefined
  }

  watch(
    history,
    (rows) => {
      const arrived = new Set(rows.map(({ imMsgKey }) => imMsgKey))
      drop(({ mark }) => arrived.has(mark))
    },
    { flush: 'sync' },
  )

  return {
    pendingRows: computed(() => messages.value.map(toChatMessage)),
    sendStates: computed(() => new Map(messages.value.map(({ tempId, state }) => [tempId, state]))),
    sendText,
    sendCard,
    sendToolMedia,
    retryRow,
    failedRowById,
    dropRow: (id: number) => drop(({ tempId }) => tempId === id),
  }
}
