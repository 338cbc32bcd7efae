/*
 * Derives what a used car's page says about a car, and whether it can be bought, from the car's
 * record. Availability rests on the status and the lock together; the price, identity and fact
 * texts are put together from small helpers that return "" for what is unknown. Joined lines leave
 * such gaps out, and so do the band and the specification table, which are described by lists of
 * label keys and value functions. The functions store nothing, so a change of language or currency
 * shows when they are called again.
 */
import type { Tag } from '@/api/dictionaries'
import type { UsedCarDetail } from '@/api/used-cars'
import { LISTING_SOLD } from '@/api/vehicles'
import {
  buildBandCells,
  buildSpecRows,
  displacementText,
  type BandCellDef,
  type CarFactDef,
} from '@/components/detail-head/car-facts'
import type {
  DetailPriceView,
  StatusStamp,
  VehicleIdentity,
} from '@/components/detail-head/detail-head-view'
import { joinEnergyTypes, META_SEPARATOR } from '@/components/vehicle-card/vehicle-card-view'
import { dictLabel } from '@/composables/texts/dict-labels'
import { currentLocale, translate, type MessageKey } from '@/locale/locale'
import { formatPrice } from '@/stores/currency'
import { approxUsdText } from '@/stores/price-texts'
import { formatMileage } from '@/utils/number-format'
import { joinNonEmpty, placeText, unbrokenDate } from '@/utils/text'

// The texts of a used car's page, in the user's language and currency. Empty ones are not shown.

const STATUS_OFF_SALE = 0
const STATUS_ON_SALE = 1

/**
 * The two fields have to be judged together, since a lock can go with any status. Taking no more
 * than these lets the checks run without a full record.
 */
type Availability = Pick<UsedCarDetail, 'status' | 'locked'>

/** A car that another buyer's order holds may become free again. */
export function isUsedCarBuyable({ status, locked }: Availability): boolean {
  return status === STATUS_ON_SALE && !locked
}

/** Why a car cannot be bought. */
export function unbuyableText({ status, locked }: Availability): string {
  // The "no longer available" text needs both an off-sale status and no lock. A car with status 0
  // that is locked gets the hint about another buyer, as does a sold one.
  const isTakenOff = status === STATUS_OFF_SALE && !locked
  return translate(isTakenOff ? 'common.vehicleUnavailable' : 'buyerVehicleDetailUsed.lockedHint')
}

export function buildStatusStamp({ status, locked }: Availability): StatusStamp | undefined {
  // The lock is tested before the sold status, so a car that is both shows the lock's stamp.
  // Swapping the two lines would change that.
  if (locked) return { text: translate('buyerVehicleDetailUsed.statusLocked'), neutral: false }
  // Cars on sale and cars taken off sale both end here without a stamp.
  if (status !== LISTING_SOLD) return undefined
  return { text: translate('buyerVehicleDetailUsed.statusSold'), neutral: true }
}

/** The price with what is saved against that of the car when new. */
export function buildUsedPriceView(price: number, guidePrice: number): DetailPriceView {
  // Both prices must be above 0 for a comparison. As the guide price has to exceed a positive
  // price, the division below cannot be by zero.
  const isDeal = price > 0 && guidePrice > price
  // Rounded to whole percent: 92,000 against 100,000 gives 8. A saving below half a percent
  // becomes 0 and is then left out, so "0%" does not appear.
  const savedPercent = isDeal ? Math.round(((guidePrice - price) * 100) / guidePrice) : 0
  return {
    amountText: formatPrice(price),
    saveOffText: savedPercent ? translate('buyerVehicleDetailUsed.saveOff', [savedPercent]) : '',
  }
}

/**
 * This and the two helpers after it serve both the identity's meta line and the specification
 * rows, which keeps the two worded alike.
 */
const energyText = (car: UsedCarDetail) => joinEnergyTypes(car.energyType)
const gearboxText = (car: UsedCarDetail) => dictLabel('gearboxTypes', car.gearboxType)
const driveText = (car: UsedCarDetail) => dictLabel('driveTypes', car.driveType)

/** A number that is negative when it is not known. */
const countText = (count: number) => (count >= 0 ? String(count) : '')

/** The message with its argument; "" without one. */
const textWith = (key: MessageKey, argument: string) => argument && translate(key, [argument])

/**
 * The parts keep a fixed order, and unknown ones vanish together with their separator. Zero
 * transfers or keys is a known number: `countText` turns it into "0", a non-empty string that
 * `textWith` lets through, whereas -1 becomes "" and drops out.
 */
export function buildUsedPriceSub(car: UsedCarDetail): string {
  return joinNonEmpty(
    [
      approxUsdText(car.price),
      textWith('buyerVehicleDetailUsed.priceTransfer', countText(car.transferCount)),
      textWith('buyerVehicleDetailUsed.priceKey', countText(car.keyCount)),
      textWith('buyerVehicleDetailUsed.priceInsurance', unbrokenDate(car.insuranceDueDate)),
    ],
    META_SEPARATOR,
  )
}

