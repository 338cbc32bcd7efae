/** Where buyers call from, in the order in which the form offers it; all others type the whole number. */
export const DIAL_CODES = (
  [
    ['+86', 'CHN'],
    ['+7', 'RUS'],
    ['+375', 'BLR'],
    ['+380', 'UKR'],
    ['+998', 'UZB'],
    ['+996', 'KGZ'],
    ['+992', 'TJK'],
    ['+993', 'TKM'],
    ['+994', 'AZE'],
    ['+995', 'GEO'],
    ['+374', 'ARM'],
    ['+1', 'USA'],
    ['+44', 'GBR'],
    ['+49', 'DEU'],
    ['+33', 'FRA'],
    ['+39', 'ITA'],
    ['+34', 'ESP'],
    ['+81', 'JPN'],
    ['+82', 'KOR'],
    ['+971', 'ARE'],
    ['+966', 'SAU'],
    ['+65', 'SGP'],
    ['+60', 'MYS'],
    ['+66', 'THA'],
    ['+84', 'VNM'],
    ['+91', 'IND'],
    ['+55', 'BRA'],
    ['+61', 'AUS'],
  ] as const
).map(([dial, country]) => ({ dial, country: `${country}000000` }))

/** Merchants send cars abroad and are called in China: their mobile numbers have eleven digits. */
export const isChineseMobile = (phoneNo: string): boolean =>
  /^1\d{10}$/.test(phoneNo.replace(/\D/g, ''))

const KAZAKHSTAN = 'KAZ000000'
const RUSSIA = 'RUS000000'

/** "" for a country that is not offered. Kazakhstan shares the code of Russia. */
export function dialCodeOf(countryCode: string): string {
  const offered = countryCode === KAZAKHSTAN ? RUSSIA : countryCode
  return DIAL_CODES.find(({ country }) => country === offered)?.dial ?? ''
}

export interface PhoneParts {
  /** "" when it is none of those offered: the number then says all. */
  dialCode: string
  phoneNo: string
}

/** A phone as it is stored, with or without a blank after its dial code. */
export function splitPhone(phone: string): PhoneParts {
  const whole = phone.trim()
  // No code begins with another one.
  const dialCode = DIAL_CODES.find(({ dial }) => whole.startsWith(dial))?.dial ?? ''
  return { dialCode, phoneNo: whole.slice(dialCode.length).trim() }
}

/** A number that was pasted or filled in by the browser brings its own dial code. */
export function joinPhone({ dialCode, phoneNo }: PhoneParts): string {
  const number = phoneNo.trim()
  return number.startsWith('+') ? number : `${dialCode} ${number}`.trim()
}
