import { copyText } from './clipboard'

export interface ShareResult {
  /** 0 when shared, `SHARE_CANCELLED` when the user changed their mind, another one when it failed. */
  code: number
  /** The device has no share sheet, and the link is on the clipboard instead: say so. */
  copied: boolean
}

export const SHARE_CANCELLED = 1310600
const SHARE_FAILED = -1

/** Opens the system's share sheet for a link. Call it within the user's tap. */
export async function shareLink(title: string, link: string): Promise<ShareResult> {
  if (!navigator.share) {
    const copied = await copyText(link)
    return { code: copied ? 0 : SHARE_FAILED, copied }
  }
  try {
    await navigator.share({ title, text: title, url: link })
    return { code: 0, copied: false }
  } catch (error) {
    const cancelled = (error as DOMException).name === 'AbortError'
    return { code: cancelled ? SHARE_CANCELLED : SHARE_FAILED, copied: false }
  }
}
