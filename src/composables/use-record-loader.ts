import { ref, shallowRef, watch, type WatchSource } from 'vue'
import { ApiError } from '@/api/api-error'

/**
 * The one record that a page is about. A reply that something newer has overtaken counts for nothing, so that no older
 * language or state comes back. The failures of calls are toasted by the HTTP client.
 *
 * `const { record: car, loading, failed, load } = useRecordLoader(() => fetchUsedVehicle(id), [currentLocale])`
 *
 * @param read gives nothing when there is no such record
 * @param reloadOn what the record is made with besides its id: a change loads it anew
 */
export function useRecordLoader<T>(
  read: () => Promise<T | null | undefined>,
  reloadOn: WatchSource[] = [],
) {
  const record = shallowRef<T>()
  const loading = ref(true)
  const failed = ref(false)
  /** What is under way; of several runs the last one counts. */
  let running: (() => Promise<boolean>) | undefined
  let runs = 0

  /** True when the record shown is that of this run. */
  async function run(operation: () => Promise<boolean>): Promise<boolean> {
    const own = ++runs
    running = operation
    try {
      const found = (await read()) ?? undefined
      if (own !== runs) return false
      record.value = found
      failed.value = false
      return true
    } catch (error) {
      // A failed call has been toasted; anything else is a mistake in the code.
      if (!(error instanceof ApiError)) console.error(error)
      if (own === runs && operation === load) {
        record.value = undefined
        failed.value = true
      }
      return false
    } finally {
      if (own === runs) {
        running = undefined
        loading.value = false
      }
    }
  }

  /** Loads the record before the user's eyes. */
  function load(): Promise<boolean> {
    loading.value = true
    failed.value = false
    return run(load)
  }

  /** Reads the record anew behind the one shown, which stays when that fails. */
  function refresh(): Promise<boolean> {
    return loading.value ? load() : run(refresh)
  }

  /** Changes what is shown. What is under way may not know of it and is asked for again. */
  function update(change: (shown: T) => T): void {
    if (record.value) record.value = change(record.value)
    void running?.()
  }

  if (reloadOn.length > 0) watch(reloadOn, load)

  return { record, loading, failed, load, refresh, update }
}
