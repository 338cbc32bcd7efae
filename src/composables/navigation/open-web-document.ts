import { showErrorToast } from '@/api/error-toast'
import { isHttpUrl } from '@/api/object-address'
import { openDocument } from '@/platform/device/document'
import { downloadFile } from '@/platform/network/download'

/**
 * Shows the file at an address: a PDF in the system's reader, any other kind as the system does. Tells the user when it
 * cannot.
 *
 * @param failText in place of a network error
 */
export async function openWebDocument(
  address: string,
  fileName: string,
  failText = '',
): Promise<boolean> {
  // Records come from outside: nothing but the web is to be read for them.
  const file = isHttpUrl(address) ? await downloadFile({ url: address, name: fileName }) : undefined
  const isOpen = !!file && 'path' in file && openDocument(file.path)
  if (!isOpen) showErrorToast(failText)
  return isOpen
}
