import parsePhoneNumber from 'libphonenumber-js/min'
import { joinPhone, splitPhone, type PhoneParts } from './phone-parts'

/**
 * A phone as it is called from another country: without the prefix that people dial inside their own, as the 8 in
 * "8 701 555 12 34". What is no number there, or needs no change, stays as it was typed.
 */
export function phoneFromAbroad(typed: PhoneParts): PhoneParts {
  const phone = joinPhone(typed)
  // Many write "00971 …" for "+971 …".
  const phoneNo = typed.phoneNo.trim().replace(/^00/, '+')
  const known = parsePhoneNumber(phoneNo, { defaultCallingCode: typed.dialCode.slice(1) })
  if (!known?.isValid() || known.number === phone.replace(/[^+\d]/g, '')) return typed
  return splitPhone(known.formatInternational())
}
