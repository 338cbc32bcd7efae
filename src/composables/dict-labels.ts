import { fetchDictConfig, type DictConfig, type DictOption } from '@/api/dictionaries'
import { oncePerLocale } from '@/locale/once-per-locale'

/** A choice; the empty value stands for any. */
export interface LabeledValue {
  value: string
  label: string
}

/** What the values of vehicle records are called in the user's language. */
export type DictLabelMap = ReadonlyMap<string, string>

export const loadDictConfig = oncePerLocale(fetchDictConfig)

/** The options that have a value, each as text. */
export function toLabeledValues(options: readonly (DictOption | null)[]): LabeledValue[] {
  return options.flatMap((option) => {
    const value = String(option?.value ?? '')
    return value ? [{ value, label: option!.label }] : []
  })
}

export function buildDictLabelMap(config: DictConfig): DictLabelMap {
  const { bodyStructures, driveTypes, gearboxTypes, energyTypes } = config
  const options = [bodyStructures, driveTypes, gearboxTypes, energyTypes].flatMap(toLabeledValues)
  return new Map(options.map(({ value, label }) => [value, label]))
}

/** The labels of values joined by ","; those that have none are left out. */
export function dictLabelsOf(labels: DictLabelMap, values: string): string[] {
  return values.split(',').flatMap((value) => labels.get(value) ?? [])
}
