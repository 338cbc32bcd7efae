import { fetchNewSeries } from '@/api/new-cars'
import { openPage } from '@/platform/pages/navigation'
import { pageStack } from '@/platform/pages/page-stack'
import { PAGE_NEW_CAR_DETAIL } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { tellWaiting } from '../loading/tell-waiting'

/** Opens the page of a new car, which is one trim of its series. */
export function openNewVehicleDetail(spuId: number, seriesId: number): void {
  if (spuId <= 0) return
  void openPage(pageUrl(PAGE_NEW_CAR_DETAIL, { id: spuId, seriesId: Math.max(0, seriesId) }))
}

/** Opens the first trim of a series; false when it has none. A failed call has been told. */
export async function openNewSeries(seriesId: number): Promise<boolean> {
  if (seriesId <= 0) return false
  const askedFrom = pageStack().at(-1)
  const series = await tellWaiting(fetchNewSeries(seriesId, { page: 1, pageSize: 1 })).catch(
    () => undefined,
  )
  // After a second tap, or when the user has gone elsewhere, no page may open on top.
  if (!series || pageStack().at(-1) !== askedFrom) return true
  const spu = series.spus[0]
  if (spu) openNewVehicleDetail(spu.id, seriesId)
  return !!spu
}
