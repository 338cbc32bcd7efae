import { decodeVin } from '@/api/vin'
import type { DropdownOption } from '@/components/filter-dropdown/dropdown-option'
import { useActions } from '@/composables/actions/use-actions'
import { translate, type MessageKey } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { mapVinDecode } from './map-vin-decode'
import { loadOptionsBelow } from './publish-choices'
import type { PublishFieldKey } from './publish-fields'
import type { PublishValues } from './publish-values'
import { isVinFormat, normalizeVin } from './vin-format'

interface DecodeOwner {
  /** The VIN as it was typed. */
  vin: () => string
  optionsOf: (key: PublishFieldKey) => readonly DropdownOption[]
  refuse: (messageKey: MessageKey) => false
  /** Settles when what depends on the new values is there. */
  apply: (updates: PublishValues) => Promise<unknown>
  pickModel: () => void
}

/** Fills the form from the VIN: what it finds stands in place of what was typed. */
export function useVinDecode({ vin, optionsOf, refuse, apply, pickModel }: DecodeOwner) {
  const { busy: decoding, decode } = useActions({
    async decode() {
      const typedVin = vin()
      const asked = normalizeVin(typedVin)
      if (!asked) return refuse('merchantPublish.errVin')
      if (!isVinFormat(asked)) return refuse('merchantPublish.errVinFormat')

      const car = await decodeVin({ vin: asked })
      const { updates, modelMissing } = await mapVinDecode(car, { optionsOf, loadOptionsBelow })
      // Meanwhile the form may be about another car.
      if (vin() !== typedVin) return false
      const count = Object.keys(updates).length
      if (count === 0) {
        showToast(translate('merchantPublish.vinNotRecognized'))
        return false
      }
      await apply(updates)
      if (modelMissing) {
        showToast(translate('merchantPublish.vinPickModel'))
        pickModel()
      } else {
        showToast(translate('merchantPublish.vinRecognized', [count]))
      }
    },
  })
  return { decoding, decode }
}
