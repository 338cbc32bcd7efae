/*
 * Follows a signed contract from the picker through the upload to the adapter, and checks what
 * stops it on the way. The sheet and its rows are real, while the picker, the storage, the session
 * id and the PDF reader are mocked. `open` builds a sheet for a buyer, either with documents that
 * the page already has or with none, so that it loads them through the adapter. A test then opens
 * an order, sets what the picker or the upload will do, and calls `pickSigned` with a row.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError } from '@/api/api-error'
import { uploadOssFile } from '@/api/object-storage'
import { setLocale } from '@/locale/locale'
import { pickDocuments } from '@/platform/device/pickers'
import { showToast } from '@/platform/device/toast'
import type { ContractRoleAdapter } from './contract-adapter'
import { openPdfDocument } from './open-pdf'
import type { OrderDocument } from './order-documents'
import { useContractSheet } from './use-contract-sheet'

vi.mock('@/platform/pages/navigation', () => ({ openPage: vi.fn() }))
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn(), hideToast: vi.fn() }))
vi.mock('@/platform/device/pickers', () => ({ pickDocuments: vi.fn() }))
vi.mock('@/api/object-storage', () => ({ uploadOssFile: vi.fn() }))
// `session` is read when the id is asked for, not when the mock is set up, so it may be declared
// further down and a test can change it midway.
vi.mock('@/api/tokens', () => ({ getSessionId: () => session }))
vi.mock('@/stores/session', async () => ({ isGuest: (await import('vue')).ref(false) }))
vi.mock('./open-pdf', () => ({ openPdfDocument: vi.fn(async () => true) }))

/**
 * The order id serves as contract number, which shows from a row whose documents the sheet holds.
 */
const documentsOf = (orderId: number, status = 'unsigned') =>
  ['CONTRACT', 'INVOICE', 'DEALER_CONTRACT'].map(
    (documentType) =>
      ({ documentType, status, contractNo: `${orderId}`, uploadedFileUrl: '' }) as OrderDocument,
  )

let session: string
// `clearAllMocks` forgets calls but keeps implementations. The picker and the upload are therefore
// set again here, as tests replace them.
beforeEach(async () => {
  await setLocale('en')
  session = 'first'
  vi.clearAllMocks()
  pick('signed.pdf')
  vi.mocked(uploadOssFile).mockImplementation(async (path) => ({ key: `key:${path}`, bucket: '' }))
})

const pick = (name: string, size = 1000) =>
  vi
    .mocked(pickDocuments)
    .mockResolvedValue({ files: [{ path: `/${name}`, name, size }], error: '' })

function open(documents?: OrderDocument[]) {
  const adapter = {
    role: 'buyer',
    loadDocs: vi.fn(async (orderId: number) => documentsOf(orderId)),
    previewUrl: vi.fn(async (orderId: number, type: string) => `https://files/${orderId}/${type}`),
    uploadSigned: vi.fn(async () => {}),
  } satisfies ContractRoleAdapter
  const reload = vi.fn(async () => {})
  // The scope stands in for a component, so that what the composable watches or computes has an
  // owner.
  const { openContracts, contractSheet: sheet } = effectScope().run(() =>
    useContractSheet(adapter, { documents: () => documents, reload }),
  )!
  const rows = () => sheet.documents.record.value
  return { adapter, reload, openContracts, sheet, rows }
}

test('a signed copy goes to the order for which it was picked, whatever the sheet shows by then', async () => {
  const { adapter, reload, openContracts, sheet, rows } = open()
  openContracts(1)
  // Two of the three documents: the dealer's contract is not the buyer's to sign.
  await expect.poll(rows).toHaveLength(2)

  // Holds the upload back until the test calls `finish`, which leaves time to open another order
  // in between.
  let finish!: () => void
  vi.mocked(uploadOssFile).mockImplementation(async () => {
    await new Promise<void>((resolve) => (finish = resolve))
    return { key: 'key', bucket: '' }
  })
  const sending = sheet.signing.pickSigned(rows()![1]!)
  await expect.poll(() => sheet.signing.uploading).toBe(true)

  openContracts(2)
  // The rows of order 1 go at once, before those of order 2 have come, so nobody can act on the
  // wrong ones. The upload still running for order 1 does not show as busy here.
  expect(rows()).toBeUndefined()
  await expect.poll(() => rows()![0]!.contractNo).toBe('2')
  expect(sheet.signing.uploading).toBe(false)

  finish()
  await sending
  // The order id and the type are those from the time of the pick, although the sheet now shows
  // order 2.
  expect(adapter.uploadSigned.mock.calls).toEqual([[1, 'INVOICE', 'key']])
  expect(reload).toHaveBeenCalledOnce()
})

