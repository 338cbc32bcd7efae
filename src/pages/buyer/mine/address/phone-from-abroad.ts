import parsePhoneNumber from 'libphonenumber-js/min'
import { joinPhone, splitPhone, type PhoneParts } from './phone-parts'

/**
 * A phone as it is called from another country: without the prefix that people dial inside their own, as the 8 in
 * "8 701 555 12 34". What is no number there, or needs no change, stays as it was typed.
 */
export function phoneFromAbroad({ dialCode, phoneNo }: PhoneParts): PhoneParts {
  const typed = phoneNo.trim()
  // Words behind it stay, too: they tell who picks up, or an extension.
  const number = /^\P{L}*\d/u.exec(typed)?.[0] ?? ''
  // Many write "00971 …" for "+971 …".
  const known = parsePhoneNumber(number.replace(/^00/, '+'), {
    defaultCallingCode: dialCode.slice(1),
  })
  const asTyped = joinPhone({ dialCode, phoneNo: number }).replace(/[^+\d]/g, '')
  if (!known?.isValid() || known.number === asTyped) return { dialCode, phoneNo }
  return splitPhone(known.formatInternational() + typed.slice(number.length))
}
