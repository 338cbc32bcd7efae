import { absoluteImageOrEmpty, tryResolveImageUrl } from '@/api/object-storage'
import type { UsedCarListItem } from '@/api/used-cars'
import { dictLabelMap, dictLabelsOf, type DictLabelMap } from '@/composables/dict-labels'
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

export interface UsedListRowOptions {
  /** What the cards are tagged with. */
  tagKey: MessageKey
  withLocation?: boolean
  /** The rows are to be there without a call, and so without the pictures that need one. */
  isCached?: boolean
}

/** The cards of used cars. One whose picture cannot be had goes without. */
export function buildUsedListRows(
  cars: readonly UsedCarListItem[],
  { tagKey, withLocation = false, isCached }: UsedListRowOptions,
): Promise<FeedCardRow[]> {
  const tag = translate(tagKey)
  return Promise.all(
    cars.map(async (car) => {
      const cover = isCached
        ? absoluteImageOrEmpty(car.coverImage)
        : await tryResolveImageUrl(car.coverImage)
      return {
        key: `u${car.id}`,
        card: buildUsedVehicleCard(car, tag, withLocation, cover),
        get extraLine() {
          return usedExtraLine(dictLabelMap.value, car.energyType, car.gearboxType)
        },
      }
    }),
  )
}
