import { readJsonRecord } from '@/utils/json-record'
import {
  PAGE_BUYER_ORDER_DETAIL,
  PAGE_CALL,
  PAGE_CHAT,
  PAGE_FORUM_DETAIL,
  PAGE_MERCHANT_ORDER_DETAIL,
  PAGE_USED_CAR_DETAIL,
} from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'

/** What a notification tells of the page that it is about. */
export interface PushPayload {
  version: number
  type: string
  /** The order, conversation, post or vehicle. */
  bizId: number
  /** The side of the app that it is meant for: "buyer" or "dealer". */
  app: string
  noticeId: number
  /** Of a call: "audio", "video" or "". */
  kind: string
  /** Of a call. */
  room: number
}

export type PushTarget =
  'messageCenter' | 'orderDetail' | 'chat' | 'postDetail' | 'vehicleDetail' | 'call'

const LATEST_VERSION = 1

const numberOf = (value: unknown) => (Number.isSafeInteger(value) ? (value as number) : 0)
const textOf = (value: unknown) => (typeof value === 'string' ? value : '')

/** Reads the text that came with a notification; undefined when it is none of ours. */
export function parsePushPayload(text: string): PushPayload | undefined {
  const fields = readJsonRecord(text)
  if (!fields) return undefined
  const kind = textOf(fields.kind)
  return {
    version: numberOf(fields.v),
    type: textOf(fields.t) || textOf(fields.type),
    bizId: numberOf(fields.id) || numberOf(fields.refId),
    app: textOf(fields.app),
    noticeId: numberOf(fields.nid),
    kind: kind === 'audio' || kind === 'video' ? kind : '',
    room: numberOf(fields.room),
  }
}

/** What a tap on the notification leads to; what this version does not know, to the message centre. */
export function pushRouteTarget({ version, type, bizId, room }: PushPayload): PushTarget {
  if (version > LATEST_VERSION || bizId <= 0) return 'messageCenter'
  if (type.startsWith('order_')) return 'orderDetail'
  if (type === 'new_message') return 'chat'
  if (type === 'post_reply') return 'postDetail'
  if (type === 'new_comment') return 'vehicleDetail'
  if (type === 'call_invite') return room > 0 ? 'call' : 'chat'
  return 'messageCenter'
}

/** The address of the call page. */
export function callPageUrl(conversationId: number, kind: string, roomId: number): string {
  return pageUrl(PAGE_CALL, { kind, room: roomId, convId: conversationId })
}

/** The address of the page that a notification is about; "" for the message centre, which is a tab of the shells. */
export function pushPageUrl(payload: PushPayload, merchantSession: boolean): string {
  const { bizId, app, kind, room } = payload
  switch (pushRouteTarget(payload)) {
    case 'orderDetail': {
      const isSellers = merchantSession && app === 'dealer'
      return pageUrl(isSellers ? PAGE_MERCHANT_ORDER_DETAIL : PAGE_BUYER_ORDER_DETAIL, {
        id: bizId,
      })
    }
    case 'chat':
      return pageUrl(PAGE_CHAT, { conversationId: bizId })
    case 'postDetail':
      return pageUrl(PAGE_FORUM_DETAIL, { id: bizId })
    case 'vehicleDetail':
      return pageUrl(PAGE_USED_CAR_DETAIL, { id: bizId })
    case 'call':
      return callPageUrl(bizId, kind, room)
    case 'messageCenter':
      return ''
  }
}
