import type { Region, RegionCodes } from './dictionaries'
import { endpoint } from './endpoints'
import type { PlainList } from './paging'

/** Who receives a delivery. */
interface Consignee {
  portCode: string
  consignee: string
  /** Dial code, one blank, number. */
  phone: string
  /** The street address. */
  address: string
  companyName: string
  email: string
}

/** A delivery address as an order keeps it. */
export interface OrderAddress extends Region, Consignee {
  portName: string
}

/** An entry of the user's address book. */
export interface PartnerAddress extends OrderAddress {
  id: number
  remark: string
  isDefault: boolean
}

export interface AddressPayload extends RegionCodes, Consignee {
  remark: string
  isDefault: boolean
}

export type PartnerAddressList = PlainList<PartnerAddress>

export interface AddressEndpoints {
  'GET /user/partner/addresses': { reply: PartnerAddressList }
  'POST /user/partner/addresses': { body: AddressPayload }
  'PUT /user/partner/addresses/:id': { body: AddressPayload }
  'DELETE /user/partner/addresses/:id': { reply: void }
}

export const fetchPartnerAddresses = endpoint('GET /user/partner/addresses')
export const addPartnerAddress = endpoint('POST /user/partner/addresses')
export const updatePartnerAddress = endpoint('PUT /user/partner/addresses/:id')
export const removePartnerAddress = endpoint('DELETE /user/partner/addresses/:id')
