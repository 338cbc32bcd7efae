/*
 * Lists the vehicles a user has marked as favourites and adds or removes one. Both changes send
 * the vehicle id as a body to the same path and differ only in method.
 */
import { Tag } from './dictionaries'
import { endpoint } from './endpoints'
import { type PageQuery, PageResult } from './paging'
import { type ListingStatus, UsedCarSummary, VehicleImage } from './vehicles'

/**
 * The cast on `status` keeps the type to the known listing states; a plain 0 would widen it to any
 * number.
 */
export const FavoriteVehicle = {
  ...UsedCarSummary,
  vehicleId: 0,
  brandName: '',
  seriesName: '',
  suggestedPrice: 0,
  gearboxType: '',
  energyType: '',
  bodyStructure: '',
  displacement: '',
  powerHp: 0,
  status: 0 as ListingStatus,
  tags: [Tag],
  highlights: [Tag],
  images: [VehicleImage],
  isRecommended: false,
}
export type FavoriteVehicle = typeof FavoriteVehicle

export interface AddFavoriteBody {
  vehicleId: number
}

export type RemoveFavoriteBody = AddFavoriteBody

export interface FavoriteEndpoints {
  'GET /common/vehicle-favorites': { query: PageQuery; reply: PageResult<FavoriteVehicle> }
  'POST /common/vehicle-favorites': { body: AddFavoriteBody }
  'DELETE /common/vehicle-favorites': { body: RemoveFavoriteBody }
}

export const fetchVehicleFavorites = endpoint(
  'GET /common/vehicle-favorites',
  PageResult(FavoriteVehicle),
)
export const addVehicleFavorite = endpoint('POST /common/vehicle-favorites')
export const removeVehicleFavorite = endpoint('DELETE /common/vehicle-favorites')

/**
 * `add` is the state wanted afterwards, not the present one: `(5, true)` posts `{ vehicleId: 5 }`,
 * and `(5, false)` sends the same body with DELETE.
 */
export const toggleVehicleFavorite = (vehicleId: number, add: boolean) =>
  (add ? addVehicleFavorite : removeVehicleFavorite)({ vehicleId })
