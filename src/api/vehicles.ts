import { optional } from '@/utils/record'
import { Region } from './dictionaries'

// Prices are whole CNY, mileages are in units of 10 000 km, dates read 2024-05-31, and pictures are
// object keys or addresses in every record of a vehicle.
export const VehicleLocation = {
  ...Region,
  locationUnknown: false,
}
export type VehicleLocation = typeof VehicleLocation

/** The "main" photo of a listing is its cover. */
export type VehicleImageCategory =
  | 'main'
  | 'front45'
  | 'side'
  | 'rear'
  | 'console'
  | 'front_seat'
  | 'rear_seat'
  | 'dashboard_detail'
  | 'inspection'

export const VehicleImage = {
  id: 0,
  category: '' as VehicleImageCategory,
  url: '',
  sort: 0,
}
export type VehicleImage = typeof VehicleImage

export const VehicleMedia = {
  id: 0,
  type: '',
  url: '',
}
export type VehicleMedia = typeof VehicleMedia

/** 1 on sale, 0 off sale, 2 sold, 3 pending review. */
export type ListingStatus = 0 | 1 | 2 | 3
export const LISTING_SOLD: ListingStatus = 2

/** 1 approved, 0 under review, -1 rejected. */
export type AuditStatus = 1 | 0 | -1

/** Brand, series and model as the catalogue has them. */
export const VehicleModel = {
  brandId: 0,
  brandName: '',
  seriesId: 0,
  seriesName: '',
  modelId: 0,
  modelName: '',
}
export type VehicleModel = typeof VehicleModel

/** Values of the dictionary lists; one text may hold several, joined by ",". */
export const VehicleAttributes = {
  energyType: '',
  gearboxType: '',
  driveType: '',
  bodyStructure: '',
}
export type VehicleAttributes = typeof VehicleAttributes

/** What every record of a used car tells. */
export const UsedCarSummary = {
  title: '',
  coverImage: '',
  year: 0,
  mileage: 0,
  price: 0,
  ...optional({ location: VehicleLocation }),
  createdAt: '',
}
export type UsedCarSummary = typeof UsedCarSummary

/** What a listing tells in full, to buyers and to its merchant alike. */
export const UsedCarFacts = {
  ...UsedCarSummary,
  ...VehicleModel,
  ...VehicleAttributes,
  id: 0,
  /** The price of the car when new; 0 when not given. */
  suggestedPrice: 0,
  emissionStandard: '',
  colorExterior: '',
  colorInterior: '',
  /** Litres, as the merchant typed them. */
  displacement: '',
  /** 0 when not given. */
  powerHp: 0,
  vin: '',
  regDate: '',
  manufactureDate: '',
  insuranceDueDate: '',
  /** Buyers get a negative number when it was never given, the merchant 0. */
  transferCount: -1,
  /** As `transferCount`. */
  keyCount: -1,
  description: '',
  status: 0 as ListingStatus,
  /** A transaction holds the car: nobody else can buy it now. */
  locked: false,
  images: [VehicleImage],
}
export type UsedCarFacts = typeof UsedCarFacts

export const ConfigItem = {
  name: '',
  /** '' or '-' when the vehicle has no value. */
  value: '',
}
export type ConfigItem = typeof ConfigItem

/** A group of a configuration table. */
export const ConfigGroup = {
  groupName: '',
  /** Parameters or equipment. */
  type: '' as 'param' | 'config',
  items: [ConfigItem],
}
export type ConfigGroup = typeof ConfigGroup
