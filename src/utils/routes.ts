type QueryKeys = Readonly<Record<string, '' | 0>>

/** Page metadata that the page stack acts on; every page draws its own header. */
interface Route {
  /** Path without a leading "/"; also the page's name in the page stack. */
  readonly path: string
  /** Who may open the page: whoever is signed in, or only who is no guest. Without it everybody may. */
  readonly needs?: 'session' | 'user'
  /** What it is opened with, each key with the empty value that a missing one counts as. */
  readonly query?: QueryKeys
  /** What it may be opened with besides. */
  readonly optionalQuery?: QueryKeys
  /** Static title of the page. Screens show translated titles of their own. */
  readonly title?: string
  /** The page must not have any header area. */
  readonly navigationStyle?: 'custom'
  /** The content scrolls inside its own views, never the page. */
  readonly disableScroll?: boolean
  readonly backgroundColorContent?: string
  readonly isEntry?: boolean
  readonly isQuit?: boolean
}

export const APP_CONFIG = {
  displayName: 'Velmor',
  entryPagePath: 'pages/common/launch/launch',
  entryPageQuery: '',
  navigationStyle: 'custom',
  backgroundColor: '#161616',
  navigationTextStyle: 'white',
} as const

/**
 * Every page of the app: no navigation reaches a page that is not in this table. Their code is loaded ahead in this order,
 * so what is likely to be opened first stands first.
 */
