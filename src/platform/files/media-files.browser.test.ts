/*
 * Follows a picked blob from addMediaFile, which stores it under a numbered media path, through
 * displayUrl, which makes its blob address once and then reuses it, to removePath, which revokes
 * that address together with the table entry.
 */
import { expect, test } from 'vitest'
import { displayUrl } from './display-url'
import { removePath } from './folders'
import { addMediaFile } from './media-files'

test('one path shows a picked file, with and without "file://", until it is removed', async () => {
  const path = addMediaFile(new Blob(['pixels'], { type: 'image/jpeg' }), 'Фото 1.JPG')
  expect(path).toMatch(/^\/media\/\d+\/Фото 1\.JPG$/)

  const address = displayUrl(path)
  expect(displayUrl(`file://${path}`)).toBe(address)
  expect(await (await fetch(address)).text()).toBe('pixels')

  removePath(path)
  expect(displayUrl(path)).toBe(path)
  await expect(fetch(address)).rejects.toThrow()
})

// An ending counts as an extension only with a letter in it: ".7z" stays, while ".2026" still gets
// ".pdf". An empty type has no subtype to add.
test.each([
  ['1000012345', 'image/jpeg', '1000012345.jpg'],
  ['clip', 'video/quicktime', 'clip.mov'],
  ['clip.mp4', 'video/mp4', 'clip.mp4'],
  ['archive.7z', 'application/x-7z-compressed', 'archive.7z'],
  ['Договор от 12.12.2026', 'application/pdf', 'Договор от 12.12.2026.pdf'],
  ['contract.pdf', '', 'contract.pdf'],
  ['notes', '', 'notes'],
])('a file named %s of type "%s" becomes %s', (name, type, expected) => {
  expect(addMediaFile(new Blob([], { type }), name).split('/').at(-1)).toBe(expected)
})

test('addresses that are no local files stay, and static ones lie under the base path', () => {
  expect(displayUrl('https://example.com/a.jpg')).toBe('https://example.com/a.jpg')
  expect(displayUrl('')).toBe('')
  expect(displayUrl('/static/images/a.png')).toBe(`${import.meta.env.BASE_URL}static/images/a.png`)
})
