/*
 * Words the models of a series, for the page itself and for the dropdown that switches between
 * them. Both share the name and year rules, but the page puts the year first and the menu the
 * name.
 */
import type { NewCarSpuListItem } from '@/api/new-cars'
import type { DropdownOption } from '@/components/filter-dropdown/dropdown-option'
import { META_SEPARATOR } from '@/components/vehicle-card/vehicle-card-view'
import { translate } from '@/locale/locale'
import { formatPrice } from '@/stores/currency'
import { joinNonEmpty } from '@/utils/text'

type ModelName = Pick<NewCarSpuListItem, 'modelName' | 'title' | 'year'>

const nameOf = ({ modelName, title }: ModelName) => modelName || title

/** The model year, where the name does not begin with it. */
function trimYearText(model: ModelName): string {
  // A year of 0 gives "", and since any name starts with "", the next line then returns "" too.
  // For 2026, "2026 Max" drops the year while "Max" keeps it.
  const yearText = model.year > 0 ? translate('home.cardYearUsed', [model.year]) : ''
  return nameOf(model).startsWith(yearText) ? '' : yearText
}

/** The model that the page shows. */
export const modelText = (model: ModelName): string =>
  joinNonEmpty([trimYearText(model), nameOf(model)], META_SEPARATOR)

function noteOf({ id, soldOut }: NewCarSpuListItem, shownId: number): string {
  // Being sold out comes before being the shown model, so a sold-out current model is not marked
  // as current.
  if (soldOut) return translate('buyerVehicleDetail.trimSoldOut')
  return id === shownId ? translate('buyerVehicleDetail.trimCurrent') : ''
}

/** A model of the same series. */
export function toModelOption(model: NewCarSpuListItem, shownId: number): DropdownOption {
  const { id, minPrice, suggestedPrice } = model
  // The suggested price steps in when no minimum price is known.
  const price = formatPrice(minPrice > 0 ? minPrice : suggestedPrice)
  return {
    value: String(id),
    label: joinNonEmpty([nameOf(model), trimYearText(model), price], META_SEPARATOR),
    note: noteOf(model, shownId),
  }
}
