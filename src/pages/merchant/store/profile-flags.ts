import type { ProfileItem } from '@/api/shop-profile'
import { companyAddressText } from './company-address'
import { SCALE_FIELDS, type StoreValues } from './store-values'

/** Which items of its profile a shop has filled in, saved or not. */
export const profileFlagsOf = (
  enterpriseName: string,
  values: StoreValues,
): Record<ProfileItem, boolean> => ({
  name: enterpriseName !== '',
  logo: values.logo.length > 0,
  city: values.shopCity !== '',
  intro: values.companyIntro !== '',
  address: companyAddressText(values.companyAddress) !== '',
  brands: values.mainBrands.length > 0,
  scope: values.scopeTags.length > 0,
  service: values.serviceTags.length > 0,
  scale: SCALE_FIELDS.some((field) => values[field] !== ''),
})
