import { optional } from '@/utils/record'
import type { RegionCodes } from './dictionaries'
import { CreatedRecord } from './create-once'
import { endpoint } from './endpoints'
import type { WriteFlags } from './http'
import { type PageQuery, PageResult } from './paging'
import type { UsedCarQuery } from './used-cars'
import {
  type AuditStatus,
  type ListingStatus,
  UsedCarFacts,
  type VehicleAttributes,
  type VehicleImageCategory,
  VehicleMedia,
} from './vehicles'

/** The shop has sold or listed a car with this VIN already. */
export const VIN_TAKEN_CODE = 422
export type VinTakenCode = typeof VIN_TAKEN_CODE

/** What the list and the page of a merchant's own listing have in common. */
const OwnListing = {
  ...UsedCarFacts,
  auditStatus: 0 as AuditStatus,
  /** The user who has published it. */
  publisherId: 0,
  translateStatus: 0,
  /** Display texts. */
  tags: [''],
  highlights: [''],
}
type OwnListing = typeof OwnListing

export const DealerVehicleListItem = {
  ...OwnListing,
  isRecommended: false,
  lockUntil: '',
}
export type DealerVehicleListItem = typeof DealerVehicleListItem

export const DealerVehicle = {
  ...OwnListing,
  tagIds: [0],
  highlightIds: [0],
  videos: [VehicleMedia],
  ...optional({
    /** The kept photo of the driving licence, '' when none. */
    drivingLicenceUrl: '',
  }),
}
export type DealerVehicle = typeof DealerVehicle

export interface DealerVehicleQuery
  extends
    PageQuery,
    Partial<VehicleAttributes>,
    Pick<
      UsedCarQuery,
      | 'brandId'
      | 'seriesId'
      | 'modelId'
      | 'priceMin'
      | 'priceMax'
      | 'yearMin'
      | 'yearMax'
      | 'mileageMin'
      | 'mileageMax'
      | 'provinceCode'
      | 'cityCode'
      | 'keyword'
    > {
  status?: ListingStatus
  auditStatus?: AuditStatus
}

/** The whole listing: a field that is left out is empty, but for the driving licence. */
export interface DealerVehicleForm extends RegionCodes {
  brandId: number
  seriesId: number
  modelId: number
  title: string
  year: number
  mileage: number
  price: number
  suggestedPrice?: number
  colorExterior?: string
  colorInterior?: string
  energyType: string
  displacement?: string
  powerHp?: number
  gearboxType: string
  emissionStandard?: string
  driveType?: string
  bodyStructure?: string
  vin: string
  regDate?: string
  manufactureDate?: string
  transferCount?: number
  keyCount?: number
  insuranceDueDate?: string
  description?: string
  /** Key of the "main" image. */
  coverImage: string
  images: VehicleImageInput[]
  tagIds: number[]
  highlightIds: number[]
  /** Left out, the kept photo stays; '' removes it. */
  drivingLicenceUrl?: string
}

export type DealerVehicleUpdate = DealerVehicleForm

export interface VehicleImageInput {
  category: VehicleImageCategory
  /** An object key. */
  url: string
}

export interface DealerVehicleStatusRequest {
  /** 1 puts the car on sale, 0 takes it off. */
  status: 0 | 1
}

export interface DealerVehicleEndpoints {
  'GET /user/dealer/vehicles': {
    query: DealerVehicleQuery
    reply: PageResult<DealerVehicleListItem>
  }
  'GET /user/dealer/vehicles/:id': { reply: DealerVehicle }
  'POST /user/dealer/vehicles': { body: DealerVehicleForm; reply: CreatedRecord }
  'PUT /user/dealer/vehicles/:id': { body: DealerVehicleUpdate }
  'POST /user/dealer/vehicles/:id/status': { body: DealerVehicleStatusRequest }
  'DELETE /user/dealer/vehicles/:id': { reply: void }
}

export const fetchDealerVehicles = endpoint(
  'GET /user/dealer/vehicles',
  PageResult(DealerVehicleListItem),
)
export const fetchDealerVehicle = endpoint('GET /user/dealer/vehicles/:id', DealerVehicle)
/** For `createOnce`. */
export const createDealerVehicle = (flags: WriteFlags) =>
  endpoint('POST /user/dealer/vehicles', CreatedRecord, flags)
export const updateDealerVehicle = endpoint('PUT /user/dealer/vehicles/:id')
export const setDealerVehicleStatus = endpoint('POST /user/dealer/vehicles/:id/status')
export const deleteDealerVehicle = endpoint('DELETE /user/dealer/vehicles/:id')
