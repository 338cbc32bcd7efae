/*
 * Checks how a user's changes are merged with what others have saved meanwhile. The versions run
 * from what was opened to what is sent now, with unanswered tries between them.
 */
import { expect, test } from 'vitest'
import { keepNewer, keepNewerParts } from './keep-newer'

const opened = { price: 128, text: 'As new', country: 'CN', city: 'HZ', photos: ['a'], note: '' }
const newer = { price: 138, text: 'Sold soon', country: 'KG', city: 'OS', photos: ['b'], note: 'b' }
/**
 * Each change is laid over the opened form to make a full version; the last argument names fields
 * that are kept or replaced together.
 */
const save = (...changes: Partial<typeof opened>[]) =>
  keepNewer(
    newer,
    [opened, ...changes.map((change) => ({ ...opened, ...change }))],
    [['country', 'city']],
  )

// With a changed city the country returns to "CN" too, as "KG" would not belong to it. In the last
// row 128 equals the opened price but still wins over 138, because the try with 120 came between.
test.each([
  ['nothing', [{}], {}],
  ['a text, also when it is emptied', [{ text: '' }], { text: '' }],
  ['a list', [{ photos: ['a', 'c'] }], { photos: ['a', 'c'] }],
  ['one of two fields that belong together', [{ city: 'NB' }], { country: 'CN', city: 'NB' }],
  ['what a try without an answer has changed', [{ price: 120 }, {}], { price: 128 }],
])('what others have saved stays, whoever changes %s', (_, changes, kept) =>
  expect(save(...changes)).toEqual({ ...newer, ...kept }),
)

// Each letter is a photo: "x" is added here, "n" by others. In the fifth row the stored "x" came
// from the user's own try, so it goes.
test.each([
  ['one that was added on each side', ['abc', 'abcx'], 'abcn', 'abcnx'],
  ['one that was taken out here', ['abc', 'ac'], 'abcn', 'acn'],
  ['one that was taken out there', ['abc', 'abcx'], 'ac', 'acx'],
  ['one that a try without an answer has added', ['abc', 'abcx', 'abcx'], 'abcx', 'abcx'],
  ['the same one, and is taken out again', ['abc', 'abcx', 'abc'], 'abcx', 'abc'],
  ['the order that only its user has changed', ['abc', 'cab'], 'abc', 'cab'],
])('of two lists of photos, the saved one has %s', (_, versions, stored, saved) => {
  const lists = versions.map((names) => [...names])
  expect(keepNewerParts([...stored], lists).join('')).toBe(saved)
})
