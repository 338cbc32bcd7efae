import { computed, reactive, ref, watch } from 'vue'
import { currentLocale, LOCALE_RU } from '@/locale/locale'
import {
  ageBracketOf,
  estimateRussianCustoms,
  hasCustomsData,
  needsDisplacementInput,
  needsPowerInput,
  type CustomsChoices,
  type CustomsVehicleData,
} from './estimate-customs'
import type { AgeBracket, ImporterType } from './tariff'

/**
 * The customs estimate of a page that tells what a car costs, with what its buyer chooses.
 *
 * `<russian-customs v-if="customs.isShown.value" v-bind="customs.block.value" v-on="customs.listeners" />`
 */
export function useRussianCustoms(
  vehicle: () => CustomsVehicleData | undefined,
  priceCny: () => number,
) {
  const choices = reactive<CustomsChoices>({
    importerType: 'fiz',
    ageOverride: '',
    dispInput: '',
    powerInput: '',
  })
  const collapsed = ref(true)

  /** The vehicle, when there is a customs to pay for it. */
  const subject = computed(() => {
    const customs = vehicle()
    return currentLocale.value === LOCALE_RU && hasCustomsData(customs) ? customs : undefined
  })
  const estimate = computed(() => estimateRussianCustoms(subject.value, priceCny(), choices))

  // The car's own power fills the field as soon as it is known; from then on the field is the buyer's.
  watch(
    () => vehicle()?.powerHp ?? 0,
    (powerHp) => {
      if (powerHp > 0 && !choices.powerInput) choices.powerInput = String(powerHp)
    },
    { immediate: true },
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
    /** What it tells. */
    listeners: {
      importer: (type: ImporterType) => (choices.importerType = type),
      age: (bracket: AgeBracket) => (choices.ageOverride = bracket),
      disp: (text: string) => (choices.dispInput = text),
      power: (text: string) => (choices.powerInput = text),
      toggle: () => (collapsed.value = !collapsed.value),
    },
  }
}
