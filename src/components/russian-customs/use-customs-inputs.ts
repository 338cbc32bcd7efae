import { computed, reactive, ref, watch } from 'vue'
import {
  needsDisplacementInput,
  type CustomsChoices,
  type CustomsVehicleData,
} from './estimate-customs'
import type { AgeBracket, ImporterType } from './tariff'

/** What a buyer chooses and types for the customs estimate of a car, and whether he sees it. */
export function useCustomsInputs(vehicle: () => CustomsVehicleData | undefined) {
  const choices = reactive<CustomsChoices>({
    importerType: 'fiz',
    ageOverride: '',
    dispInput: '',
    powerInput: '',
  })
  /** As the buyer has left it; undefined until then. */
  const isFolded = ref<boolean>()
  // There is no sum without a displacement, so where it is missing its field is in sight.
  const collapsed = computed(() => {
    const customs = vehicle()
    return isFolded.value ?? !(customs && needsDisplacementInput(customs))
  })

  // The car's own power fills the field as soon as it is known; from then on the field is the buyer's.
  watch(
    () => vehicle()?.powerHp ?? 0,
    (known) => {
      if (known > 0 && !choices.powerInput) choices.powerInput = String(known)
    },
    { immediate: true },
  )

  return {
    choices,
    collapsed,
    /** What `russian-customs` tells. */
    listeners: {
      importer: (type: ImporterType) => (choices.importerType = type),
      age: (bracket: AgeBracket) => (choices.ageOverride = bracket),
      disp: (text: string) => (choices.dispInput = text),
      power: (text: string) => (choices.powerInput = text),
      toggle: () => (isFolded.value = !collapsed.value),
    },
  }
}
