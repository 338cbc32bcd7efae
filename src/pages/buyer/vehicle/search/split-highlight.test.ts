/*
 * Checks where a name is cut and which pieces are marked: "x" marks all of X5, and a keyword that
 * is not found marks nothing.
 */
import { expect, test } from 'vitest'
import { splitHighlight } from './split-highlight'

// What stands out is in brackets.
test.each([
  ['甲乙X5', 'x', '甲|乙|[X5]'],
  ['甲乙X5', ' 乙 ', '甲|[乙]|X5'],
  ['Li Auto L7', 'auto l', 'Li| |[Auto]|[ ]|[L7]'],
  ['Zeekr 001', '', 'Zeekr 001'],
  ['Zeekr 001', 'byd', 'Zeekr 001'],
])('"%s" for "%s" reads %s', (name, keyword, pieces) => {
  const shown = splitHighlight(name, keyword).map(({ text, hit }) => (hit ? `[${text}]` : text))
  expect(shown.join('|')).toBe(pieces)
})
