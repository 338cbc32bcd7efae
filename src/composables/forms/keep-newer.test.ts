import { expect, test } from 'vitest'
import { keepNewer } from './keep-newer'

const opened = { price: 128, text: 'As new', country: 'CN', city: 'HZ', photos: ['a'], note: '' }
const newer = { price: 138, text: 'Sold soon', country: 'KG', city: 'OS', photos: ['b'], note: 'b' }
const save = (...changes: Partial<typeof opened>[]) =>
  keepNewer(
    newer,
    [opened, ...changes.map((change) => ({ ...opened, ...change }))],
    [['country', 'city']],
  )

test.each([
  ['nothing', [{}], {}],
  ['a text, also when it is emptied', [{ text: '' }], { text: '' }],
  ['a list', [{ photos: ['a', 'c'] }], { photos: ['a', 'c'] }],
  ['one of two fields that belong together', [{ city: 'NB' }], { country: 'CN', city: 'NB' }],
  ['what a try without an answer has changed', [{ price: 120 }, {}], { price: 128 }],
])('what others have saved stays, whoever changes %s', (_, changes, kept) =>
  expect(save(...changes)).toEqual({ ...newer, ...kept }),
)
