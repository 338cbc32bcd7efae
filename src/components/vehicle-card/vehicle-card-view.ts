import type { NewCarSpuListItem } from '@/api/new-cars'
import type { UsedCarListItem } from '@/api/used-cars'
import type { VehicleLocation } from '@/api/vehicles'
import { dictLabel } from '@/composables/texts/dict-labels'
import { currentLocale, translate } from '@/locale/locale'
import { formatPrice } from '@/stores/currency'
import { formatMileage } from '@/utils/number-format'
import { joinNonEmpty, placeText } from '@/utils/text'

export interface VehicleCardAction {
  key: string
  text: string
  /** Filled; a link otherwise. */
  primary: boolean
}

/**
 * What a vehicle card shows, in the user's language and currency. Empty texts are left out. Prices and the labels of
 * values are worked out when they are read: the exchange rates and the dictionary may come after the vehicles.
 */
export interface VehicleCardView {
  /** What a tap opens: the series or the model of a new car, the listing of a used one. */
  id: number
  /** Of new cars only. */
  seriesId?: number
  kind: 'new' | 'used'
  tagText: string
  /** As the record holds it. */
  coverImage: string
  title: string
  meta1: string
  meta2: string
  priceText: string
  guideText: string
  saveText: string
  oldPriceText: string
  actions: readonly VehicleCardAction[]
}

/** A card of the recommend feed. */
export interface FeedCardRow {
  /** The same offer has the same key each time it comes. */
  key: string
  card: VehicleCardView
  extraLine: string
}

export type NewCarCardSource = Pick<
  NewCarSpuListItem,
  | 'seriesId'
  | 'coverImage'
  | 'title'
  | 'seriesName'
  | 'brandName'
  | 'bodyStructure'
  | 'energyType'
  | 'driveType'
  | 'gearboxType'
  | 'minPrice'
  | 'skuCount'
  | 'suggestedPrice'
>

type PlaceNames = Pick<VehicleLocation, 'provinceName' | 'cityName'>

export type UsedCarCardSource = Pick<
  UsedCarListItem,
  | 'id'
  | 'coverImage'
  | 'title'
  | 'seriesName'
  | 'brandName'
  | 'year'
  | 'mileage'
  | 'price'
  | 'energyType'
  | 'gearboxType'
> &
  PlaceNames & {
    /** Stand in for the names of the location. */
    province: string
    city: string
  }

export const META_SEPARATOR = ' · '

export const joinEnergyTypes = (energyType: string) => dictLabel('energyTypes', energyType)

export const buildCardExtraLine = (energyType: string, gearboxType: string) =>
  joinNonEmpty(
    [joinEnergyTypes(energyType), dictLabel('gearboxTypes', gearboxType)],
    META_SEPARATOR,
  )

export const pickCardTitle = (title: string, brandName: string, seriesName: string) =>
  title || joinNonEmpty([brandName, seriesName], ' ')

/** The lowest price of so many variants. */
export function priceFromText(minPrice: number, count: number): string {
  const price = formatPrice(minPrice)
  return price && count > 1 ? translate('home.cardPriceFrom', [price]) : price
}

/** The year and the mileage of a used car. */
export function usedCarMeta({ year, mileage }: { year: number; mileage: number }): string {
  const mileageText = formatMileage(mileage, currentLocale.value)
  return joinNonEmpty(
    [
      year > 0 ? translate('home.cardYearUsed', [year]) : '',
      mileageText && translate('common.mileageUnit', [mileageText]),
    ],
    META_SEPARATOR,
  )
}

const withoutMore = {
  guideText: '',
  saveText: '',
  oldPriceText: '',
  actions: [],
}

/** What is saved against the price of a new car, in CNY; 0 for nothing. */
export const usedCarSaving = ({
  price,
  suggestedPrice,
}: {
  price: number
  suggestedPrice: number
}) => (price > 0 ? Math.max(0, suggestedPrice - price) : 0)

/** The card of a used car, with the saving against its price when new. */
export function buildUsedVehicleCard(
  vehicle: Pick<
    UsedCarListItem,
    'id' | 'coverImage' | 'title' | 'year' | 'mileage' | 'price' | 'suggestedPrice'
  > & { location?: PlaceNames | null },
  tagText: string,
  withLocation: boolean,
): VehicleCardView {
  const { id, coverImage, title, price, suggestedPrice, location } = vehicle
  const saving = usedCarSaving(vehicle)
  return {
    ...withoutMore,
    id,
    kind: 'used',
    tagText,
    coverImage,
    title,
    meta1: usedCarMeta(vehicle),
    meta2: withLocation && location ? placeText(location.provinceName, location.cityName) : '',
    get priceText() {
      return formatPrice(price)
    },
    get saveText() {
      return saving ? translate('common.dealSave', [formatPrice(saving)]) : ''
    },
    get oldPriceText() {
      return saving ? formatPrice(suggestedPrice) : ''
    },
  }
}

/** The card of a series of new cars. */
export function buildNewCarFeedRow(car: NewCarCardSource): FeedCardRow {
  const { seriesId, coverImage } = car
  return {
    key: `n${seriesId}`,
    card: {
      ...withoutMore,
      id: seriesId,
      seriesId,
      kind: 'new',
      tagText: translate('home.tag.new'),
      coverImage,
      title: pickCardTitle(car.title, car.brandName, car.seriesName),
      get meta1() {
        const body = dictLabel('bodyStructures', car.bodyStructure)
        return joinNonEmpty([body, joinEnergyTypes(car.energyType)], META_SEPARATOR)
      },
      get meta2() {
        const drive = dictLabel('driveTypes', car.driveType)
        return joinNonEmpty([drive, dictLabel('gearboxTypes', car.gearboxType)], ' / ')
      },
      get priceText() {
        return priceFromText(car.minPrice, car.skuCount)
      },
      get guideText() {
        const guidePrice = formatPrice(car.suggestedPrice)
        return guidePrice && translate('common.guide', [guidePrice])
      },
    },
    get extraLine() {
      return buildCardExtraLine(car.energyType, car.gearboxType)
    },
  }
}

/** The card of one model of new cars, for lists that hold several of a series. */
export function buildNewModelRow(model: NewCarCardSource & { id: number }): FeedCardRow {
  const row = buildNewCarFeedRow(model)
  row.key = `m${model.id}`
  row.card.id = model.id
  return row
}

export function buildUsedCarFeedRow(car: UsedCarCardSource): FeedCardRow {
  const { id, coverImage } = car
  return {
    key: `u${id}`,
    card: {
      ...withoutMore,
      id,
      kind: 'used',
      tagText: translate('home.tag.used'),
      coverImage,
      title: pickCardTitle(car.title, car.brandName, car.seriesName),
      meta1: usedCarMeta(car),
      meta2: placeText(car.provinceName, car.cityName) || placeText(car.province, car.city),
      get priceText() {
        return formatPrice(car.price)
      },
    },
    get extraLine() {
      return buildCardExtraLine(car.energyType, car.gearboxType)
    },
  }
}
