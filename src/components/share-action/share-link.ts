import { LOCALE_EN, LOCALE_RU, LOCALE_ZH, translate } from '@/locale/locale'
import { SHARE_CANCELLED, shareLink } from '@/platform/device/share'
import { showToast } from '@/platform/device/toast'
import { SITE_BASE_URL } from '@/utils/settings'

export const SHARE_KIND_NEW_CAR = 'newCar'
export const SHARE_KIND_USED_CAR = 'usedCar'
export const SHARE_KIND_DEALER = 'dealer'
export const SHARE_KIND_SERVICE = 'service'
export const SHARE_KIND_NEWS = 'news'
export const SHARE_KIND_VIDEO = 'video'
export const SHARE_KIND_POST = 'post'

/** Where the public site shows each kind; a post is shown by the app itself. */
const SITE_PATHS: Readonly<Record<string, string>> = {
  [SHARE_KIND_NEW_CAR]: 'new-cars',
  [SHARE_KIND_USED_CAR]: 'vehicles',
  [SHARE_KIND_DEALER]: 'dealers',
  [SHARE_KIND_SERVICE]: 'service-products',
  [SHARE_KIND_NEWS]: 'news',
  [SHARE_KIND_VIDEO]: 'videos',
}
const POST_PATH = '/m/#/pages/buyer/forum/detail/detail?id='

/** The public address of a thing, in the reader's language where the site has it; "" when it has none. */
export function buildShareUrl(kind: string, id: number, locale: string): string {
  if (!(id > 0)) return ''
  if (kind === SHARE_KIND_POST) return SITE_BASE_URL + POST_PATH + id
  const path = SITE_PATHS[kind]
  const language = [LOCALE_EN, LOCALE_RU].find((known) => known === locale) ?? LOCALE_ZH
  return path ? `${SITE_BASE_URL}/${language}/${path}/${id}` : ''
}

/** Opens the system's share sheet, or puts the link on the clipboard where there is none. Call it within a tap. */
export async function openShareSheet(title: string, link: string): Promise<void> {
  const { code, copied } = await shareLink(title, link)
  if (copied) showToast(translate('share.linkCopied'))
  else if (code !== 0 && code !== SHARE_CANCELLED) showToast(translate('share.failed'))
}
