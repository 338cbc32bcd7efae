import { openOutside } from '@/platform/device/outside'

/** Opens an address in another app; call it within the user's tap. False when nothing could open it. */
export const velmorOpenUrl = (url: string): boolean => openOutside(url)
