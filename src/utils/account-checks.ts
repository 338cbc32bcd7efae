import { plainFigures } from './typed-number'

/** Only a text that cannot be an address is refused: the code sent to it tells the rest. */
export const isEmailAddress = (text: string) => text.indexOf('@') > 0

export const isDigitsOfLength = (text: string, length: number) =>
  text.length === length && /^[0-9]*$/.test(text)

export const SHORTEST_PASSWORD = 6
export const CAPTCHA_LENGTH = 4
export const CODE_LENGTH = 6

/** The code in what was typed or pasted, which may be cut into groups or stand in the whole sentence of the message. */
export function readCode(typed: string): string {
  const text = plainFigures(typed)
  const [, code] = /(?:^|\D)(\d{6})(?!\d)/.exec(text) ?? []
  return code ?? text.replace(/[\s-]/g, '').slice(0, CODE_LENGTH)
}

export const PHONE_LENGTH = 11

/**
 * The number in what was typed, pasted or filled in by the phone, which may bring blanks and the code of the country.
 * Chinese mobile numbers begin with a 1, so that the code is known as soon as the next digit is typed.
 */
export function readPhone(text: string): string {
  return plainFigures(text)
    .replace(/\D/g, '')
    .replace(/^(00)?86(?=1)/, '')
    .slice(0, PHONE_LENGTH)
}
