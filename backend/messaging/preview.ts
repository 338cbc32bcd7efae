/*
 * Turns a message into one line of text in the reader's language. previewOf settles recalled
 * messages first, then calls, then plain text, and joins a label with a file name or card title
 * for the rest. The order matters: a recalled message must not show its content, whatever its
 * type.
 */
import type { MessageType } from '../../src/api/conversations'
import { texts, type Lang, type Texts } from '../core/texts'
import { readCallSignal } from './call-signals'
import { cardTitle } from './cards'
import { translate } from './hints'

/** What the preview of a message needs of it. */
export interface PreviewedMessage {
  senderUserId: number
  msgType: MessageType
  content: string
  fileName: string
  recalledAt: string
}

const RECALLED = texts('消息已撤回', 'Message recalled', 'Сообщение отозвано')
const OWN = texts('我：', 'You: ', 'Вы: ')
const NOT_CONNECTED = texts('未接通', 'Not connected', 'Не состоялся')
const CALLS = {
  audio: texts('语音通话', 'Voice call', 'Аудиозвонок'),
  video: texts('视频通话', 'Video call', 'Видеозвонок'),
}

const KINDS: Record<Exclude<MessageType, 'text' | 'call'>, Texts> = {
  image: texts('[图片]', '[Photo]', '[Фото]'),
  video: texts('[视频]', '[Video]', '[Видео]'),
  audio: texts('[语音]', '[Voice message]', '[Голосовое]'),
  file: texts('[文件]', '[File]', '[Файл]'),
  card: texts('[车辆]', '[Car]', '[Авто]'),
  service_card: texts('[服务]', '[Service]', '[Услуга]'),
  order_card: texts('[订单]', '[Order]', '[Заказ]'),
  contract_card: texts('[合同]', '[Contract]', '[Договор]'),
}

/** Keeps the direction of a text to itself: figures in Arabic would change places behind a Latin word. */
const isolated = (text: string) => `\u2068${text}\u2069`

/**
 * Minutes are not turned into hours: 372 gives "06:12" and 3725 gives "62:05".
 */
const clock = (seconds: number): string =>
  [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, '0')).join(':')

function callPreview(content: string, lang: Lang): string {
  const signal = readCallSignal(content)
  if (!signal) return ''
  // A duration of 0 counts as not connected, so an invitation still ringing reads the same.
  return `${CALLS[signal.callType][lang]} ${signal.duration ? clock(signal.duration) : NOT_CONNECTED[lang]}`
}

/** One line for a message, as lists and notifications show it to one of the two. */
export function previewOf(message: PreviewedMessage, lang: Lang, readerId: number): string {
  const { msgType, content, fileName } = message
  if (message.recalledAt) return RECALLED[lang]
  if (msgType === 'call') return callPreview(content, lang)
  const own = message.senderUserId === readerId ? OWN[lang] : ''
  // The reader's own words stay as written; the other side's are translated, or shown as they are
  // where translate yields nothing.
  if (msgType === 'text') return own ? own + isolated(content) : translate(content, lang) || content
  const detail = msgType === 'file' ? fileName : cardTitle(msgType, content, lang)
  // Without a detail, trimEnd removes the space left after the label.
  return `${own}${KINDS[msgType][lang]} ${detail}`.trimEnd()
}
