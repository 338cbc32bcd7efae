import { computed, ref, watch } from 'vue'
import { useActions } from '@/composables/actions/use-actions'
import { useSelection } from '@/composables/actions/use-selection'
import {
  removeEntries,
  sumBytes,
  type StoragePlace,
} from '@/composables/device-storage/storage-scan'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { formatFileSize } from '@/utils/number-format'
import type { StorageUsage } from './storage-usage'

/**
 * Lets the user choose what is removed from one place of the device. All that may go is selected when it opens.
 *
 * @param opened the place; none while the sheet is closed
 * @param rescan brings the usage up to date
 */
export function useCleanSheet(
  opened: () => StoragePlace | undefined,
  usage: () => StorageUsage,
  rescan: () => Promise<unknown>,
  close: () => void,
) {
  /** It is still to be seen while the sheet leaves the screen. */
  const place = ref<StoragePlace>('cache')
  const entries = computed(() => usage().entries[place.value])
  const { selected, isAllSelected, isSelected, toggle, selectAll, clear } = useSelection(() =>
    entries.value.filter(({ cleanable }) => cleanable).map(({ raw }) => raw),
  )
  const selectedEntries = computed(() => entries.value.filter(({ raw }) => isSelected(raw)))

  watch(opened, (next) => {
    if (!next) return
    place.value = next
    selectAll()
  })

  const { busy: cleaning, confirm } = useActions({
    async confirm() {
      if (selected.value.length === 0) return false
      const before = usage().totalBytes
      removeEntries(place.value, selectedEntries.value)
      await rescan()
      close()
      const freed = before - usage().totalBytes
      showToast(
        freed > 0
          ? translate('buyerMineStorage.released', [formatFileSize(freed)])
          : translate('buyerMineStorage.releaseNone'),
      )
    },
  })

  return {
    place,
    entries,
    isAllSelected,
    isSelected,
    toggle,
    toggleAll: () => (isAllSelected.value ? clear() : selectAll()),
    selectedCount: computed(() => selected.value.length),
    selectedBytes: computed(() => sumBytes(selectedEntries.value)),
    cleaning,
    confirm,
  }
}
