/*
 * Checks which documents each side of an order gets as rows, what it may open or upload, and the
 * text that counts the signed ones. The same four documents serve both roles, with the texts in
 * English.
 */
import { beforeAll, expect, test } from 'vitest'
import { setLocale } from '@/locale/locale'
import { buildOrderDocRows, orderDocSignedText } from './contract-rows'
import type { OrderDocument } from './order-documents'

beforeAll(() => setLocale('en'))

const doc = (documentType: string, status: string) =>
  ({ documentType, status, contractNo: '', fileUrl: '', uploadedFileUrl: '' }) as OrderDocument

/**
 * A receipt has no label and so appears in no row and no count, although it is signed.
 */
const DOCUMENTS = [
  doc('CONTRACT', 'signed'),
  doc('INVOICE', 'uploaded'),
  doc('DEALER_CONTRACT', 'unsigned'),
  doc('RECEIPT', 'signed'),
]

// An uploaded copy counts as signed, hence 2/2 for the buyer, but it can still be replaced, so the
// invoice stays open.
test.each([
  ['buyer', 'Purchase contract, Invoice', 'INVOICE', '2/2 signed'],
  ['merchant', 'Dealer contract', 'DEALER_CONTRACT', '0/1 signed'],
] as const)('the %s signs %s; open is %s; %s', (role, own, open, count) => {
  const rows = buildOrderDocRows(DOCUMENTS, true, role)
  expect(rows.map(({ typeText }) => typeText).join(', ')).toBe(own)
  expect(rows.filter(({ canUpload }) => canUpload).map((row) => row.documentType)).toEqual([open])
  expect(orderDocSignedText(DOCUMENTS, true, role)).toBe(count)
})

test('both sides see all three, and open their own', () => {
  const rows = buildOrderDocRows(DOCUMENTS, false, 'buyer')
  expect(rows.map(({ canOpen }) => canOpen)).toEqual([true, true, false])
  expect(orderDocSignedText(DOCUMENTS, false, 'buyer')).toBe('2/3 signed')
  expect(orderDocSignedText([], false, 'buyer')).toBe('')
})

test('a void document is over', () => {
  const [row] = buildOrderDocRows([doc('CONTRACT', 'voided')], true, 'buyer')
  expect(row).toMatchObject({ statusText: 'Voided', tone: 'closed', canUpload: false })
  // Void documents are dropped before counting. None is left here, which gives "" and not "0/1".
  expect(orderDocSignedText([doc('CONTRACT', 'voided')], false, 'buyer')).toBe('')
})
