import { onBeforeUnmount, watch } from 'vue'
import { usePagerTouchLock } from '@/composables/shell/filter-panel-guard'

let openDropdownCount = 0

/** Keeps the pager around still for as long as any dropdown is open. */
export function useOpenCount(isOpen: () => boolean) {
  const lockPager = usePagerTouchLock()
  let counted = false

  function count(open: boolean) {
    if (open === counted) return
    counted = open
    openDropdownCount += open ? 1 : -1
    lockPager(openDropdownCount > 0)
  }

  watch(isOpen, count)
  onBeforeUnmount(() => count(false))
}
