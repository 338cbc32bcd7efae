// Pages that more than one module opens, with the keys of their queries.

export const PAGE_LAUNCH = '/pages/common/launch/launch'
/** Query: "redirect", the encoded address to go on to. */
export const PAGE_LOGIN = '/pages/common/login/login'
/** Query: "doc". */
export const PAGE_LEGAL = '/pages/common/legal/legal'
export const LEGAL_DOC_PRIVACY = 'privacy'
export const LEGAL_DOC_TERMS = 'terms'
/** Opened as a dialog over the current page. */
export const PAGE_PRIVACY_CONSENT = '/pages/common/privacy/privacy-consent'
/** Opened as a dialog over the current page. */
export const PAGE_APP_UPDATE = '/pages/common/app-update/app-update'
export const PAGE_ONLINE_SERVICE = '/pages/common/online-service/online-service'
export const PAGE_BUYER_SHELL = '/pages/buyer/shell/shell'
export const PAGE_MERCHANT_SHELL = '/pages/merchant/shell/shell'
export const PAGE_BUYER_PROFILE = '/pages/buyer/mine/profile/profile'
export const PAGE_CONTACT = '/pages/buyer/contact/contact'
export const PAGE_ACCOUNT_DELETE = '/pages/common/account-delete/account-delete'
/** Query: "conversationId". */
export const PAGE_CHAT = '/pages/common/message/chat/chat'
/** Query: "kind", "room" and "convId". */
export const PAGE_CALL = '/pages/common/call/call'
export const CALL_QUERY_ROOM = 'room'
/** Query: "id". */
export const PAGE_BUYER_ORDER_DETAIL = '/pages/buyer/order/detail/detail'
/** Query: either `ORDER_DOWN_QUERY_ID` and `ORDER_DOWN_QUERY_TYPE`, or `ORDER_DOWN_QUERY_UNITS`. */
export const PAGE_ORDER_DOWN = '/pages/buyer/order/down/down'
export const ORDER_DOWN_QUERY_ID = 'id'
export const ORDER_DOWN_QUERY_TYPE = 'type'
/** Units joined by ",": item type, item id and quantity, joined by `ORDER_UNIT_SEPARATOR`. */
export const ORDER_DOWN_QUERY_UNITS = 'units'
export const ORDER_UNIT_SEPARATOR = ':'
/** Query: "id". */
export const PAGE_DEALER_DETAIL = '/pages/buyer/dealer/detail/detail'
/** Query: "id". */
export const PAGE_SERVICE_DETAIL = '/pages/buyer/service/detail/detail'
/** Query: "id". */
export const PAGE_NEW_CAR_DETAIL = '/pages/buyer/vehicle/detail/detail'
/** Query: "id". */
export const PAGE_VIDEO_DETAIL = '/pages/buyer/video/detail/detail'
/** Query: "id". */
export const PAGE_FORUM_DETAIL = '/pages/buyer/forum/detail/detail'
/** Query: "id". */
export const PAGE_USED_CAR_DETAIL = '/pages/buyer/vehicle/detail-used/detail-used'
/** Query: "id". */
export const PAGE_NEWS_DETAIL = '/pages/buyer/news/detail/detail'
/** Query: "seriesId", or "id" with or without "seriesId". */
export const PAGE_NEW_CAR_CONFIG = '/pages/buyer/vehicle/config-new/config-new'
/** Query: "keyword", or none. */
export const PAGE_USED_CAR_LIST = '/pages/buyer/vehicle/list-used/list-used'
export const PAGE_RANK = '/pages/buyer/rank/rank'
export const PAGE_MERCHANT_CERTIFICATION = '/pages/merchant/certification/certification'
export const PAGE_MERCHANT_SUB_ACCOUNTS = '/pages/merchant/sub-accounts/sub-accounts'
/** Query: "id". */
export const PAGE_MERCHANT_ORDER_DETAIL = '/pages/merchant/order/detail/detail'

/** The pages that a guest is sent to sign in for. */
export const PROTECTED_PAGES: readonly string[] = [
  '/pages/buyer/order/list/list',
  PAGE_BUYER_ORDER_DETAIL,
  '/pages/buyer/order/sign/sign',
  '/pages/buyer/order/aftersale/aftersale',
  PAGE_ORDER_DOWN,
  '/pages/buyer/mine/favorites/favorites',
  '/pages/buyer/mine/address/address',
  PAGE_BUYER_PROFILE,
  '/pages/common/password/password',
  '/pages/common/blocked-users/blocked-users',
  PAGE_ACCOUNT_DELETE,
  '/pages/common/message/interact/interact',
  '/pages/common/message/notice/notice',
  '/pages/buyer/message/chat-storage/chat-storage',
  PAGE_CHAT,
  '/pages/buyer/forum/mine/mine',
  '/pages/merchant/stats/stats',
  '/pages/merchant/store/store',
  PAGE_MERCHANT_SUB_ACCOUNTS,
  '/pages/merchant/publish/publish',
  '/pages/merchant/service-publish/service-publish',
  PAGE_MERCHANT_ORDER_DETAIL,
]
