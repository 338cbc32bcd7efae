import type { DealerTier, DealerType } from '../../src/api/shop'
import type { OfferingDealer, UsedCarListItem } from '../../src/api/used-cars'
import type {
  ListingStatus,
  UsedCarFacts,
  VehicleImage,
  VehicleImageCategory,
  VehicleLocation,
} from '../../src/api/vehicles'
import { frozenDealers } from '../accounts/freeze'
import { findModel, findSeries } from '../catalogue/catalogue'
import { asImages } from '../catalogue/gallery'
import type { Call } from '../core/route'
import type { Lang } from '../core/texts'
import { pictureAddress } from '../files/keys'
import { withNames } from '../regions/regions'

/** A row of `selectVehicles`. */
export interface VehicleRow {
  id: number
  title: string
  description: string
  coverImage: string
  brandId: number
  seriesId: number
  modelId: number
  year: number
  mileage: number
  price: number
  suggestedPrice: number
  colorExterior: string
  colorInterior: string
  energyType: string
  displacement: string
  powerHp: number
  gearboxType: string
  emissionStandard: string
  driveType: string
  bodyStructure: string
  countryCode: string
  provinceCode: string
  cityCode: string
  districtCode: string
  vin: string
  regDate: string
  manufactureDate: string
  insuranceDueDate: string
  transferCount: number | null
  keyCount: number | null
  status: ListingStatus
  lockedBy: number
  isRecommended: number
  images: string
  tagIds: string
  highlightIds: string
  createdAt: string
  dealerId: number
  dealerName: string
  dealerLogo: string
  dealerAvatar: string
  dealerType: DealerType
  tier: DealerTier | ''
  favorite: number
}

/** Looked up for the cars of a page alone; a join would do so for all that are counted. */
const ofDealer = (column: string) => `(select ${column} from dealers where id = vehicles.dealerId)`

/** Listings with their dealer and the asker's favourites; takes :lang and :userId. */
export const selectVehicles = `
  select vehicles.*, vehicles.title ->> :lang as title, vehicles.description ->> :lang as description,
    ${ofDealer('enterpriseName ->> :lang')} as dealerName, ${ofDealer('logo')} as dealerLogo,
    ${ofDealer('avatar')} as dealerAvatar, ${ofDealer('dealerType')} as dealerType, ${ofDealer('tier')} as tier,
    exists (select 1 from favorites where vehicleId = vehicles.id and userId = :userId) as favorite
  from vehicles`

/** What buyers may see of `vehicles`: approved listings of certified dealers. */
export const isPublic = `auditStatus = 1 and status <> 3 and ${ofDealer('auditStatus')} = 1`

/** What lists show of them. Deleted listings and those of a closed shop are off sale. */
export const isOnSale = `auditStatus = 1 and status = 1 and vehicles.dealerId not in ${frozenDealers}`

/** The tables that tell what is on sale, and by whom. */
export const SALE_TABLES = ['vehicles', 'dealers', 'users']

export const modelNames = (
  { seriesId, modelId }: Pick<VehicleRow, 'seriesId' | 'modelId'>,
  lang: Lang,
) => {
  const series = findSeries(seriesId)
  return {
    brandName: series?.brand.name[lang] ?? '',
    seriesName: series?.name[lang] ?? '',
    modelName: findModel(modelId)?.name[lang] ?? '',
  }
}

export const locationOf = (row: VehicleRow, lang: Lang): VehicleLocation => ({
  ...withNames(row, lang),
  locationUnknown: !row.countryCode,
})

export const imagesOf = (row: VehicleRow, address: (key: string) => string): VehicleImage[] =>
  asImages(JSON.parse(row.images) as { category: VehicleImageCategory; url: string }[], address)

/** Another buyer's order holds the car. */
export const isLocked = ({ lockedBy }: VehicleRow, { user }: Call): boolean =>
  lockedBy !== 0 && lockedBy !== user?.id

/** What lists and the page of a car both tell. */
const summaryOf = (row: VehicleRow, lang: Lang, address: (key: string) => string) => ({
  id: row.id,
  title: row.title,
  coverImage: address(row.coverImage),
  brandId: row.brandId,
  seriesId: row.seriesId,
  modelId: row.modelId,
  ...modelNames(row, lang),
  year: row.year,
  mileage: row.mileage,
  price: row.price,
  suggestedPrice: row.suggestedPrice,
  energyType: row.energyType,
  gearboxType: row.gearboxType,
  powerHp: row.powerHp,
  emissionStandard: row.emissionStandard,
  driveType: row.driveType,
  bodyStructure: row.bodyStructure,
  location: locationOf(row, lang),
  vin: row.vin,
  createdAt: row.createdAt,
})

export function listItem(call: Call, row: VehicleRow): UsedCarListItem {
  const address = pictureAddress(call)
  return {
    ...summaryOf(row, call.lang, address),
    ...offeringDealer(row, address),
    locked: isLocked(row, call),
    isRecommended: row.isRecommended === 1,
    tier: row.tier,
    favorite: row.favorite,
    // Lists show `coverImage`; a whole gallery would double the size of the reply.
    images: imagesOf(row, address).slice(0, 1),
  }
}

const offeringDealer = (row: VehicleRow, address: (key: string) => string): OfferingDealer => ({
  dealerId: row.dealerId,
  dealerName: row.dealerName,
  dealerLogo: address(row.dealerLogo),
  dealerAvatar: address(row.dealerAvatar),
  dealerType: row.dealerType,
})

/** What a listing tells in full, its pictures as keys or addresses. */
export function factsOf(
  row: VehicleRow,
  lang: Lang,
  address: (key: string) => string,
): UsedCarFacts {
  return {
    ...summaryOf(row, lang, address),
    colorExterior: row.colorExterior,
    colorInterior: row.colorInterior,
    displacement: row.displacement,
    regDate: row.regDate,
    manufactureDate: row.manufactureDate,
    insuranceDueDate: row.insuranceDueDate,
    // Buyers read a negative number as "not known"; a merchant's form has 0 there.
    transferCount: row.transferCount ?? -1,
    keyCount: row.keyCount ?? -1,
    description: row.description,
    status: row.status,
    locked: row.lockedBy !== 0,
    images: imagesOf(row, address),
  }
}
