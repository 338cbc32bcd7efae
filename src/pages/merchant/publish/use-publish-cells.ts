import { computed, ref, watch } from 'vue'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { useKeyboardRoom } from '@/composables/forms/use-keyboard-room'
import { translate } from '@/locale/locale'
import { licenceDraft } from './licence-draft'
import { needsReview } from './licence-summary'
import { PUBLISH_FIELDS, shownField, type PublishFieldKey } from './publish-fields'
import { valueText } from './publish-values'
import { usePublishCascades } from './use-publish-cascades'
import type { PublishForm } from './use-publish-form'
import { useVinDecode } from './use-vin-decode'

/** The id of the element that holds a field. */
export const publishCellId = (field: string) => `pub-cell-${field}`

/** What the fields of a listing show, and what can be done in them. */
export function usePublishCells(form: PublishForm) {
  const { values, pick, optionsOf, regionLevelKeys } = form
  const problems = useFormProblems({
    'merchantPublish.errVin': 'vin',
    'merchantPublish.errVinFormat': 'vin',
  })
  const { keyboardRoom, fieldAboveKeyboard } = useKeyboardRoom()
  /** The field whose date is being picked. */
  const dateField = ref<PublishFieldKey>()

  // However it is filled, by its VIN too, a field is no longer what was found fault with.
  watch(
    values,
    (now, before) => {
      for (const field of Object.keys(now) as PublishFieldKey[])
        if (now[field] !== before[field]) problems.onFieldChange(shownField(field))
    },
    { flush: 'sync' },
  )

  function type(field: PublishFieldKey, text: string): void {
    form.type(field, text)
    // What was read on the licence tells nothing about another VIN.
    if (field === 'vin') licenceDraft.value = { photo: licenceDraft.value.photo }
  }

  const { region, brandModel } = usePublishCascades({
    values: () => values.value,
    optionsOf,
    regionLevelKeys: () => regionLevelKeys.value,
    pick,
  })

  const { decoding, decode } = useVinDecode({
    vin: () => valueText(values.value, 'vin'),
    optionsOf,
    refuse: problems.refuse,
    apply: form.apply,
    pickModel: () => brandModel.openSheet('model'),
  })

  return {
    values,
    optionsOf,
    type,
    pick,
    problems,
    decoding,
    decode,
    region,
    brandModel,
    dateField,
    keyboardRoom,
    fieldAboveKeyboard,

    textOf(field: PublishFieldKey): string {
      if (field === 'region') return region.valueText.value
      return field === 'brandModel' ? brandModel.valueText.value : valueText(values.value, field)
    },
    /** Opens the sheet in which the field is picked. */
    open(field: PublishFieldKey): void {
      if (PUBLISH_FIELDS[field].kind === 'date') dateField.value = field
      else if (field === 'region') region.openSheet()
      else brandModel.openSheet()
    },
    pickDate(text: string): void {
      if (dateField.value) type(dateField.value, text)
      dateField.value = undefined
    },
    vinNote: computed(() =>
      licenceDraft.value.summary?.vin && needsReview(licenceDraft.value.summary)
        ? translate('merchantLicence.vinReview')
        : '',
    ),
  }
}

export type PublishCells = ReturnType<typeof usePublishCells>
