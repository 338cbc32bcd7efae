import { computed } from 'vue'
import { currentLocale, LOCALE_RU } from '@/locale/locale'
import type { CustomsEstimate } from './compute-customs'
import {
  ageBracketOf,
  estimateRussianCustoms,
  hasCustomsData,
  isWrongCustomsInput,
  needsDisplacementInput,
  needsPowerInput,
  type CustomsVehicleData,
} from './estimate-customs'
import { useCustomsInputs } from './use-customs-inputs'

const COUNTRY_RUSSIA = 'RUS000000'

export const isToRussia = (countryCode?: string) => countryCode === COUNTRY_RUSSIA

/**
 * The customs estimate of a page that tells what a car costs, with what its buyer chooses.
 *
 * `<russian-customs v-if="customs.isShown.value" v-bind="customs.block.value" v-on="customs.listeners" />`
 */
export function useRussianCustoms(
  vehicle: () => CustomsVehicleData | undefined,
  priceCny: () => number,
) {
  const { choices, collapsed, listeners } = useCustomsInputs(vehicle)

  /** The vehicle, when there is a customs to pay for it. */
  const subject = computed(() => {
    const customs = vehicle()
    return currentLocale.value === LOCALE_RU && hasCustomsData(customs) ? customs : undefined
  })
  // A text that is no number is marked and changes no sum.
  const estimate = computed<CustomsEstimate | undefined>((last) =>
    subject.value && [choices.dispInput, choices.powerInput].some(isWrongCustomsInput)
      ? last
      : estimateRussianCustoms(subject.value, priceCny(), choices),
  )

  return {
    isShown: computed(() => subject.value !== undefined),
    /** Roubles to pay at the customs; 0 without an estimate. */
    total: computed(() => estimate.value?.total ?? 0),
    /** What `russian-customs` shows. */
    block: computed(() => {
      const customs = subject.value
      return {
        estimate: estimate.value,
        importerType: choices.importerType,
        ageBracket: customs && ageBracketOf(customs, choices.ageOverride),
        needDisp: !!customs && needsDisplacementInput(customs),
        needPower: !!customs && needsPowerInput(customs, choices.dispInput),
        dispInput: choices.dispInput,
        powerInput: choices.powerInput,
        collapsed: collapsed.value,
      }
    }),
    listeners,
  }
}
