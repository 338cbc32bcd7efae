import { CreatedRecord } from './create-once'
import { Region, type RegionCodes } from './dictionaries'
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
