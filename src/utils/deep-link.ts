import { SUPPORTED_LOCALES } from '@/locale/locale'
import {
  PAGE_DEALER_DETAIL,
  PAGE_NEW_CAR_DETAIL,
  PAGE_NEWS_DETAIL,
  PAGE_SERVICE_DETAIL,
  PAGE_USED_CAR_DETAIL,
  PAGE_VIDEO_DETAIL,
} from './page-paths'

/** A page's address in the app follows. */
export const DEEP_LINK_PAGE_PREFIX = 'velmor://page'
/** The path of a shared link follows: a kind and an id, with or without a language before them. */
export const DEEP_LINK_OPEN_PREFIX = 'velmor://open'

const DETAIL_PAGES = new Map([
  ['new-cars', PAGE_NEW_CAR_DETAIL],
  ['vehicles', PAGE_USED_CAR_DETAIL],
  ['dealers', PAGE_DEALER_DETAIL],
  ['service-products', PAGE_SERVICE_DETAIL],
  ['news', PAGE_NEWS_DETAIL],
  ['videos', PAGE_VIDEO_DETAIL],
])

const isLanguage = (segment?: string) => SUPPORTED_LOCALES.some((locale) => locale === segment)

function sharedPageUrl(path: string): string {
  const segments = path.split(/[?#]/)[0]!.split('/').filter(Boolean)
  // The language of the one who shared it does not change that of the reader.
  if (segments.length === 3 && isLanguage(segments[0])) segments.shift()
  const [kind = '', id = ''] = segments
  const page = segments.length === 2 && DETAIL_PAGES.get(kind)
  return page && /^\d{1,19}$/.test(id) && /[1-9]/.test(id) ? `${page}?id=${id}` : ''
}

/** The in-app address that a link of the app's own scheme stands for, "" when it stands for none. */
export function parseDeepLink(link: string): string {
  const text = link.trim()
  if (text.startsWith(DEEP_LINK_PAGE_PREFIX)) {
    const url = text.slice(DEEP_LINK_PAGE_PREFIX.length).split('#')[0]!
    return url.startsWith('/pages/') ? url : ''
  }
  return text.startsWith(DEEP_LINK_OPEN_PREFIX)
    ? sharedPageUrl(text.slice(DEEP_LINK_OPEN_PREFIX.length))
    : ''
}
