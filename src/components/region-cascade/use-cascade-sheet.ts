import { computed, reactive, ref } from 'vue'
import { joinNonEmpty } from '@/utils/text'
import type { CascadeLevel, CascadeLevelOptions, CascadeLevelRow, CascadeValue } from './cascade'

export interface CascadeSheetOptions {
  levels: () => readonly CascadeLevel[]
  title: () => string
  /** The title over a level's options. */
  pickTitle: (key: string, label: string) => string
  searchHint: (key: string, label: string) => string
  picked: () => readonly CascadeValue[]
  optionsFor: (key: string) => CascadeLevelOptions
  /** Stores a pick at once; what it returns settles when the next level's options are there. */
  onPicked: (key: string, code: string, text: string) => unknown
  searchable: boolean
  /** Between the picked texts in `valueText`. */
  separator: string
}

/**
 * The state of a `<region-cascade-sheet v-bind="sheet" />`. The owner keeps the picked values in its own model; a pick
 * leads on to the next level, and after the last one the sheet closes.
 */
export function useCascadeSheet(owner: CascadeSheetOptions) {
  const show = ref(false)
  const pickingKey = ref('')
  let picks = 0

  const levels = computed<CascadeLevelRow[]>(() =>
    owner.levels().map((level) => ({
      ...level,
      text: owner.picked().find(({ key }) => key === level.key)?.text ?? '',
      disabled: owner.optionsFor(level.key).disabled,
    })),
  )
  const pickingLevel = computed(() => levels.value.find(({ key }) => key === pickingKey.value))
  const textOfPicking = (text: (key: string, label: string) => string) =>
    pickingLevel.value ? text(pickingLevel.value.key, pickingLevel.value.label) : ''

  function onLevel(key: string) {
    const level = levels.value.find((row) => row.key === key)
    if (level && !level.disabled) pickingKey.value = key
  }

  function onBack() {
    pickingKey.value = ''
  }

  function openSheet(key = '') {
    onBack()
    show.value = true
    if (key) onLevel(key)
  }

  function closeSheet() {
    show.value = false
    onBack()
  }

  function leadOn(from: string) {
    const index = levels.value.findIndex(({ key }) => key === from)
    const next = levels.value[index + 1]
    if (!next) return closeSheet()
    onBack()
    if (owner.optionsFor(next.key).options.length) onLevel(next.key)
  }

  async function onPick(value: string, label: string) {
    const key = pickingKey.value
    const pick = ++picks
    try {
      await owner.onPicked(key, value, label)
    } finally {
      // Meanwhile the user may have gone back, closed the sheet or picked something else.
      if (pick === picks && pickingKey.value === key) leadOn(key)
    }
  }

  const view = {
    show,
    title: computed(owner.title),
    picking: computed(() => pickingKey.value !== ''),
    levels,
    pickTitle: computed(() => textOfPicking(owner.pickTitle)),
    pickOptions: computed(() =>
      pickingKey.value ? owner.optionsFor(pickingKey.value).options : [],
    ),
    pickValue: computed(
      () => owner.picked().find(({ key }) => key === pickingKey.value)?.code ?? '',
    ),
    searchable: owner.searchable,
    onLevel,
    onPick,
    onBack,
  }
  const pickSearchHint = computed(() => (owner.searchable ? textOfPicking(owner.searchHint) : ''))

  return {
    ...view,
    pickSearchHint,
    valueText: computed(() =>
      joinNonEmpty(
        levels.value.map(({ text }) => text),
        owner.separator,
      ),
    ),
    openSheet,
    closeSheet,
    /** All that the `region-cascade-sheet` needs. */
    sheet: reactive({ ...view, searchPlaceholder: pickSearchHint, onClose: closeSheet }),
  }
}
