import { PartnerAddress, type AddressPayload } from '@/api/addresses'
import type { Region } from '@/api/dictionaries'
import type { MessageKey } from '@/locale/locale'
import { placeText } from '@/utils/text'
import { joinPhone, splitPhone, type PhoneParts } from './phone-parts'

/** An address as its form holds it; the id is 0 for a new one. */
export type AddressFormValues = Omit<PartnerAddress, 'phone'> & PhoneParts

/**
 * A town that its region does not list: it is written before the street. No place has this code, so that nothing but the
 * form has a name for it.
 */
export const OTHER_TOWN = 'OTHER'

export const addressRegionText = (region: Region): string =>
  placeText(region.countryName, region.provinceName, region.cityName, region.districtName)

/** What the search looks through, in lower case. */
export const addressSearchText = (address: PartnerAddress): string =>
  [
    address.address,
    addressRegionText(address),
    address.portName,
    address.companyName,
    address.remark,
    address.consignee,
    address.phone,
  ]
    .join('\n')
    .toLowerCase()

/** As one writes it on a parcel. */
export const addressCopyText = (address: PartnerAddress): string =>
  [addressRegionText(address), address.address, `${address.consignee} ${address.phone}`].join('\n')

export const formValuesFromAddress = ({ phone, ...address }: PartnerAddress): AddressFormValues => {
  return { ...address, ...splitPhone(phone) }
}

export const emptyFormValues = () => formValuesFromAddress({ ...PartnerAddress, phone: '+86' })

/** What the first field that lacks something asks for; "" when the address can be saved. */
export function missingFieldKey(values: AddressFormValues): MessageKey {
  if (!values.consignee.trim() || !values.phoneNo.trim()) return 'buyerMineAddress.requiredContact'
  if (!values.countryCode || !values.portCode) return 'buyerMineAddress.requiredRegion'
  if (!values.cityCode) return 'buyerMineAddress.requiredCity'
  return values.address.trim() ? '' : 'buyerMineAddress.requiredAddress'
}

/** What the backend is sent of an address, which then is the default or not. */
export const addressBodyOf = (
  address: Omit<AddressPayload, 'isDefault'>,
  isDefault: boolean,
): AddressPayload => ({
  countryCode: address.countryCode,
  provinceCode: address.provinceCode,
  cityCode: address.cityCode,
  districtCode: address.districtCode,
  portCode: address.portCode,
  consignee: address.consignee.trim(),
  phone: address.phone,
  address: address.address.trim(),
  companyName: address.companyName.trim(),
  email: address.email.trim(),
  remark: address.remark.trim(),
  isDefault,
})

export const bodyOf = (values: AddressFormValues): AddressPayload =>
  addressBodyOf({ ...values, phone: joinPhone(values) }, values.isDefault)
