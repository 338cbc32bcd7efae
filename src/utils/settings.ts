import { appAddress } from '@/platform/app-address'

declare global {
  interface ImportMetaEnv {
    readonly VITE_API_BASE_URL?: string
    readonly VITE_SITE_BASE_URL?: string
    readonly VITE_LIVE_CHAT_URL?: string
    readonly VITE_OSS_BUCKETS?: string
    readonly VITE_OSS_PUBLIC_HOST_SUFFIX?: string
    readonly VITE_MAP_URL_ZH?: string
    readonly VITE_MAP_URL_EN?: string
    readonly VITE_MAP_URL_RU?: string
  }
}

const env = import.meta.env

/** The folder that the page is served from: the local backend answers beside it. */
const SERVED_FROM = new URL(env.BASE_URL, appAddress()).href.replace(/\/$/, '')

/** Address of the backend, without a trailing "/". Without a setting it lies beside the page. */
export const API_BASE_URL = (env.VITE_API_BASE_URL || `${SERVED_FROM}/api`).replace(/\/$/, '')

/** Address of the public web site, without a trailing "/": every shared link begins with it. */
export const SITE_BASE_URL = (env.VITE_SITE_BASE_URL || SERVED_FROM).replace(/\/$/, '')

/** The operator's live-chat page. */
export const LIVE_CHAT_URL = env.VITE_LIVE_CHAT_URL || `${SERVED_FROM}/livechat?user_id=agent`

/** What the backend knows the app by. */
export const APP_KEY = 'quorell'

/** The app's own storage buckets, for production and for tests: the first labels of their hosts. */
export const OWN_OSS_BUCKETS: readonly string[] = (
  env.VITE_OSS_BUCKETS || 'velmor-media,velmor-media-test'
).split(',')

/** How the public hosts of the storage provider end; they resize pictures on request. */
export const OSS_PUBLIC_HOST_SUFFIX = env.VITE_OSS_PUBLIC_HOST_SUFFIX || '.objects.velmor.example'

/** The maps that show the way to a firm, by language. */
export const MAP_URLS = {
  zh: env.VITE_MAP_URL_ZH || 'https://uri.amap.com',
  en: env.VITE_MAP_URL_EN || 'https://www.google.com',
  ru: env.VITE_MAP_URL_RU || 'https://yandex.ru',
} as const
