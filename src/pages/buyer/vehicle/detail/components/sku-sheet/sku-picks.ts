import type { NewCarSku } from '@/api/new-cars'
import { META_SEPARATOR } from '@/components/vehicle-card/vehicle-card-view'
import { joinNonEmpty } from '@/utils/text'
import { colorOfValue, skuValueText } from './sku-paint'

export interface SkuOption {
  valueId: number
  text: string
  /** "" for none. */
  color: string
}

/** What one can choose of a new car, such as its paint. */
export interface SkuAttribute {
  attributeId: number
  name: string
  options: readonly SkuOption[]
}

/** The value chosen of each attribute, in their order. `NO_PICK`, or a list that ends before, leaves it open. */
export type SkuPicks = readonly number[]

const NO_PICK = -1

/** All that the variants of a model differ in, in the order in which it comes. */
export function skuAttributesOf(skus: readonly NewCarSku[]): SkuAttribute[] {
  const attributes = new Map<number, SkuAttribute & { options: SkuOption[] }>()
  for (const { attributeId, attributeName, valueId, value } of skus.flatMap(({ specs }) => specs)) {
    const attribute = attributes.get(attributeId) ?? {
      attributeId,
      name: attributeName,
      options: [],
    }
    attributes.set(attributeId, attribute)
    if (attribute.options.some((option) => option.valueId === valueId)) continue
    attribute.options.push({ valueId, text: skuValueText(value), color: colorOfValue(value) })
  }
  return [...attributes.values()]
}

const valueOf = ({ specs }: NewCarSku, { attributeId }: SkuAttribute): number =>
  specs.find((spec) => spec.attributeId === attributeId)?.valueId ?? NO_PICK

const picksOf = (sku: NewCarSku, groups: readonly SkuAttribute[]): SkuPicks =>
  groups.map((group) => valueOf(sku, group))

const agrees = (sku: NewCarSku, groups: readonly SkuAttribute[], picks: SkuPicks): boolean =>
  groups.every((group, index) => {
    const pick = picks[index] ?? NO_PICK
    return pick < 0 || pick === valueOf(sku, group)
  })

/** The variant that was chosen, in stock or not. */
export const findMatchingSku = (
  skus: readonly NewCarSku[],
  groups: readonly SkuAttribute[],
  picks: SkuPicks,
): NewCarSku | undefined => skus.find((sku) => agrees(sku, groups, picks))

/** The picks with another value of one attribute. */
const withPick = (
  groups: readonly SkuAttribute[],
  picks: SkuPicks,
  index: number,
  valueId: number,
): SkuPicks => groups.map((_, place) => (place === index ? valueId : (picks[place] ?? NO_PICK)))

const findInStock = (
  skus: readonly NewCarSku[],
  groups: readonly SkuAttribute[],
  picks: SkuPicks,
): NewCarSku | undefined => skus.find((sku) => sku.stockCount > 0 && agrees(sku, groups, picks))

/** Whether a car in stock has the value along with the other picks. */
export const isOptionSelectable = (
  skus: readonly NewCarSku[],
  groups: readonly SkuAttribute[],
  picks: SkuPicks,
  index: number,
  valueId: number,
): boolean => !!findInStock(skus, groups, withPick(groups, picks, index, valueId))

/** What is chosen at first: what was confirmed before, else the first car in stock. */
export function startingPicks(
  skus: readonly NewCarSku[],
  groups: readonly SkuAttribute[],
  confirmed: SkuPicks,
): SkuPicks {
  if (confirmed.length > 0 && findMatchingSku(skus, groups, confirmed)) return confirmed
  const first = findInStock(skus, groups, [])
  return first ? picksOf(first, groups) : []
}

/**
 * The picks after a tap on a value. Those that no car in stock has along with it move to the first car that has it;
 * without any such car nothing changes.
 */
export function pickOption(
  skus: readonly NewCarSku[],
  groups: readonly SkuAttribute[],
  picks: SkuPicks,
  index: number,
  valueId: number,
): SkuPicks {
  if (isOptionSelectable(skus, groups, picks, index, valueId)) {
    return withPick(groups, picks, index, valueId)
  }
  const next = findInStock(skus, groups, withPick(groups, [], index, valueId))
  return next ? picksOf(next, groups) : picks
}

export const pickedOptions = (groups: readonly SkuAttribute[], picks: SkuPicks) =>
  groups.map(({ options }, index) => options.find(({ valueId }) => valueId === picks[index]))

/** The chosen values in words. */
export const pickedText = (groups: readonly SkuAttribute[], picks: SkuPicks): string =>
  joinNonEmpty(
    pickedOptions(groups, picks).map((option) => option?.text ?? ''),
    META_SEPARATOR,
  )
