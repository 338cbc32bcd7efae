import { translate } from '@/locale/locale'
import { copyText } from '@/platform/device/clipboard'
import { dialNumber } from '@/platform/device/dialler'
import { showToast } from '@/platform/device/toast'

// Ways to reach somebody. Each is called within the user's tap.

/** Puts a text on the clipboard and says so. */
export async function copyContact(text: string): Promise<void> {
  if (await copyText(text)) showToast(translate('common.copied'))
}

/** Calls a phone number; on a device that cannot, it is copied. */
export async function callNumber(number: string): Promise<void> {
  if (!dialNumber(number)) await copyContact(number)
}
