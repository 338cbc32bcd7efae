import type { DealerStockVehicle } from '@/api/dealers'
import { buildUsedCarFeedRow, type FeedCardRow } from '@/components/vehicle-card/vehicle-card-view'
import { approxUsdText } from '@/stores/price-texts'

/** A car in its dealer's shop, where all are used ones: without the tag, but with the price in dollars. */
export function buildDealerVehicleRow(vehicle: DealerStockVehicle): FeedCardRow {
  const { provinceName = '', cityName = '' } = vehicle.location ?? {}
  const row = buildUsedCarFeedRow({
    ...vehicle,
    provinceName,
    cityName,
    province: '',
    city: '',
    energyType: '',
    gearboxType: '',
  })
  row.card.tagText = ''
  Object.defineProperty(row.card, 'guideText', { get: () => approxUsdText(vehicle.price) })
  return row
}
