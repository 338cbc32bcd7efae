import type { ProfileItem } from '@/api/shop-profile'
import { translate } from '@/locale/locale'

/** The parts of the store page, from left to right. */
export const STORE_SECTIONS = [
  { key: 'media', labelKey: 'merchantStore.secMedia' },
  { key: 'info', labelKey: 'merchantStore.secInfo' },
  { key: 'hours', labelKey: 'merchantStore.secHours' },
  { key: 'all', labelKey: 'merchantStore.secAll' },
] as const

export type StoreSectionKey = (typeof STORE_SECTIONS)[number]['key']

/** Where each item of the shop's profile is filled in. */
export const SECTION_OF_ITEM: Readonly<Record<ProfileItem, StoreSectionKey>> = {
  name: 'info',
  logo: 'media',
  city: 'hours',
  intro: 'info',
  address: 'info',
  brands: 'all',
  scope: 'all',
  service: 'all',
  scale: 'all',
}

/** How much of a section is filled in, given whether each of its items is. */
export const sectionFilledText = (flags: readonly boolean[]): string =>
  translate('merchantStore.secFilled', [flags.filter(Boolean).length, flags.length])
