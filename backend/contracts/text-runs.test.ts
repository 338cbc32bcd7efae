/*
 * Checks that the contract fonts have a glyph for each of the listed letters, and that runsOf puts
 * text of mixed directions on paper in the right order. The second check goes through drawn, which
 * turns a run round where its font would, so the expected strings stand as the eye meets them from
 * left to right.
 */
import { expect, test } from 'vitest'
import { fontOf } from './fonts'
import { asTyped, directionAtEnd, runsOf } from './text-runs'

test.each([
  ['Azerbaijani', 'ƏəĞğIıİiÖöŞşÜüÇç'],
  ['Arabic', 'ءآأؤإئابةتثجحخدذرزسشصضطظعغفقكلمنهوىي٠١٢٣٤٥٦٧٨٩،؟'],
  ['Belarusian', 'ЎўІіЁё’'],
  ['Chinese', '唯墨国际汽车贸易（杭州）有限公司，。'],
  ['Georgian', 'აბგდევზთიკლმნოპჟრსტუფქღყშჩცძწჭხჯჰ'],
  ['Kazakh', 'ӘәҒғҚқҢңӨөҰұҮүҺһІі'],
  ['Kyrgyz', 'ҢңӨөҮү'],
  ['Mongolian', 'ӨөҮү'],
  ['Russian', 'АБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯабвгдеёжзийклмнопрстуфхцчшщъыьэюя№«»—'],
  ['Spanish', 'ÁáÉéÍíÑñÓóÚúÜü¿¡'],
  ['Turkish', 'ÇçĞğIıİiÖöŞşÜü'],
  ['Uzbek', 'ЎўҚқҒғҲҳOʻoʻGʻgʻ‘’'],
])('there is a glyph for each letter in %s', (_language, letters) => {
  // Spreading goes by code point, as codePointAt(0) does. Collecting the misses lets a failure
  // name the letters.
  const missing = [...letters].filter(
    (letter) => !fontOf(letter, 'Bold').hasGlyphForCodePoint(letter.codePointAt(0)!),
  )
  expect(missing).toEqual([])
})

/** What stands on paper, from left to right: a font turns what is Arabic to it. */
const drawn = (text: string) =>
  runsOf(text, 'Regular')
    .map((run) =>
      run.font.layout(run.text).direction === 'rtl' ? [...run.text].reverse().join('') : run.text,
    )
    .join('')

// In the third row the bare 5 after the Arabic lands on its left. Wrapping the Arabic with asTyped
// keeps such neighbours out of its direction.
test.each([
  ['Әсел Қайратқызы, 12', 'Әсел Қайратқызы, 12'],
  ['شارع ١٢ مبنى ٣٤', '٣٤ ىنبم ١٢ عراش'],
  ['Dubai, شارع 12 (النور), 5', 'Dubai, 5 ,(رونلا) 12 عراش'],
  [`Dubai, ${asTyped('شارع 12 مبنى 4B')}`, 'Dubai, 4B ىنبم 12 عراش'],
  // The second line of a long one.
  [`${directionAtEnd(asTyped('شارع').slice(0, -1))}مبنى 4B`, '4B ىنبم'],
  [`${asTyped('Foo Ltd., Баку')}, ${asTyped('شركة LLC')}`, 'Foo Ltd., Баку, LLC ةكرش'],
  // Nothing is drawn that no font has a glyph for.
  ['\u200eFoo\tMotors\u202f\u00adCo.\u200f', 'Foo Motors Co.'],
])('each text runs in its own direction, without what no font can draw: %s', (text, onPaper) => {
  expect(drawn(text)).toBe(onPaper)
})
