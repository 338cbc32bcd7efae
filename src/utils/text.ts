import { NO_BREAK_SPACE } from './number-format'

/** The texts that are not empty, joined in their order. */
export function joinNonEmpty(texts: readonly string[], separator: string): string {
  return texts.filter(Boolean).join(separator)
}

/**
 * Facts in a row, as "Today · 1.2万 reads", without those that are empty. The line breaks behind the dot between two of
 * them, never inside one; for Chinese, that takes `word-break: keep-all`, too.
 */
export const joinWithDots = (facts: readonly string[]): string =>
  joinNonEmpty(
    facts.map((fact) => fact.replaceAll(' ', NO_BREAK_SPACE)),
    `${NO_BREAK_SPACE}· `,
  )

/** A date in which no line ends, as browsers do behind a hyphen. */
export const unbrokenDate = (date: string): string => date.replaceAll('-', '\u2011')

/** Where something is, the widest region first. A city that is a province of its own, as Shanghai, is named once. */
export const placeText = (...regions: string[]): string =>
  joinNonEmpty(
    regions.filter((region, at) => region !== regions[at - 1]),
    ' ',
  )

const FROM_THE_RIGHT = /[\p{Script=Arabic}\p{Script=Hebrew}]/u

/** Keeps the direction of what people wrote to itself, within a text of ours. */
export const isolated = (text: string): string =>
  FROM_THE_RIGHT.test(text) ? `\u2068${text}\u2069` : text

/** The first character, as an avatar without a picture shows it; "" for an empty text. */
export function firstChar(text: string): string {
  return truncateCodePoints(text, 1)
}

/** At most so many UTF-16 units from the start, without half a character at the end. */
export function truncateText(text: string, units: number): string {
  if (units <= 0) return ''
  const splitsPair = text.codePointAt(units - 1)! > 0xffff
  return text.slice(0, splitsPair ? units - 1 : units)
}

/** At most so many characters from the start; one outside the basic plane counts as one. */
export function truncateCodePoints(text: string, characters: number): string {
  let end = 0
  for (let left = characters; left > 0 && end < text.length; left--) {
    end += text.codePointAt(end)! > 0xffff ? 2 : 1
  }
  return text.slice(0, end)
}

/** The text without its last character, as the delete key of an emoji panel leaves it. */
export const deleteLastChar = (text: string) => [...text].slice(0, -1).join('')
