import { BRAND_CHAIN_FIELDS, REGION_CHAIN_FIELDS, type PublishFieldKey } from './publish-fields'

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
