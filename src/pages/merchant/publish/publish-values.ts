import { isWrongFigure, parseAmountText, parseDecimalText } from '@/utils/typed-number'
import {
  BRAND_CHAIN_FIELDS,
  PUBLISH_FIELDS,
  REGION_CHAIN_FIELDS,
  type PublishFieldKey,
} from './publish-fields'

/** What is picked or typed in a field. */
export interface PublishValue {
  /** Of a picked option; "" for what is typed. */
  code: string
  /** The option's label, the typed text, or a date as 2024-05-31. */
  text: string
}

/** What the merchant has entered; always replaced, never changed in place. */
export type PublishValues = Readonly<Partial<Record<PublishFieldKey, PublishValue>>>

export const valueText = (values: PublishValues, key: PublishFieldKey) => values[key]?.text ?? ''
export const valueCode = (values: PublishValues, key: PublishFieldKey) => values[key]?.code ?? ''

const parserOf = (key: PublishFieldKey) =>
  PUBLISH_FIELDS[key].kind === 'number' ? parseAmountText : parseDecimalText

/** The figure that was typed, 0 for none. */
export const valueNumber = (values: PublishValues, key: PublishFieldKey): number =>
  parserOf(key)(valueText(values, key)) || 0

const FIGURES = (Object.keys(PUBLISH_FIELDS) as PublishFieldKey[]).filter((key) =>
  ['number', 'digit'].includes(PUBLISH_FIELDS[key].kind),
)

/** The fields that hold something else than the figure that they are for. */
export const wrongFigures = (values: PublishValues): PublishFieldKey[] =>
  FIGURES.filter((key) => isWrongFigure(valueText(values, key), parserOf(key)))

export const typed = (text: string): PublishValue => ({ code: '', text })
const NOTHING = typed('')

/** Takes over what was changed, and empties what depends on it: another brand has other series. */
export function applyValues(values: PublishValues, updates: PublishValues): PublishValues {
  const result = { ...values, ...updates }
  for (const chain of [BRAND_CHAIN_FIELDS, REGION_CHAIN_FIELDS]) {
    const last = chain.findLastIndex((key) => key in updates)
    if (last >= 0) for (const key of chain.slice(last + 1)) result[key] = NOTHING
  }
  return result
}
