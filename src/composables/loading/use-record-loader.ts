import { computed, ref, shallowRef } from 'vue'
import { isNotFoundError } from '@/api/api-error'
import { quietly } from '@/api/error-toast'
import { lacksUser, missingProfileFailure } from './lacks-user'
import { reportMistake } from '../actions/report-mistake'
import { watchReload, type ReloadOptions } from './watch-reload'

/** That there is no such record is an answer, too. */
function nothingIfNotFound(error: unknown): undefined {
  if (!isNotFoundError(error)) throw error
}

/**
 * The one record that a page is about. A reply that something newer has overtaken counts for nothing, so that no older
 * language or state comes back. The failures of calls are toasted by the HTTP client.
 *
 * @param read gives nothing when there is no such record
 *
 * @example
 * const { record: car, loading, failed, load } = useRecordLoader(() => fetchUsedVehicle(id), {
 *   reloadOn: [currentLocale],
 * })
 * onPageLoad(load)
 */
export function useRecordLoader<T>(
  read: () => Promise<T | null | undefined>,
  options: ReloadOptions = {},
) {
  const record = shallowRef<T>()
  const loading = ref(true)
  /** Why there is nothing to show. */
  const failure = shallowRef<unknown>()
  /** What is under way; of several runs the last one counts. */
  let running: (() => Promise<boolean>) | undefined
  let runs = 0

  /** True when the record shown is that of this run. */
  async function run(operation: () => Promise<boolean>): Promise<boolean> {
    const own = ++runs
    running = operation
    try {
      const reply = operation === refresh ? quietly(read) : read()
      const found = (await reply.catch(nothingIfNotFound)) ?? undefined
      if (own !== runs) return false
      record.value = found
      failure.value = undefined
      return true
    } catch (error) {
      reportMistake(error)
      if (own === runs && operation === load) {
        record.value = undefined
        failure.value = error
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
  async function load(): Promise<boolean> {
    loading.value = true
    failure.value = undefined
    if (!lacksUser(options.needs)) return run(load)
    // The login page comes first. What is still on its way was asked for by somebody else.
    runs++
    running = undefined
    record.value = undefined
    failure.value = missingProfileFailure()
    loading.value = failure.value === undefined
    return false
  }

  /** Reads the record anew behind the one shown, which stays when that fails. The user is told of neither. */
  async function refresh(): Promise<boolean> {
    return loading.value || lacksUser(options.needs) ? load() : run(refresh)
  }

  /** Changes what is shown. What is under way may not know of it and is asked for again. */
  function update(change: (shown: T) => T): void {
    if (record.value) record.value = change(record.value)
    void running?.()
  }

  watchReload(options, () => runs > 0 && void refresh())

  return {
    record,
    loading,
    failure,
    failed: computed(() => failure.value !== undefined),
    load,
    refresh,
    update,
  }
}
