import { parseDeepLink } from '@/utils/deep-link'
import { isOpenToOutside } from '@/utils/outside-page'
import { createRepeatGuard } from '@/utils/repeat-guard'
import { openPageOnce, whenAppPageReady } from './open-page-once'

const isRepeatedLink = createRepeatGuard()

/** Opens the page that a link of the app's own scheme names, once the launch page is gone; "" stands for no link. */
export function openDeepLink(link: string): void {
  if (!link || isRepeatedLink(link)) return
  const url = parseDeepLink(link)
  if (isOpenToOutside(url)) whenAppPageReady(() => openPageOnce(url))
}
