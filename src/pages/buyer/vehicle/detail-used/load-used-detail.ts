import { tryResolveImageUrl } from '@/api/object-storage'
import {
  fetchRecommendedUsedVehicles,
  fetchUsedVehicle,
  type UsedCarDetail,
  type UsedCarListItem,
} from '@/api/used-cars'

export interface UsedCarPage {
  car: UsedCarDetail
  /** Addresses that can be shown; a lost picture is left out. */
  pictures: string[]
  recommend: UsedCarListItem[]
}

const RECOMMENDED_ASKED = 8
const RECOMMENDED_SHOWN = 6

/** Other cars; none when they do not come. */
async function loadRecommendedUsed(id: number): Promise<UsedCarListItem[]> {
  const query = { page: 1, pageSize: RECOMMENDED_ASKED }
  const reply = await fetchRecommendedUsedVehicles(query).catch(() => undefined)
  const others = (reply?.list ?? []).filter((car) => car && car.id !== id)
  return others.slice(0, RECOMMENDED_SHOWN)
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
    recommend: await reading,
  }
}
