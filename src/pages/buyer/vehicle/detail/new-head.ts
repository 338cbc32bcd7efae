/*
 * Turns the record of a new car into the texts of its detail page: a title, an identity block with
 * chips, a band of key facts and a list of specifications. The band and the list are tables of
 * label keys and value functions, which shared builders run against the car when called. A value
 * that is not known becomes an empty text, and the joins and builders then leave it out.
 */
import type { NewCarSpuDetail } from '@/api/new-cars'
import {
  buildBandCells,
  buildSpecRows,
  displacementText,
  type BandCellDef,
  type CarFactDef,
} from '@/components/detail-head/car-facts'
import type { IdentityChip, VehicleIdentity } from '@/components/detail-head/detail-head-view'
import { META_SEPARATOR } from '@/components/vehicle-card/vehicle-card-view'
import { dictLabel } from '@/composables/texts/dict-labels'
import { translate } from '@/locale/locale'
import { dateTimeText } from '@/stores/time-texts'
import { joinNonEmpty, placeText } from '@/utils/text'

// The texts of a new car's page, in the user's language and currency. Empty ones are not shown.

const brandAndSeries = ({ brandName, seriesName }: NewCarSpuDetail) =>
  joinNonEmpty([brandName, seriesName], META_SEPARATOR)

/**
 * A title of the record wins; without one, brand, series and model are joined by spaces, so "BYD",
 * no series and "EV" give "BYD EV".
 */
export const newCarTitle = ({ title, brandName, seriesName, modelName }: NewCarSpuDetail): string =>
  title || joinNonEmpty([brandName, seriesName, modelName], ' ')

/** What somebody who writes from the page asks about: the car, and what was chosen of it. */
export const enquirySubject = (car: NewCarSpuDetail, configuration: string): string =>
  joinNonEmpty([newCarTitle(car), configuration], META_SEPARATOR)

/**
 * Tones go by position: index 0 is hot, index 1 is gold, and an index past the end falls back to
 * plain.
 */
const CHIP_TONES: readonly IdentityChip['tone'][] = ['hot', 'gold']

/**
 * The number of pictures comes from the caller; at 0 the meta line says nothing about photos.
 */
export function buildNewIdentity(car: NewCarSpuDetail, pictures: number): VehicleIdentity {
  const { manufactureDate } = car
  return {
    eyebrow: brandAndSeries(car),
    name: newCarTitle(car),
    meta: joinNonEmpty(
      [
        placeText(car.province, car.city),
        manufactureDate && translate('buyerVehicleDetail.metaProduced', [manufactureDate]),
        pictures > 0 ? translate('buyerVehicleDetail.metaShots', [pictures]) : '',
      ],
      META_SEPARATOR,
    ),
    chips: car.highlights.filter(Boolean).map((text, index) => {
      // The index counts after the empty highlights are filtered out, so a gap in the list does
      // not use up a tone.
      return { text, tone: CHIP_TONES[index] ?? 'plain' }
    }),
  }
}

/** The facts that decide first. */
const NEW_BAND_CELLS: readonly BandCellDef<NewCarSpuDetail>[] = [
  {
    icon: 'calendar-line',
    labelKey: 'buyerVehicleDetail.spec.year',
    // A year of 0 has to become an empty text here, as String(0) would be shown as a real value.
    valueOf: ({ year }) => (year > 0 ? String(year) : ''),
  },
  {
    icon: 'thunderbolt',
    labelKey: 'buyerVehicleDetail.bandEnergy',
    valueOf: (car) => dictLabel('energyTypes', car.energyType),
  },
  {
    icon: 'settings',
    labelKey: 'common.gearbox',
    valueOf: (car) => dictLabel('gearboxTypes', car.gearboxType),
  },
  {
    icon: 'swap',
    labelKey: 'common.drive',
    valueOf: (car) => dictLabel('driveTypes', car.driveType),
  },
]

/**
 * The order here is the order of the rows on the page.
 */
const NEW_SPEC_ROWS: readonly CarFactDef<NewCarSpuDetail>[] = [
  { labelKey: 'buyerVehicleDetail.spec.brandSeries', valueOf: brandAndSeries },
  {
    labelKey: 'buyerVehicleDetail.spec.model',
    // Falls back to the title, so that a car without a model name still has this row.
    valueOf: (car) => car.modelName || car.title,
  },
  {
    labelKey: 'buyerVehicleDetail.spec.body',
    valueOf: (car) => dictLabel('bodyStructures', car.bodyStructure),
  },
  { labelKey: 'buyerVehicleDetail.spec.displacement', valueOf: displacementText },
  {
    labelKey: 'buyerVehicleDetail.spec.emission',
    valueOf: (car) => dictLabel('emissionStandards', car.emissionStandard),
  },
  {
    labelKey: 'buyerVehicleDetail.spec.manufactureDate',
    valueOf: (car) => car.manufactureDate,
  },
  {
    labelKey: 'buyerVehicleDetail.spec.location',
    valueOf: (car) => placeText(car.province, car.city),
  },
  {
    labelKey: 'buyerVehicleDetail.spec.listedAt',
    valueOf: (car) => dateTimeText(car.createdAt),
  },
]

export const buildNewBandCells = (car: NewCarSpuDetail) => buildBandCells(NEW_BAND_CELLS, car)
export const buildNewSpecRows = (car: NewCarSpuDetail) => buildSpecRows(NEW_SPEC_ROWS, car)
