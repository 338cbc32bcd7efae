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
  // What was typed may be the same as the text behind it.
  const most = before.length - tail.length
  let kept = 0
  while (kept < most && head[kept] === before[kept]) kept++
  if (isFirstHalf(head[kept - 1])) kept--
  const fitting = cutText(head, Math.max(0, units - tail.length))
  return (fitting.length > kept ? fitting : head.slice(0, kept)) + tail
}

/**
 * What a field keeps of a change that takes only what it is for, such as a phone number. What is typed into a full one
 * would push out its end; a whole one that is pasted in front takes its place.
 */
export function readChange(
  read: (typed: string) => string,
  before: string,
  after: string,
  caret: number,
): string {
  const found = read(after)
  const isFull = after.length > before.length && found.length <= before.length
  const keepsEnd = found.endsWith(read(after.slice(caret)))
  return isFull && !keepsEnd && found !== read(after.slice(0, caret)) ? before : found
}
