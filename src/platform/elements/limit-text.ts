const segmenter = 'Segmenter' in Intl ? new Intl.Segmenter() : undefined

/** What a reader takes for one character can be a dozen units long. */
const characters = (text: string) =>
  segmenter ? Array.from(segmenter.segment(text), ({ segment }) => segment) : [...text]

const isFirstHalf = (unit: string | undefined) => !!unit && /[\uD800-\uDBFF]/.test(unit)

/** As many whole characters from the start of a text as fit into so many UTF-16 units. */
export function cutText(text: string, units: number): string {
  if (text.length <= units) return text
  let length = 0
  for (const character of characters(text)) {
    if (length + character.length > units) break
    length += character.length
  }
  return text.slice(0, length)
}

/**
 * What a field keeps of a change that ended at the caret: new text is taken as far as it fits, and what stood there
 * before stays whole, even if it is too long already.
 */
export function limitChange(before: string, after: string, caret: number, units: number): string {
  if (after.length <= units) return after
  const head = after.slice(0, caret)
  const tail = after.slice(caret)
  let kept = 0
  while (kept < head.length && head[kept] === before[kept]) kept++
  if (isFirstHalf(head[kept - 1])) kept--
  const fitting = cutText(head, Math.max(0, units - tail.length))
  return (fitting.length > kept ? fitting : head.slice(0, kept)) + tail
}
