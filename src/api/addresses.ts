import { CreatedRecord } from './create-once'
import { Region, RegionCodes } from './dictionaries'
import { endpoint } from './endpoints'
import type { WriteFlags } from './http'
import { PlainList } from './paging'

/** Who receives a delivery. */
const Consignee = {
  portCode: '',
  consignee: '',
  /** Dial code, one blank, number. */
  phone: '',
  /** The street address. */
  address: '',
  companyName: '',
  email: '',
}
type Consignee = typeof Consignee

/** A delivery address as an order keeps it. */
export const OrderAddress = {
  ...Region,
  ...Consignee,
  portName: '',
}
export type OrderAddress = typeof OrderAddress

const ADDRESS_FIELDS = Object.keys({ ...RegionCodes, ...Consignee }) as (keyof OrderAddress)[]

/** Whether two addresses say the same, whatever language names their places. One that was edited has kept its id. */
export const isSameAddress = (one: OrderAddress, other: OrderAddress): boolean =>
  ADDRESS_FIELDS.every((field) => one[field] === other[field])

/** An entry of the user's address book. */
export const PartnerAddress = {
  ...OrderAddress,
  id: 0,
  remark: '',
  isDefault: false,
}
export type PartnerAddress = typeof PartnerAddress

export interface AddressPayload extends RegionCodes, Consignee {
  remark: string
  isDefault: boolean
}

export const PartnerAddressList = PlainList(PartnerAddress)
export type PartnerAddressList = typeof PartnerAddressList

export interface AddressEndpoints {
  'GET /user/partner/addresses': { reply: PartnerAddressList }
  'POST /user/partner/addresses': { body: AddressPayload; reply: CreatedRecord }
  'PUT /user/partner/addresses/:id': { body: AddressPayload }
  'DELETE /user/partner/addresses/:id': { reply: void }
}

export const fetchPartnerAddresses = endpoint('GET /user/partner/addresses', PartnerAddressList)
/** For `createOnce`. */
export const addPartnerAddress = (flags: WriteFlags) =>
  endpoint('POST /user/partner/addresses', CreatedRecord, flags)
export const updatePartnerAddress = endpoint('PUT /user/partner/addresses/:id')
export const removePartnerAddress = endpoint('DELETE /user/partner/addresses/:id')
