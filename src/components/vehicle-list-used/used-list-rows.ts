import type { UsedCarListItem } from '@/api/used-cars'
import { dictLabelMap, dictLabelsOf, type DictLabelMap } from '@/composables/texts/dict-labels'
import { translate, type MessageKey } from '@/locale/locale'
import { joinNonEmpty } from '@/utils/text'
import {
  buildUsedVehicleCard,
  META_SEPARATOR,
  type FeedCardRow,
} from '../vehicle-card/vehicle-card-view'

/** The energy and the gearbox of a car in words; either may name several. */
export const usedExtraLine = (labels: DictLabelMap, energyType: string, gearboxType: string) =>
  joinNonEmpty(
    [energyType, gearboxType].map((values) => dictLabelsOf(labels, values).join(' / ')),
    META_SEPARATOR,
  )

/** The cards of used cars, each with its tag and on request with its place. */
export const buildUsedListRows = (
  cars: readonly UsedCarListItem[],
  tagKey: MessageKey,
  withLocation = false,
): FeedCardRow[] =>
  cars.map((car) => ({
    key: `u${car.id}`,
    card: buildUsedVehicleCard(car, translate(tagKey), withLocation),
    get extraLine() {
      return usedExtraLine(dictLabelMap.value, car.energyType, car.gearboxType)
    },
  }))
