import type { Tag } from './dictionaries'
import { endpoint } from './endpoints'
import type { PageQuery, PageResult } from './paging'
import type { ListingStatus, UsedCarSummary, VehicleImage } from './vehicles'

export interface FavoriteVehicle extends UsedCarSummary {
  vehicleId: number
  brandName: string
  seriesName: string
  suggestedPrice: number
  gearboxType: string
  energyType: string
  bodyStructure: string
  displacement: string
  powerHp: number
  status: ListingStatus
  tags: Tag[]
  highlights: Tag[]
  images: VehicleImage[]
  isRecommended: boolean
}

export interface AddFavoriteBody {
  vehicleId: number
}

export type RemoveFavoriteBody = AddFavoriteBody

export interface FavoriteEndpoints {
  'GET /common/vehicle-favorites': { query: PageQuery; reply: PageResult<FavoriteVehicle> }
  'POST /common/vehicle-favorites': { body: AddFavoriteBody }
  'DELETE /common/vehicle-favorites': { body: RemoveFavoriteBody }
}

export const fetchVehicleFavorites = endpoint('GET /common/vehicle-favorites')
export const addVehicleFavorite = endpoint('POST /common/vehicle-favorites')
export const removeVehicleFavorite = endpoint('DELETE /common/vehicle-favorites')

export const toggleVehicleFavorite = (vehicleId: number, add: boolean) =>
  (add ? addVehicleFavorite : removeVehicleFavorite)({ vehicleId })
