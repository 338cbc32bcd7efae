import { expect, test } from 'vitest'
import { readKeyword } from './keyword'

/** What each word is looked for as, in plain letters. */
const read = (keyword: string) =>
  readKeyword(keyword).map(({ names }) => names.map((name) => name.normalize('NFKC')).join(' or '))

test('a misspelt name is looked for as it was typed and as the nearest ones', () => {
  expect(read('corola')).toEqual(['corola or corolla'])
  expect(read('mersedez bens')).toEqual(['mersedez or mercedes', 'bens'])
  expect(read('долфен')).toEqual(['долфен or долфин'])
  expect(read('зеикр')).toEqual(['зеикр or зеекр or зикр'])
})

test('names without a gap are parted', () => {
  expect(read('танк-300')).toEqual(['танк', '300'])
  expect(read('бмвх3')).toEqual(['бмв', 'x3'])
  expect(read('MercedesGLC2021')).toEqual(['mercedes', 'glc', '2021'])
  expect(read('卡罗拉舒适型')).toEqual(['卡罗拉', '舒适型'])
})

test('what means something else is left alone', () => {
  for (const word of [
    'tang',
    'patrol',
    'petrol',
    'fiat',
    'seat',
    'h60',
    'greater',
    'lsh970',
    '坦客',
  ])
    expect(read(word), word).toEqual([word])
})
