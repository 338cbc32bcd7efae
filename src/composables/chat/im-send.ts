import type { MessageType, SentMessageReport } from '@/api/conversations'
import { getSessionId } from '@/api/tokens'
import { velmorImSendCustom, velmorImSendMedia, velmorImSendText } from '@/native-modules/velmor-im'
import { parseCallSignal } from '../call/call-signal'
import { callIm, ensureImLogin, ERR_IM_NOT_LOGIN, ERR_IM_PLUGIN } from './im-login'
import { pushDescOf, pushExtJson, pushTitleText } from './push-texts'

export interface OutgoingMessage {
  /** The account of the other one. */
  toUserId: string
  conversationId: number
  /** Names the message for its sender: sent again with it, the message is the same one. */
  mark?: string
  msgType: MessageType
  /** The text; the JSON text of a card or a call. */
  content: string
  /** Of a picture, a video or a file. */
  localPath?: string
  fileName?: string
  fileSize?: number
}

type ImAnswer = [msgKey: string, msgTime: number, fileUrl?: string]

const FILE_URL_PREFIX = /^file:\/\/(?=.)/
const MEDIA_TYPES = ['image', 'video', 'file'] as const

/** What the service itself shows of the messages that only apps read. */
const CUSTOM_DESCS: Partial<Record<MessageType, string>> = {
  card: '［车辆卡片］',
  service_card: '［服务卡片］',
  order_card: '［订单卡片］',
  contract_card: '［合同卡片］',
  call: '[通话]',
}

function pushOf({ msgType, content, conversationId, fileName }: OutgoingMessage) {
  const call = msgType === 'call' ? parseCallSignal(content) : undefined
  return {
    pushTitle: pushTitleText(),
    pushDesc: pushDescOf(msgType, content, call?.callType ?? fileName),
    pushExt: pushExtJson(conversationId, call?.callType, call?.roomId),
  }
}

function send(message: OutgoingMessage): Promise<ImAnswer> {
  const { toUserId, mark, msgType, content, localPath = '', fileName = '' } = message
  const common = { toUserId, mark, ...pushOf(message) }
  const mediaType = MEDIA_TYPES.find((type) => type === msgType)
  return callIm<ImAnswer>((outcome) => {
    if (mediaType) {
      const filePath = localPath.replace(FILE_URL_PREFIX, '')
      velmorImSendMedia({ ...common, ...outcome, mediaType, filePath, fileName })
    } else if (msgType === 'text') {
      velmorImSendText({ ...common, ...outcome, text: content })
    } else {
      const desc = CUSTOM_DESCS[msgType] ?? ''
      velmorImSendCustom({ ...common, ...outcome, data: content, desc })
    }
  })
}

/**
 * Sends a message to the other one through the messaging service. Gives the report that `reportSentMessage` is to take
 * to the backend, which keeps the message by it; rejects with an error text.
 */
export async function sendThroughIm(message: OutgoingMessage): Promise<SentMessageReport> {
  const { toUserId, conversationId, msgType, content, localPath, fileName = '' } = message
  const session = getSessionId()
  const checkSender = () => {
    if (!toUserId || getSessionId() !== session) throw new Error(ERR_IM_NOT_LOGIN)
  }
  checkSender()
  if (!content && !localPath) throw new Error(ERR_IM_PLUGIN)
  await ensureImLogin()
  checkSender()
  const [imMsgKey, imMsgTime, fileUrl = ''] = await send(message)
  checkSender()
  if (!imMsgKey) throw new Error(ERR_IM_PLUGIN)
  return {
    imMsgKey,
    imMsgTime,
    conversationId,
    msgType,
    content: content || fileName || msgType,
    fileUrl,
    fileName,
    fileSize: message.fileSize ?? 0,
  }
}