export const ROUTES = [
  {
    path: 'pages/common/launch/launch',
    isQuit: true,
    isEntry: true,
    navigationStyle: 'custom',
    disableScroll: true,
    backgroundColorContent: '#161616',
  },
  { path: 'pages/buyer/shell/shell', title: 'Velmor', disableScroll: true },
  {
    path: 'pages/buyer/vehicle/detail/detail',
    title: '车辆详情',
    query: { id: 0 },
    optionalQuery: { seriesId: 0 },
  },
  { path: 'pages/buyer/vehicle/detail-used/detail-used', title: '二手车详情', query: { id: 0 } },
  { path: 'pages/buyer/vehicle/list-new/list-new', title: '新车车源' },
  {
    path: 'pages/buyer/vehicle/list-used/list-used',
    title: '二手车源',
    optionalQuery: { keyword: '' },
  },
  { path: 'pages/buyer/vehicle/deals/deals', title: '性价比专区' },
  {
    path: 'pages/buyer/vehicle/config-new/config-new',
    title: '车辆配置清单',
    optionalQuery: { id: 0, seriesId: 0 },
  },
  { path: 'pages/buyer/vehicle/config-used/config-used', title: '车辆配置清单', query: { id: 0 } },
  { path: 'pages/buyer/vehicle/search/search', title: '搜索' },
  { path: 'pages/merchant/shell/shell', title: '商家端', disableScroll: true },
  { path: 'pages/merchant/certification/certification', title: '车商认证' },
  {
    path: 'pages/common/login/login',
    title: '登录',
    // The page, or the tab of the buyer's shell, to go on to.
    optionalQuery: { redirect: '', tab: '' },
  },
  { path: 'pages/common/password/password', title: '修改登录密码', needs: 'session' },
  { path: 'pages/common/blocked-users/blocked-users', title: '黑名单', needs: 'user' },
  { path: 'pages/common/account-delete/account-delete', title: '注销账号', needs: 'session' },
  { path: 'pages/buyer/dealer/list/list', title: '认证车商' },
  { path: 'pages/buyer/dealer/detail/detail', title: '商家详情', query: { id: 0 } },
  {
    path: 'pages/buyer/order/down/down',
    title: '确认下单',
    needs: 'user',
    // Either one item, or units: item type, item id and quantity joined by ":", and these by ",".
    optionalQuery: { id: 0, type: '', units: '' },
  },
  {
    path: 'pages/buyer/order/list/list',
    title: '全部订单',
    needs: 'user',
    optionalQuery: { status: '' },
  },
  { path: 'pages/buyer/order/detail/detail', title: '订单详情', needs: 'user', query: { id: 0 } },
  { path: 'pages/buyer/order/sign/sign', title: '签署合同', needs: 'user', query: { id: 0 } },
  {
    path: 'pages/buyer/order/aftersale/aftersale',
    title: '退款/售后',
    needs: 'user',
    query: { id: 0 },
  },
  { path: 'pages/buyer/mine/profile/profile', title: '编辑资料', needs: 'user' },
  { path: 'pages/buyer/mine/favorites/favorites', title: '我的收藏', needs: 'user' },
  { path: 'pages/buyer/mine/address/address', title: '地址簿', needs: 'user' },
  { path: 'pages/buyer/mine/settings/settings', title: '设置' },
  { path: 'pages/buyer/mine/storage/storage', title: '存储空间' },
  { path: 'pages/buyer/mine/clean-cache/clean-cache', title: '清理缓存' },
  {
    path: 'pages/common/message/chat/chat',
    title: '聊天',
    needs: 'user',
    query: { conversationId: 0 },
    optionalQuery: { peerName: '', readOnly: '' },
  },
  {
    path: 'pages/common/call/call',
    title: '通话',
    disableScroll: true,
    query: { kind: '', room: 0, convId: 0 },
    optionalQuery: { peerName: '' },
  },
  {
    path: 'pages/common/app-update/app-update',
    navigationStyle: 'custom',
    disableScroll: true,
    backgroundColorContent: 'transparent',
  },
  {
    path: 'pages/common/privacy/privacy-consent',
    navigationStyle: 'custom',
    disableScroll: true,
    backgroundColorContent: 'transparent',
  },
  { path: 'pages/common/legal/legal', title: '隐私政策', query: { doc: '' } },
  {
    path: 'pages/common/online-service/online-service',
    title: '在线客服',
    optionalQuery: { about: '' },
  },
  {
    path: 'pages/buyer/message/chat-storage/chat-storage',
    title: '聊天记录空间管理',
    needs: 'user',
  },
  {
    path: 'pages/common/message/interact/interact',
    title: '评论互动',
    needs: 'user',
    query: { id: 0 },
  },
  {
    path: 'pages/common/message/notice/notice',
    title: '通知详情',
    needs: 'user',
    query: { id: 0 },
  },
  { path: 'pages/buyer/news/list/list', title: '汽车行业资讯' },
  { path: 'pages/buyer/news/detail/detail', title: '资讯详情', query: { id: 0 } },
  { path: 'pages/buyer/forum/list/list', title: '寻车论坛' },
  { path: 'pages/buyer/forum/detail/detail', title: '帖子详情', query: { id: 0 } },
  { path: 'pages/buyer/forum/post/post', title: '发帖', optionalQuery: { id: 0 } },
  { path: 'pages/buyer/forum/mine/mine', title: '我的帖子', needs: 'user' },
  { path: 'pages/buyer/video/detail/detail', title: '视频详情', query: { id: 0 } },
  { path: 'pages/buyer/rank/rank', title: '排行榜' },
  { path: 'pages/buyer/partner/partner', title: '全球合作商' },
  { path: 'pages/buyer/partner/detail/detail', title: '合作商详情', query: { id: 0 } },
  { path: 'pages/buyer/logistics/logistics', title: '物流运价' },
  { path: 'pages/buyer/contact/contact', title: '联系我们', optionalQuery: { about: '' } },
  { path: 'pages/buyer/service/detail/detail', title: '服务商品详情', query: { id: 0 } },
  {
    path: 'pages/merchant/publish/publish',
    title: '发布车辆',
    needs: 'user',
    optionalQuery: { id: 0 },
  },
  { path: 'pages/merchant/goods/detail/detail', title: '车辆详情', query: { id: 0 } },
  { path: 'pages/merchant/publish/licence/licence', title: '行驶证识别', needs: 'user' },
  {
    path: 'pages/merchant/publish/licence/camera',
    needs: 'user',
    // 1 when the photo is to be kept.
    optionalQuery: { keep: 0 },
    navigationStyle: 'custom',
    disableScroll: true,
    backgroundColorContent: '#000000',
  },
  {
    path: 'pages/merchant/order/detail/detail',
    title: '订单详情',
    needs: 'user',
    query: { id: 0 },
  },
  { path: 'pages/merchant/sub-accounts/sub-accounts', title: '子账号管理', needs: 'user' },
  {
    path: 'pages/merchant/service-publish/service-publish',
    title: '发布服务商品',
    needs: 'user',
    optionalQuery: { id: 0 },
  },
  { path: 'pages/merchant/store/store', title: '店铺设置', needs: 'user' },
  {
    path: 'pages/merchant/stats/stats',
    title: '数据中心',
    needs: 'user',
    optionalQuery: { tab: '' },
  },
] as const satisfies readonly Route[]

type AppRoute = (typeof ROUTES)[number]

/** The address of a page without a query. */
export type PagePath = `/${AppRoute['path']}`

type RouteOf<Path extends PagePath> = Extract<
  AppRoute,
  { path: Path extends `/${infer Name}` ? Name : never }
>

type ValuesOf<Keys> = { -readonly [Key in keyof Keys]: Keys[Key] extends 0 ? number : string }

type QueryPart<Path extends PagePath, Part extends 'query' | 'optionalQuery'> =
  RouteOf<Path> extends Readonly<Record<Part, infer Keys>> ? ValuesOf<Keys> : object

/** What a page is opened with. */
export type PageQuery<Path extends PagePath> = QueryPart<Path, 'query'> &
  Partial<QueryPart<Path, 'optionalQuery'>>

const routes: ReadonlyMap<string, Route> = new Map(ROUTES.map((route) => [`/${route.path}`, route]))

/** The table's entry for an address with or without a leading "/", and with or without a query. */
export const routeOf = (url: string): Route | undefined =>
  routes.get(url.replace(/^\/?/, '/').split('?')[0]!)
