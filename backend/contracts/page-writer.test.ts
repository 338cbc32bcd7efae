/*
 * Tests that together never splits its block, with wrappers around two PDFDocument methods that
 * count pages and note where each text was last drawn.
 */
import PDFDocument from 'pdfkit'
import { expect, test, vi } from 'vitest'
import { createWriter } from './page-writer'

test('what belongs together stands on one page, wherever it begins', () => {
  let page = 0
  const pageOf: Record<string, number> = {}
  const { addPage, text } = PDFDocument.prototype
  vi.spyOn(PDFDocument.prototype, 'addPage').mockImplementation(function (
    this: typeof PDFDocument.prototype,
    ...args
  ) {
    page++
    return addPage.apply(this, args)
  })
  vi.spyOn(PDFDocument.prototype, 'text').mockImplementation(function (
    this: typeof PDFDocument.prototype,
    ...args: unknown[]
  ) {
    pageOf[String(args[0])] = page
    return text.apply(this, args as Parameters<typeof text>)
  })
  const pages = new Set<number>()
  // A row of size 10 is 14.5 high and a page has 759.89, so 52 rows fit: the block begins on both
  // sides of the page's end.
  for (let rowsAbove = 40; rowsAbove < 60; rowsAbove++) {
    // Reset before createWriter, as the PDFDocument constructor adds the first page itself.
    page = 0
    const { row, space, together } = createWriter('', '')
    for (let index = 0; index < rowsAbove; index++) row({ text: 'Above' })
    together(() => {
      row({ text: 'First' })
      space(50)
      row({ text: 'a name that takes several lines '.repeat(8) }, { text: 'Last' })
    })
    expect(pageOf['First']).toBe(pageOf['Last'])
    pages.add(pageOf['Last']!)
  }
  // Shows that the block was met on both pages.
  expect(pages.size).toBe(2)
})
