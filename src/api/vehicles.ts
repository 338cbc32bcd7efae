import type { Region } from './dictionaries'

// Prices are whole CNY, mileages are in units of 10 000 km, dates read 2024-05-31, and pictures are
// object keys or addresses in every record of a vehicle.

export interface VehicleLocation extends Region {
  locationUnknown: boolean
}

/** The first image of a listing that goes on sale is its "main" one. */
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

export interface VehicleImage {
  id: number
  category: VehicleImageCategory
  url: string
  sort: number
}

export interface VehicleMedia {
  id: number
  type: string
  url: string
}

/** 1 on sale, 0 off sale, 2 sold, 3 pending review. */
export type ListingStatus = 0 | 1 | 2 | 3

/** 1 approved, 0 under review, -1 rejected. */
export type AuditStatus = 1 | 0 | -1

/** Brand, series and model as the catalogue has them. */
export interface VehicleModel {
  brandId: number
  brandName: string
  seriesId: number
  seriesName: string
  modelId: number
  modelName: string
}

/** Values of the dictionary lists; one text may hold several, joined by ",". */
export interface VehicleAttributes {
  energyType: string
  gearboxType: string
  driveType: string
  bodyStructure: string
}

/** What every record of a used car tells. */
export interface UsedCarSummary {
  title: string
  coverImage: string
  year: number
  mileage: number
  price: number
  location?: VehicleLocation | null
  createdAt: string
}

/** What a listing tells in full, to buyers and to its merchant alike. */
export interface UsedCarFacts extends UsedCarSummary, VehicleModel, VehicleAttributes {
  id: number
  /** The price of the car when new; 0 when not given. */
  suggestedPrice: number
  emissionStandard: string
  colorExterior: string
  colorInterior: string
  /** Litres, as the merchant typed them. */
  displacement: string
  /** 0 when not given. */
  powerHp: number
  vin: string
  regDate: string
  manufactureDate: string
  insuranceDueDate: string
  /** Buyers get a negative number when it was never given, the merchant 0. */
  transferCount: number
  /** As `transferCount`. */
  keyCount: number
  description: string
  status: ListingStatus
  /** A transaction holds the car: nobody else can buy it now. */
  locked: boolean
  images: VehicleImage[]
}

/** A group of a configuration table. */
export interface ConfigGroup {
  groupName: string
  /** Parameters or equipment. */
  type: 'param' | 'config'
  items: ConfigItem[]
}

export interface ConfigItem {
  name: string
  /** '' or '-' when the vehicle has no value. */
  value: string
}
