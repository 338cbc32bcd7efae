import { fetchNewSeries, fetchNewVehicle } from '@/api/new-cars'
import type { ConfiguredVehicle } from '@/components/vehicle-config/vehicle-config.vue'

/** The first model of a series; 0 when it has none. */
async function firstModelOf(seriesId: number): Promise<number> {
  if (!seriesId) return 0
  const { spus } = await fetchNewSeries(seriesId, { page: 1, pageSize: 1 })
  return spus.find((spu) => spu.id > 0)?.id ?? 0
}

/** The configuration of a model, or of the first one of its series, at the guide price. */
export async function readNewConfig(
  spuId: number,
  seriesId: number,
): Promise<ConfiguredVehicle | undefined> {
  const id = spuId || (await firstModelOf(seriesId))
  const car = id ? await fetchNewVehicle(id) : undefined
  return car ? { title: car.title, price: car.suggestedPrice, configs: car.configs } : undefined
}