/** What the car cost when new, for a line of its own: next to "≈ $…" that would read as its conversion. */
export const buildUsedGuideText = ({ suggestedPrice }: UsedCarDetail): string =>
  textWith('buyerVehicleDetailUsed.guidePrice', formatPrice(suggestedPrice))

/**
 * Empty names are removed here, before the chips are numbered, so the first chip that shows is the
 * one that stands out.
 */
const tagNamesOf = (tags: readonly Tag[]) => tags.map(({ name }) => name).filter(Boolean)

export function buildUsedIdentity(car: UsedCarDetail): VehicleIdentity {
  const { brandName, seriesName, title } = car
  return {
    eyebrow: joinNonEmpty([brandName, seriesName], META_SEPARATOR),
    name: title,
    meta: joinNonEmpty(
      [energyText(car), displacementText(car), gearboxText(car), driveText(car)],
      META_SEPARATOR,
    ),
    chips: [...tagNamesOf(car.tags), ...tagNamesOf(car.highlights)].map((text, index) => {
      // The index runs over tags and highlights together. There is one hot chip at most, and it is
      // a highlight just when no tag has a name.
      return { text, tone: index === 0 ? 'hot' : 'plain' }
    }),
  }
}

/** The facts that decide first. */
export const USED_BAND_CELLS: readonly BandCellDef<UsedCarDetail>[] = [
  {
    icon: 'calendar-line',
    labelKey: 'buyerVehicleDetailUsed.infoRegDate',
    // The date gets non-breaking hyphens, so it does not wrap in the middle of a narrow cell.
    valueOf: (car) => unbrokenDate(car.regDate),
  },
  {
    icon: 'dashboard',
    labelKey: 'common.mileage',
    // An empty mileage text stays empty instead of becoming a unit without a number; a mileage of
    // 0 therefore gives no cell.
    valueOf: (car) =>
      textWith('common.mileageUnit', formatMileage(car.mileage, currentLocale.value)),
  },
  {
    icon: 'swap',
    labelKey: 'buyerVehicleDetailUsed.infoTransferCount',
    valueOf: (car) => countText(car.transferCount),
  },
  {
    icon: 'location',
    labelKey: 'common.region',
    // The location can be absent from a record, and the cell is then left out.
    valueOf: ({ location }) =>
      location ? placeText(location.provinceName, location.cityName) : '',
  },
]

/**
 * The order of the entries is the order of the rows, and a row whose value is empty is not shown.
 * Labels are kept as keys, so this constant does not fix the language at load time.
 */
export const USED_SPEC_ROWS: readonly CarFactDef<UsedCarDetail>[] = [
  {
    labelKey: 'buyerVehicleDetailUsed.specModel',
    // A record without a model name still gets this row, filled with its title.
    valueOf: (car) => car.modelName || car.title,
  },
  {
    labelKey: 'buyerVehicleDetailUsed.specGuidePrice',
    valueOf: (car) => formatPrice(car.suggestedPrice),
  },
  { labelKey: 'buyerVehicleDetailUsed.infoDisplacement', valueOf: displacementText },
  { labelKey: 'buyerVehicleDetailUsed.infoEnergy', valueOf: energyText },
  { labelKey: 'common.gearbox', valueOf: gearboxText },
  { labelKey: 'common.drive', valueOf: driveText },
  {
    labelKey: 'buyerVehicleDetailUsed.infoBody',
    valueOf: (car) => dictLabel('bodyStructures', car.bodyStructure),
  },
  {
    labelKey: 'buyerVehicleDetailUsed.specEmission',
    valueOf: (car) => dictLabel('emissionStandards', car.emissionStandard),
  },
  {
    labelKey: 'buyerVehicleDetailUsed.specColor',
    // With one colour known, that colour stands alone; the slash appears just between two.
    valueOf: (car) =>
      joinNonEmpty(
        [
          dictLabel('colorExteriors', car.colorExterior),
          dictLabel('colorInteriors', car.colorInterior),
        ],
        ' / ',
      ),
  },
  { labelKey: 'buyerVehicleDetailUsed.infoProduceDate', valueOf: (car) => car.manufactureDate },
  { labelKey: 'buyerVehicleDetailUsed.infoKeyCount', valueOf: (car) => countText(car.keyCount) },
  { labelKey: 'buyerVehicleDetailUsed.infoVin', valueOf: (car) => car.vin },
]

export const buildUsedBandCells = (car: UsedCarDetail) => buildBandCells(USED_BAND_CELLS, car)
export const buildUsedSpecRows = (car: UsedCarDetail) => buildSpecRows(USED_SPEC_ROWS, car)
