import { tryResolveImageUrl } from '@/api/object-storage'
import {
  fetchRecommendedUsedVehicles,
  fetchUsedVehicle,
  type UsedCarDetail,
  type UsedCarListItem,
} from '@/api/used-cars'

export interface RecommendedCar {
  car: UsedCarListItem
  /** An address that can be shown, or "". */
  cover: string
}

export interface UsedCarPage {
  car: UsedCarDetail
  /** Addresses that can be shown; a lost picture is left out. */
  pictures: string[]
  /** The dealer's picture. */
  avatar: string
  recommend: RecommendedCar[]
}

const RECOMMENDED_ASKED = 8
const RECOMMENDED_SHOWN = 6

/** Other cars; none when they do not come. */
async function loadRecommendedUsed(id: number): Promise<RecommendedCar[]> {
  const query = { page: 1, pageSize: RECOMMENDED_ASKED }
  const reply = await fetchRecommendedUsedVehicles(query).catch(() => undefined)
  const others = (reply?.list ?? []).filter((car) => car && car.id !== id)
  return Promise.all(
    others.slice(0, RECOMMENDED_SHOWN).map(async (car) => {
      return { car, cover: await tryResolveImageUrl(car.coverImage) }
    }),
  )
}

/** All that the page of a used car opens with; undefined when there is no such car. */
export async function loadUsedDetail(id: number): Promise<UsedCarPage | undefined> {
  if (id <= 0) return undefined
  const reading = loadRecommendedUsed(id)
  const car = await fetchUsedVehicle(id)
  if (!car) return undefined
  const pictures = await Promise.all(car.images.map((image) => tryResolveImageUrl(image?.url)))
  return {
    car,
    pictures: pictures.filter(Boolean),
    avatar: await tryResolveImageUrl(car.dealer?.avatar || car.dealer?.logo),
    recommend: await reading,
  }
}
