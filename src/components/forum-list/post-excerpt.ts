import { truncateText } from '@/utils/text'

const MOST_LINES = 5
/** Characters in a line, beside a cover and without one. */
const LINE_BESIDE_COVER = 16
const LINE = 25

/** The beginning of a post, as much as fits into five lines of its card. */
export function postExcerpt(text: string, hasCover: boolean): string {
  const width = hasCover ? LINE_BESIDE_COVER : LINE
  let line = 1
  let column = 0
  for (let index = 0; index < text.length; index++) {
    if (text[index] === '\n') {
      line++
      column = 0
    } else if (++column > width) {
      line++
      column = 1
    }
    if (line > MOST_LINES) return `${truncateText(text, index).replace(/[ \n\t]+$/, '')}…`
  }
  return text
}
