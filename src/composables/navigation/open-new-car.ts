import { fetchNewSeries, fetchNewVehicles, type NewCarSpuQuery } from '@/api/new-cars'
import { openPage } from '@/platform/pages/navigation'
import { PAGE_NEW_CAR_DETAIL } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { tellWaiting } from '../loading/tell-waiting'
import { markPlace } from './mark-place'

/** Opens the page of a new car, which is one trim of its series. */
export function openNewVehicleDetail(spuId: number, seriesId: number): void {
  if (spuId <= 0) return
  void openPage(pageUrl(PAGE_NEW_CAR_DETAIL, { id: spuId, seriesId: Math.max(0, seriesId) }))
}

/** The first trim of a series, or the cheapest of those that a filter asks for; 0 when there is none. */
async function findTrim(seriesId: number, filter?: NewCarSpuQuery): Promise<number> {
  const first = { page: 1, pageSize: 1 }
  const trims = filter
    ? (await fetchNewVehicles({ ...filter, ...first, seriesId, sort: 'price_asc' })).list
    : (await fetchNewSeries(seriesId, first)).spus
  return trims[0]?.id ?? 0
}

/**
 * Opens a trim of a series; false when it has none. A failed call has been told.
 *
 * @param filter of the list in which the series was tapped, which shows the price of what the filter asks for
 * @param open another page of the trim than its own
 */
export async function openNewSeries(
  seriesId: number,
  filter?: NewCarSpuQuery,
  open: (spuId: number, seriesId: number) => void = openNewVehicleDetail,
): Promise<boolean> {
  if (seriesId <= 0) return false
  const isStillHere = markPlace()
  const spuId = await tellWaiting(findTrim(seriesId, filter)).catch(() => undefined)
  // After a second tap, or when the user has gone elsewhere, no page may open on top.
  if (spuId === undefined || !isStillHere()) return true
  if (spuId > 0) open(spuId, seriesId)
  return spuId > 0
}
