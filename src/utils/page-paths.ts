/*
 * Gives pages their in-app addresses as constants and derives two things from such addresses: the
 * root page of a side, and the list of pages that need a sign-in. Through "satisfies PagePath" the
 * compiler rejects an address that the type does not admit, while the constant keeps its own
 * literal type. The addresses here begin with a slash but the paths in ROUTES do not, so the slash
 * has to be added before the two are compared. The list is worked out once, when the module loads.
 */
import { ROUTES, type PagePath } from './routes'

// Pages that more than one module opens; `pageUrl` adds a query.

export const PAGE_LAUNCH = '/pages/common/launch/launch' satisfies PagePath
/**
 * Among the pages that isOpenToOutside refuses, as are the launch, consent, update and call pages.
 */
export const PAGE_LOGIN = '/pages/common/login/login' satisfies PagePath
export const PAGE_LEGAL = '/pages/common/legal/legal' satisfies PagePath
/**
 * Not an address, so no PagePath check covers this value or the next one.
 */
export const LEGAL_DOC_PRIVACY = 'privacy'
export const LEGAL_DOC_TERMS = 'terms'
/** Opened as a dialog over the current page. */
export const PAGE_PRIVACY_CONSENT = '/pages/common/privacy/privacy-consent' satisfies PagePath
/** Opened as a dialog over the current page. */
export const PAGE_APP_UPDATE = '/pages/common/app-update/app-update' satisfies PagePath
export const PAGE_ONLINE_SERVICE = '/pages/common/online-service/online-service' satisfies PagePath
/**
 * shellOf falls back to this page for every path outside pages/merchant/, those under
 * pages/common/ included.
 */
export const PAGE_BUYER_SHELL = '/pages/buyer/shell/shell' satisfies PagePath
/**
 * shellOf gives this page for paths under pages/merchant/, with or without the leading slash.
 * Moving a page into or out of that folder therefore changes its root page.
 */
export const PAGE_MERCHANT_SHELL = '/pages/merchant/shell/shell' satisfies PagePath
export const PAGE_BUYER_PROFILE = '/pages/buyer/mine/profile/profile' satisfies PagePath
export const PAGE_CONTACT = '/pages/buyer/contact/contact' satisfies PagePath
export const PAGE_ACCOUNT_DELETE = '/pages/common/account-delete/account-delete' satisfies PagePath
export const PAGE_CHAT = '/pages/common/message/chat/chat' satisfies PagePath
export const PAGE_CALL = '/pages/common/call/call' satisfies PagePath
export const PAGE_BUYER_ORDER_LIST = '/pages/buyer/order/list/list' satisfies PagePath
export const PAGE_BUYER_ORDER_DETAIL = '/pages/buyer/order/detail/detail' satisfies PagePath
export const PAGE_BUYER_ORDER_AFTERSALE =
  '/pages/buyer/order/aftersale/aftersale' satisfies PagePath
export const PAGE_ORDER_DOWN = '/pages/buyer/order/down/down' satisfies PagePath
/** Stands inside the units that the order page is opened with. */
export const ORDER_UNIT_SEPARATOR = ':'
/**
 * parseDeepLink appends "?id=" straight to this path and to the other detail pages it maps, so
 * they must not carry a query of their own.
 */
export const PAGE_DEALER_DETAIL = '/pages/buyer/dealer/detail/detail' satisfies PagePath
export const PAGE_SERVICE_DETAIL = '/pages/buyer/service/detail/detail' satisfies PagePath
export const PAGE_NEW_CAR_DETAIL = '/pages/buyer/vehicle/detail/detail' satisfies PagePath
export const PAGE_VIDEO_DETAIL = '/pages/buyer/video/detail/detail' satisfies PagePath
export const PAGE_FORUM_DETAIL = '/pages/buyer/forum/detail/detail' satisfies PagePath
/**
 * Shared links reach this page by the kind "vehicles"; "new-cars" leads to PAGE_NEW_CAR_DETAIL.
 */
export const PAGE_USED_CAR_DETAIL =
  '/pages/buyer/vehicle/detail-used/detail-used' satisfies PagePath
export const PAGE_NEWS_DETAIL = '/pages/buyer/news/detail/detail' satisfies PagePath
export const PAGE_NEW_CAR_CONFIG = '/pages/buyer/vehicle/config-new/config-new' satisfies PagePath
export const PAGE_USED_CAR_LIST = '/pages/buyer/vehicle/list-used/list-used' satisfies PagePath
export const PAGE_RANK = '/pages/buyer/rank/rank' satisfies PagePath
export const PAGE_MERCHANT_CERTIFICATION =
  '/pages/merchant/certification/certification' satisfies PagePath
export const PAGE_MERCHANT_SUB_ACCOUNTS =
  '/pages/merchant/sub-accounts/sub-accounts' satisfies PagePath
export const PAGE_MERCHANT_STATS = '/pages/merchant/stats/stats' satisfies PagePath
export const PAGE_MERCHANT_GOODS_DETAIL = '/pages/merchant/goods/detail/detail' satisfies PagePath
export const PAGE_VEHICLE_PUBLISH = '/pages/merchant/publish/publish' satisfies PagePath
export const PAGE_LICENCE = '/pages/merchant/publish/licence/licence' satisfies PagePath
export const PAGE_LICENCE_CAMERA = '/pages/merchant/publish/licence/camera' satisfies PagePath
export const PAGE_SERVICE_PUBLISH =
  '/pages/merchant/service-publish/service-publish' satisfies PagePath
/**
 * Kept apart from PAGE_BUYER_ORDER_DETAIL: shellOf leads from here to the merchant shell, from
 * that one to the buyer shell.
 */
export const PAGE_MERCHANT_ORDER_DETAIL = '/pages/merchant/order/detail/detail' satisfies PagePath

/** The root page of the side that a page belongs to: whoever leaves a page with none below comes there. */
export const shellOf = (path: string): PagePath =>
  /^\/?pages\/merchant\//.test(path) ? PAGE_MERCHANT_SHELL : PAGE_BUYER_SHELL

/** The pages that a guest is sent to sign in for. */
export const PROTECTED_PAGES: readonly PagePath[] = ROUTES.filter((route) => 'needs' in route).map(
  ({ path }) => `/${path}` as const,
)
