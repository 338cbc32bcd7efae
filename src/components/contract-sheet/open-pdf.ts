import { openWebDocument } from '@/composables/navigation/open-web-document'

/** Shows the PDF at an address in the system's reader, whatever is sent from there. Tells the user when it cannot. */
export const openPdfDocument = (
  address: string,
  name: string,
  failText?: string,
): Promise<boolean> => openWebDocument(address, `${name}.pdf`, failText)
