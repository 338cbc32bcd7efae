import { findRoute } from '@/platform/pages/route-table'
import {
  PAGE_APP_UPDATE,
  PAGE_CALL,
  PAGE_LAUNCH,
  PAGE_LOGIN,
  PAGE_PRIVACY_CONSENT,
} from './page-paths'

/** Pages that the app opens at moments of its own. */
const OWN_PAGES = [PAGE_LAUNCH, PAGE_PRIVACY_CONSENT, PAGE_APP_UPDATE, PAGE_LOGIN, PAGE_CALL]

/** Whether an in-app address that came from outside, by a link or a redirect, may be opened. */
export function isOpenToOutside(url: string): boolean {
  const route = findRoute(url)
  return !!route && !OWN_PAGES.includes(`/${route.path}`)
}