// The name needs a character before its ending, and the case of the ending does not matter.
// "scan.PDF" therefore passes the name check and fails on its size, one byte over the limit.
test.each([
  ['a picture', 'scan.jpg', 10, 'PDF only'],
  ['a name that is only an ending', '.pdf', 10, 'PDF only'],
  ['a byte too much', 'scan.PDF', 100 * 1024 * 1024 + 1, 'File exceeds 100MB'],
])('%s is refused before it is sent', async (_, name, size, text) => {
  const { openContracts, sheet, rows } = open(documentsOf(1))
  openContracts(1)
  pick(name, size)
  await sheet.signing.pickSigned(rows()![0]!)
  expect(showToast).toHaveBeenCalledWith(expect.stringContaining(text))
  expect(uploadOssFile).not.toHaveBeenCalled()
})

test('who picks nothing hears nothing; a picker that does not open says so', async () => {
  const { openContracts, sheet, rows } = open(documentsOf(1))
  openContracts(1)
  // No file and no error means that the user cancelled, which calls for no toast. With an error
  // text the same empty list is a failure to tell.
  vi.mocked(pickDocuments).mockResolvedValue({ files: [], error: '' })
  await sheet.signing.pickSigned(rows()![0]!)
  expect(showToast).not.toHaveBeenCalled()
  vi.mocked(pickDocuments).mockResolvedValue({ files: [], error: 'NotAllowedError' })
  await sheet.signing.pickSigned(rows()![0]!)
  expect(showToast).toHaveBeenCalledWith(expect.stringContaining('Cannot open the file picker'))
})

test('nothing is handed in for somebody who has signed out meanwhile', async () => {
  const { adapter, openContracts, sheet, rows } = open(documentsOf(1))
  openContracts(1)
  vi.mocked(uploadOssFile).mockImplementation(async () => {
    // The session changes during the upload, so the file has gone up but its key must not reach
    // the adapter.
    session = 'second'
    return { key: 'key', bucket: '' }
  })
  await sheet.signing.pickSigned(rows()![0]!)
  expect(adapter.uploadSigned).not.toHaveBeenCalled()
})

test('a copy of a contract that has changed since is not handed in for the new one', async () => {
  const { adapter, reload, openContracts, sheet, rows } = open(documentsOf(1))
  openContracts(1)
  // The page's row has number "1", while a fresh read gives "1-C2". The sheet has to compare the
  // two before it hands the copy in, and reloads the page when they differ.
  adapter.loadDocs.mockResolvedValue(
    documentsOf(1).map((each) => ({ ...each, contractNo: '1-C2' })),
  )
  await sheet.signing.pickSigned(rows()![0]!)
  expect(adapter.uploadSigned).not.toHaveBeenCalled()
  expect(showToast).toHaveBeenCalledWith(expect.stringContaining('The contract has changed'))
  expect(reload).toHaveBeenCalledOnce()
})

test('a refused copy shows what has become of the documents', async () => {
  const { adapter, reload, openContracts, sheet, rows } = open(documentsOf(1))
  openContracts(1)
  // The refusal comes from the last step, after the upload. The page is reloaded all the same, and
  // the sheet must not stay busy.
  adapter.uploadSigned.mockRejectedValue(new ApiError(1, 'no longer valid'))
  await sheet.signing.pickSigned(rows()![0]!)
  expect(reload).toHaveBeenCalledOnce()
  expect(sheet.signing.uploading).toBe(false)
})

test('asked for one document, the sheet opens its file; what the page has is not read again', async () => {
  const { adapter, openContracts, sheet } = open(documentsOf(1))
  // An order id of 0 stands for no order and leaves the sheet closed.
  openContracts(0)
  expect(sheet.show).toBe(false)
  openContracts(1, 'INVOICE')
  // The address comes from `previewUrl`, and the contract number is the name of the file.
  await expect.poll(() => openPdfDocument).toHaveBeenCalledWith('https://files/1/INVOICE', '1')
  expect(sheet.signing.activeDocType).toBe('INVOICE')
  expect(adapter.loadDocs).not.toHaveBeenCalled()
})
