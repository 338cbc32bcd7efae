import { expect, test } from 'vitest'
import { fillHoles, optional, orNull } from './record'

const Tag = { id: 0, name: '' }
const Car = {
  id: 0,
  title: '',
  sold: false,
  transferCount: -1,
  dealer: Tag,
  tags: [Tag],
  years: [0],
  labels: {} as Record<string, string>,
  ...optional({ remark: '', place: { ...Tag, tags: [Tag] } }),
}
const EMPTY_CAR = {
  id: 0,
  title: '',
  sold: false,
  transferCount: -1,
  dealer: { id: 0, name: '' },
  tags: [],
  years: [],
  labels: {},
}

test.each([
  ['nothing', undefined, EMPTY_CAR],
  ['a text', 'Not found', EMPTY_CAR],
  ['nulls', { id: null, title: null, tags: null, dealer: null, labels: null }, EMPTY_CAR],
  [
    'holes further down',
    { id: 7, tags: [null, { id: 3 }], years: [2020, null], place: { tags: [{}] } },
    {
      ...EMPTY_CAR,
      id: 7,
      tags: [{ id: 3, name: '' }],
      years: [2020],
      place: { id: 0, name: '', tags: [{ id: 0, name: '' }] },
    },
  ],
  [
    'more than is known, and values by their key',
    { more: null, labels: { a: null, b: 'B' }, sold: true, transferCount: 0 },
    { ...EMPTY_CAR, more: null, labels: { a: null, b: 'B' }, sold: true, transferCount: 0 },
  ],
])('a record that came as %s is whole', (_, sent, record) => {
  expect(fillHoles(sent, Car)).toEqual(record)
})

test('records that were filled share nothing', () => {
  const [first, second] = fillHoles<(typeof Car)[]>([{}, {}], [Car])
  first!.dealer.name = 'Geely'
  first!.tags.push({ id: 1, name: '' })
  first!.labels.a = 'A'
  expect([second, fillHoles({}, Car)]).toEqual([EMPTY_CAR, EMPTY_CAR])
})

test('a reply that may hold no data stays without', () => {
  expect([fillHoles(null, orNull(Tag)), fillHoles({ id: 2 }, orNull(Tag))]).toEqual([
    null,
    { id: 2, name: '' },
  ])
})
