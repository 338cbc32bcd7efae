import { reactive, ref, watch } from 'vue'
import type { CustomsChoices } from './estimate-customs'
import type { AgeBracket, ImporterType } from './tariff'

/** What a buyer chooses and types for a customs estimate, given the power of the car as far as it is known. */
export function useCustomsInputs(powerHp: () => number | undefined) {
  const choices = reactive<CustomsChoices>({
    importerType: 'fiz',
    ageOverride: '',
    dispInput: '',
    powerInput: '',
  })
  const collapsed = ref(true)

  // The car's own power fills the field as soon as it is known; from then on the field is the buyer's.
  watch(
    () => powerHp() ?? 0,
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
      toggle: () => (collapsed.value = !collapsed.value),
    },
  }
}
