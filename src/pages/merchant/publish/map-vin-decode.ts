import type { VinLookupResult } from '@/api/vin'
import type { DropdownOption } from '@/components/filter-dropdown/dropdown-option'
import { joinNonEmpty, truncateText } from '@/utils/text'
import { matchModelOption, matchOptionByLabel } from './match-option'
import type { loadOptionsBelow } from './publish-choices'
import { PUBLISH_FIELDS, type PublishFieldKey } from './publish-fields'
import { YUAN_PER_UNIT } from './publish-payload'
import { typed, type PublishValue, type PublishValues } from './publish-values'

export interface VinDecodeResult {
  /** The fields that could be filled. */
  updates: PublishValues
  /** Brand and series are known, and the model is to be picked. */
  modelMissing: boolean
}

interface OptionSource {
  optionsOf: (key: PublishFieldKey) => readonly DropdownOption[]
  loadOptionsBelow: typeof loadOptionsBelow
}

/** The number that a text begins with, as it is written; "" for none. */
const leadingNumber = (text: string) => /^\d+(\.\d+)?/.exec(text.trim())?.[0] ?? ''

/** The same; "" also for 0. */
function positiveNumber(text: string): string {
  const number = leadingNumber(text)
  return Number(number) > 0 ? number : ''
}

/** In units of 10,000 yuan, in which smaller numbers come already. */
function decodedPriceText(text: string): string {
  const price = Number(positiveNumber(text))
  return (price && (price > YUAN_PER_UNIT ? price / YUAN_PER_UNIT : price).toFixed(2)) || ''
}

/** A date written with dots; a month begins with its first day. */
function decodedDate(text: string): string {
  const date = text.replaceAll('.', '-')
  return date.length === 'yyyy-mm'.length ? `${date}-01` : date
}

const picked = (option?: DropdownOption): PublishValue | undefined =>
  option && { code: option.value, text: option.label }

/** Fills the form's fields from what a VIN stands for. */
export async function mapVinDecode(
  car: VinLookupResult,
  { optionsOf, loadOptionsBelow }: OptionSource,
): Promise<VinDecodeResult> {
  const option = (key: PublishFieldKey, label: string) =>
    picked(matchOptionByLabel(optionsOf(key), label))

  const brand = option('brand', car.brand_name)
  const seriesOptions = brand ? await loadOptionsBelow('brand', brand.code) : []
  const series = picked(matchOptionByLabel(seriesOptions, car.series_name))
  const modelOptions = series ? await loadOptionsBelow('series', series.code) : []
  const model = picked(matchModelOption(modelOptions, car.name))

  const title = joinNonEmpty([car.series_name, car.name], '  ')
  const found: Partial<Record<PublishFieldKey, PublishValue>> = {
    title: typed(truncateText(title, PUBLISH_FIELDS.title.maxlength!)),
    year: typed(positiveNumber(car.year)),
    displacement: typed(leadingNumber(car.displacement)),
    powerHp: typed(positiveNumber(car.zdml)),
    manufactureDate: typed(decodedDate(car.market_date)),
    price: typed(decodedPriceText(car.price)),
    suggestedPrice: typed(decodedPriceText(car.market_price)),
    energyType: option('energyType', car.rlxs),
    gearboxType: option('gearboxType', car.gearbox),
    driveType: option('driveType', car.driven_type),
    bodyStructure: option('bodyStructure', car.csjg),
    emissionStandard: option('emissionStandard', car.effluent_standard),
    brand,
    series,
    model,
  }
  const updates = Object.fromEntries(Object.entries(found).filter(([, value]) => value?.text))
  return { updates, modelMissing: modelOptions.length > 0 && !model }
}
