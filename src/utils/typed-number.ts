/**
 * What was typed, with its figures as 0 to 9, in which Arabic, Persian and Chinese keyboards write others, and without the
 * invisible marks that come along with pasted text.
 */
export const plainFigures = (typed: string): string =>
  typed
    .replace(/\p{Cf}/gu, '')
    .replace(/[！-～]/g, (wide) => String.fromCharCode(wide.charCodeAt(0) - 0xfee0))
    .replace(/[٠-٩۰-۹]/g, (figure) => String(figure.charCodeAt(0) % 16))

/** A typed number in plain figures and marks, without blanks: Chinese keyboards write "１２。５" for 12.5, Arabic ones "١٢٫٥". */
export const plainNumberText = (typed: string): string =>
  plainFigures(typed).replace(/[。٫]/g, '.').replace(/[،٬]/g, ',').replace(/\s/g, '')

/** A figure and the word behind it, as in "12.8万" and "2.0T". */
const FIGURE = /^(-?[\d.,]+)(?:[^\d.,]\D*)?$/
const DECIMAL = /^-?(\d+[.,]?\d*|[.,]\d+)$/
const IN_GROUPS = /^-?\d{1,3}(,\d{3})+(\.\d*)?$/

const figureIn = (typed: string) => FIGURE.exec(plainNumberText(typed))?.[1] ?? ''
const readDecimal = (figure: string) =>
  DECIMAL.test(figure) ? Number(figure.replace(',', '.')) : NaN
const readGroups = (figure: string) =>
  IN_GROUPS.test(figure) ? Number(figure.replaceAll(',', '')) : NaN

/**
 * The number that was typed, NaN for a text that holds none, such as "9.9312.8". For what has many decimals, such as a
 * place on the map or a price in units of 10,000: "12,345" is 12.345 there, as Russians write it.
 */
export function parseDecimalText(typed: string): number {
  const figure = figureIn(typed)
  const number = readDecimal(figure)
  return Number.isNaN(number) ? readGroups(figure) : number
}

/** The same for a sum or a count: "1,200" is 1200, and only "12,5" and "12,50" are decimals. */
export function parseAmountText(typed: string): number {
  const figure = figureIn(typed)
  return /,\d{3}/.test(figure) ? readGroups(figure) : readDecimal(figure)
}

/** A field is filled with something else than the figure that it is for. */
export const isWrongFigure = (typed: string, parse: (typed: string) => number): boolean =>
  typed.trim() !== '' && Number.isNaN(parse(typed))

/** For fields in which 0 is as good as nothing. */
export const isPositiveNumberText = (typed: string): boolean => parseDecimalText(typed) > 0
