/*
 * Pins down how readKeyword parts a typed keyword and which names it offers for each word. The
 * read helper joins the names of a word with "or", the typed word first and the guesses after it.
 * The expectations rest on the real catalogue and dictionaries, so a new name there can change
 * them.
 */
import { expect, test } from 'vitest'
import { readKeyword } from './keyword'

/** What each word is looked for as, in plain letters. */
const read = (keyword: string) =>
  readKeyword(keyword).map(({ names }) =>
    names.map((name) => name.normalize('NFKC').trim()).join(' or '),
  )

test('a misspelt name is looked for as it was typed and as those that sound nearest', () => {
  expect(read('corola')).toEqual(['corola or corolla'])
  expect(read('mersedez glc')).toEqual(['mersedez or mercedes', 'glc'])
  expect(read('долфен')).toEqual(['долфен or долфин'])
  expect(read('hunci folksvagen')).toEqual(['hunci or хунци', 'folksvagen or фольксваген'])
  expect(read('зеикр')).toEqual(['зеикр or zeekr'])
})

// The root of a Russian word is looked up before sounds are compared, so an ending costs no wrong
// letters.
test('a name in another case is that name', () => {
  expect(read('танков')).toEqual(['танков or танк'])
  expect(read('хондой или атласом')).toEqual(['хондой or хонда', 'атласом or атлас'])
})

// "hong qi" is joined because its closed-up form sounds like a name.
test('names without a gap are parted, and those with one too many are joined', () => {
  expect(read('hong qi')).toEqual(['hongqi'])
  expect(read('танк-300')).toEqual(['танк', '300'])
  expect(read('бмвх3')).toEqual(['бмв', 'x3'])
  expect(read('MercedesGLC2021')).toEqual(['mercedes', 'glc', '2021'])
  expect(read('卡罗拉舒适型')).toEqual(['卡罗拉', '舒适型'])
})

// "яуулк" is what the keys of "zeekr" give in the Russian layout: я for z, у for e, л for k, к for
// r.
test('a name typed in the letters of another language is looked for as what was meant', () => {
  expect(read('яуулк 009')).toEqual(['zeekr', '009'])
  expect(read(',tksq [fdfk 2.0')).toEqual(['белый', 'хавал', '2.0'])
  expect(read('biyadi')).toEqual(['biyadi or 比亚迪'])
  expect(read('хавал аш 6')).toEqual(['хавал', 'h6'])
  expect(read('л7 про')).toEqual(['л7', 'про or pro'])
})

// "price" alone is kept, because an empty list of words would let every model through.
test('what asks for a car or its price says nothing about it, unless it stands alone', () => {
  expect(read('i want to buy a BYD Seal')).toEqual(['byd', 'seal'])
  expect(read('Хавал с пробегом из Китая, сколько стоит?')).toEqual(['хавал'])
  expect(read('有没有黑色的理想l7多少钱')).toEqual(['黑色', '理想', 'l7'])
  expect(read('ли авто цена')).toEqual(['лиавто'])
  expect(read('есть ли авто хонда')).toEqual(['хонда'])
  expect(read('请问有比亚迪汉吗')).toEqual(['比亚迪', '汉'])
  expect(read('geely до 3 млн тенге, 7 seater')).toEqual(['geely'])
  expect(read('20万以内的丰田')).toEqual(['丰田'])
  expect(read('price')).toEqual(['price'])
})

test('a year may have two figures', () => {
  expect(read('极氪009 23年')).toEqual(['极氪', '009', '2023'])
  expect(read('бмв 21 года')).toEqual(['бмв', '2021'])
  expect(read('зикр 21 г.в.')).toEqual(['зикр', '2021'])
})

// Undefined means that the word stands for no value and can only match by name.
test('a word stands for a value in all its forms, also when it was typed as two', () => {
  const values = (keyword: string) => readKeyword(keyword).map(({ standsFor }) => standsFor?.values)
  expect(values('mini van')).toEqual([['MPV']])
  expect(values('belaya тёмно-синие sedans')).toEqual([['White'], ['Blue'], ['Sedan']])
  expect(values('seres цинь wish')).toEqual([undefined, undefined, undefined])
})

// "h60" must not fall apart into "h6" and "0". The second argument of expect shows which word
// failed.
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
