import { computed, shallowReactive } from 'vue'
import {
  fetchDictConfig,
  PATH_DICT_CONFIG,
  type DictConfig,
  type DictOption,
} from '@/api/dictionaries'
import { quietly } from '@/api/error-toast'
import { readApiCache } from '@/api/response-cache'
import { currentLocale, type Locale } from '@/locale/locale'
import { oncePerLocale } from '@/locale/once-per-locale'
import { loadForRun } from '../loading/load-for-run'

/** A choice; the empty value stands for any. */
export interface LabeledValue {
  value: string
  label: string
}

/** What the values of vehicle records are called in the user's language. */
export type DictLabelMap = ReadonlyMap<string, string>

/** The dictionary in each language that was in use. */
const configs = shallowReactive<Partial<Record<Locale, DictConfig>>>({})

export const loadDictConfig = oncePerLocale(async () => {
  const locale = currentLocale.value
  const config = await fetchDictConfig()
  configs[locale] = config
  return config
})

/** Until the dictionary comes, the one that an earlier start has kept. */
const dictConfig = computed(() => configs[currentLocale.value] ?? readApiCache(PATH_DICT_CONFIG))

/**
 * Has the labels there before a screen needs them, in each language that the user chooses, and asks until it has them, so
 * that nobody else needs to. For the app's root.
 */
export function keepDictLabels(): void {
  loadForRun(loadDictConfig, [currentLocale])
}

/**
 * A reply as soon as its values have names, so that nothing on the screen moves when they come. It does without a
 * dictionary that cannot be had.
 *
 * `const car = await withDictLabels(fetchNewVehicle(id))`
 */
export async function withDictLabels<T>(call: Promise<T>): Promise<T> {
  const [reply] = await Promise.all([call, quietly(loadDictConfig).catch(() => {})])
  return reply
}

/**
 * What a value of a vehicle record is called in the user's language; several are joined by "," in the record and by
 * " / " for the user. A value that is no option shows as it is, and none does while there is no dictionary. Records,
 * filters and calculations keep the value. What is computed from the label follows a change of language and a dictionary
 * that comes late, as with `translate`.
 *
 * `dictLabel('energyTypes', car.energyType)`
 */
export function dictLabel(group: keyof DictConfig, values: string): string {
  if (!dictConfig.value) return ''
  const options = dictConfig.value[group]
  return values
    .split(',')
    .map((value) => options.find((option) => String(option.value) === value)?.label || value)
    .filter(Boolean)
    .join(' / ')
}

/** The choices of a group in the user's language; none while there is no dictionary. */
export const dictOptions = (group: keyof DictConfig): LabeledValue[] =>
  toLabeledValues(dictConfig.value?.[group] ?? [])

/** The options that have a value, each as text. */
export const toLabeledValues = (options: readonly DictOption[]): LabeledValue[] =>
  options
    .map(({ value, label }) => ({ value: String(value), label }))
    .filter(({ value }) => value !== '')

export function buildDictLabelMap(config: DictConfig): DictLabelMap {
  const { bodyStructures, driveTypes, gearboxTypes, energyTypes } = config
  const options = [bodyStructures, driveTypes, gearboxTypes, energyTypes].flatMap(toLabeledValues)
  return new Map(options.map(({ value, label }) => [value, label]))
}

/** For the lists that leave out what has no label; all others use `dictLabel`. */
export const dictLabelMap = computed<DictLabelMap>(() =>
  dictConfig.value ? buildDictLabelMap(dictConfig.value) : new Map(),
)

/** The labels of values joined by ","; those that have none are left out. */
export function dictLabelsOf(labels: DictLabelMap, values: string): string[] {
  return values.split(',').flatMap((value) => labels.get(value) ?? [])
}
