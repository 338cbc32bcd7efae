/*
 * Turns a partner's record into what its page shows: the contact rows, the services with their
 * icons, whether there is a place for a map, and the time of the last update. Service codes get
 * their names from the dictionary that the caller passes in, in the language it asks for. What
 * cannot be named or read as a time yields nothing to show instead of a raw code or text.
 */
import type { LocalizedOption } from '@/api/dictionaries'
import type { ForeignPartner } from '@/api/partners'
import type { ValueRowDef } from '@/components/value-row/value-rows'
import { translate } from '@/locale/locale'
import { monthDayTimeText } from '@/stores/time-texts'
import { serviceTypeName } from '../service-types'

/**
 * "satisfies" checks the rows against ValueRowDef while "as const" keeps each key as a literal
 * type.
 */
export const PARTNER_CONTACT_FIELDS = [
  { key: 'contactPhone', labelKey: 'buyerPartnerDetail.contactPhone' },
  { key: 'contactEmail', labelKey: 'buyerPartnerDetail.contactEmail' },
  { key: 'contactWhatsapp', labelKey: 'buyerPartnerDetail.contactWhatsapp' },
  { key: 'contactTelegram', labelKey: 'buyerPartnerDetail.contactTelegram' },
  { key: 'contactInstagram', labelKey: 'buyerPartnerDetail.contactInstagram' },
] as const satisfies readonly ValueRowDef[]

const SERVICE_TYPE_ICONS = new Map([
  ['repair', 'tool'],
  ['maintenance', 'refresh'],
  ['body_paint', 'brush'],
  ['inspection', 'dashboard'],
  ['tire', 'compass'],
])

/** What a partner does, as far as it has a name, in the partner's own order. */
export const partnerServices = (
  codes: readonly string[],
  types: readonly LocalizedOption[],
  language: string,
): { name: string; icon: string }[] =>
  codes.flatMap((code) => {
    const type = types.find((known) => known.code === code)
    const name = type && serviceTypeName(type, language)
    // An empty array vanishes in flatMap, so a code that is unknown or has no name in this
    // language leaves no gap.
    return name ? { name, icon: SERVICE_TYPE_ICONS.get(code) ?? 'check-circle' } : []
  })

/** A partner without a place has 0 for it. */
export const hasPlace = ({ latitude, longitude }: ForeignPartner): boolean =>
  latitude !== 0 && longitude !== 0

export function partnerUpdatedText(updatedAt: string): string {
  const time = monthDayTimeText(updatedAt)
  // An empty time comes back as it is, so the label never stands without a time.
  return time && translate('buyerPartnerDetail.updatedAt', [time])
}
