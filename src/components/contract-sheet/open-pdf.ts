import { isWebAddress } from '@/api/object-address'
import { showErrorToast } from '@/api/error-toast'
import { openDocument } from '@/platform/device/document'
import { downloadFile } from '@/platform/network/download'

/** Shows the PDF at an address in the system's reader, whatever is sent from there. Tells the user when it cannot. */
export async function openPdfDocument(address: string, name: string): Promise<boolean> {
  // Records come from outside: nothing but the web is to be read for them.
  const file = isWebAddress(address)
    ? await downloadFile({ url: address, name: `${name}.pdf` })
    : undefined
  const isOpen = !!file && 'path' in file && openDocument(file.path)
  if (!isOpen) showErrorToast('')
  return isOpen
}
