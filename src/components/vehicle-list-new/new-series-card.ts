/*
 * Turns the series of new cars from the API into cards and rows for the feed. A row wraps a card,
 * and the card gets its buttons from the number of models. Title, tag and button texts are fixed
 * when the card is built, whereas the dictionary line and the prices are getters, worked out at
 * each reading. A new locale therefore needs the rows built anew.
 */
import type { NewCarSeriesListItem } from '@/api/new-cars'
import { dictLabelMap, dictLabelsOf } from '@/composables/texts/dict-labels'
import { translate } from '@/locale/locale'
import { formatPrice } from '@/stores/currency'
import { joinNonEmpty } from '@/utils/text'
import {
  priceFromText,
  type FeedCardRow,
  type VehicleCardAction,
  type VehicleCardView,
} from '../vehicle-card/vehicle-card-view'

/**
 * The button for the details is always there and comes first; the one for configurations needs at
 * least one model.
 */
function actionsOf(spuCount: number): VehicleCardAction[] {
  const detail = {
    key: 'detail',
    text: translate('buyerVehicleListNew.actionDetail'),
    primary: true,
  }
  if (spuCount <= 0) return [detail]
  const text = translate('buyerVehicleListNew.expandConfigs', [spuCount])
  return [detail, { key: 'config', text, primary: false }]
}

/** The card of a series, with the ways to its first model and to the configurations of all. */
export function buildNewSeriesCard(series: NewCarSeriesListItem): VehicleCardView {
  const { seriesId, coverImage, brandName, seriesName, spuCount } = series
  return {
    id: seriesId,
    seriesId,
    kind: 'new',
    tagText: translate('home.tag.new'),
    coverImage,
    title: joinNonEmpty([brandName, seriesName], ' '),
    // Read late, so that words of the dictionary which arrive after the card was built still show.
    // A field may name several values: "SUV" and "AWD,FWD" are joined to one list and looked up
    // together.
    get meta1() {
      const values = [series.bodyStructure, series.driveType, series.gearboxType].join(',')
      return dictLabelsOf(dictLabelMap.value, values).join(' / ')
    },
    meta2: '',
    get priceText() {
      return priceFromText(series.minPrice, spuCount)
    },
    // An empty price is returned as it is, so no label stands without a number.
    get guideText() {
      const guidePrice = formatPrice(series.suggestedMinPrice)
      return guidePrice && translate('common.guide', [guidePrice])
    },
    saveText: '',
    oldPriceText: '',
    actions: actionsOf(spuCount),
  }
}

/**
 * The prefix marks the key as that of a new series; rows of used cars start with "u", so equal ids
 * do not collide.
 */
export const buildNewSeriesRows = (list: readonly NewCarSeriesListItem[]): FeedCardRow[] =>
  list.map((series) => ({
    key: `n${series.seriesId}`,
    card: buildNewSeriesCard(series),
    extraLine: '',
  }))
