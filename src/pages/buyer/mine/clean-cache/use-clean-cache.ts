/*
 * Lists the entries of the cache once the files are loaded, lets the user select some and hands
 * these to a question whose action removes them. The raw value of an entry is its key in the list
 * and in the selection alike, which is how selected entries are found among the rows.
 */
import { computed } from 'vue'
import { useQuestion } from '@/composables/actions/use-question'
import { useSelection } from '@/composables/actions/use-selection'
import {
  removeEntries,
  scanCacheEntries,
  sumBytes,
  type StorageEntry,
} from '@/composables/device-storage/storage-scan'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { allFilesLoaded } from '@/platform/files/file-store'
import { formatFileSize } from '@/utils/number-format'

/** What lies in the app's cache folder, and how the user removes it entry by entry. */
export function useCleanCache() {
  const list = useListLoader({
    fetchPage: async () => {
      await allFilesLoaded()
      return { list: scanCacheEntries() }
    },
    keyOf: ({ raw }) => raw,
  })
  const { rows } = list
  const selection = useSelection(() => rows.value.map(({ raw }) => raw))
  const selectedEntries = computed(() => rows.value.filter(({ raw }) => selection.isSelected(raw)))

  const {
    ask,
    subject: asked,
    dialog: cleaning,
  } = useQuestion(async (entries: readonly StorageEntry[]) => {
    // Taken before the removal, because the reload replaces the rows that it sums.
    const before = sumBytes(rows.value)
    removeEntries('cache', entries)
    await list.load()
    selection.clear()
    // Measured from the new scan, so what could not be removed is not counted. A cache that grew
    // from 5 to 6 MB meanwhile gives 0, not -1.
    const freed = Math.max(0, before - sumBytes(rows.value))
    showToast(translate('buyerMineCleanCache.cleaned', [formatFileSize(freed)]))
  })

  return {
    list,
    ...selection,
    estimateText: computed(() =>
      selectedEntries.value.length > 0 ? formatFileSize(sumBytes(selectedEntries.value)) : '',
    ),
    askClean: () => ask(selectedEntries.value),
    asked,
    cleaning,
  }
}
