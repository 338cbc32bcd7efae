import { computed, ref, shallowRef } from 'vue'
import { isForbiddenError, isNotFoundError, mayPass } from '@/api/api-error'
import { quietly } from '@/api/error-toast'
import { lacksUser } from './lacks-user'
import { reportMistake } from '../actions/report-mistake'
import { useNextTry } from './use-next-try'
import { watchReload, type ReloadOptions } from './watch-reload'

export interface RecordLoaderOptions extends ReloadOptions {
  /**
   * For what a page needs besides its main record, and whose failure it does not show: a failure that may pass leaves it
   * loading, and it is read again until there is an answer. What belongs to a user `needs` one, so that it ends with the
   * session. Calls that `read` begins before its first `await` are told of once, so all of them begin there.
   */
  untilAnswered?: boolean
}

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
 *
 * @example
 * const { record: topics, load: loadTopics } = useRecordLoader(fetchTopics, {
 *   reloadOn: [currentLocale],
 *   untilAnswered: true,
 * })
 */
export function useRecordLoader<T>(
  read: () => Promise<T | null | undefined>,
  options: RecordLoaderOptions = {},
) {
  const { untilAnswered = false } = options
  const record = shallowRef<T>()
  const loading = ref(true)
  /** Why there is nothing to show. */
  const failure = shallowRef<unknown>()
  /** What is under way; of several runs the last one counts. */
  let running: (() => Promise<boolean>) | undefined
  let runs = 0
  /** What is shown is in another language, say, until there is an answer: also after the user has pulled it in vain. */
  let isOutdated = false
  const nextTry = useNextTry(() => void refresh())

  /** True when the record shown is that of this run. */
  async function run(operation: () => Promise<boolean>): Promise<boolean> {
    const own = ++runs
    running = operation
    if (operation !== reload) isOutdated = operation === refresh
    const isRepeated = nextTry.begin() && untilAnswered
    let isWaiting = false
    try {
      const reply = operation === refresh || isRepeated ? quietly(read) : read()
      const found = (await reply.catch(nothingIfNotFound)) ?? undefined
      if (own !== runs) return false
      record.value = found
      failure.value = undefined
      isOutdated = false
      nextTry.end()
      return true
    } catch (error) {
      reportMistake(error)
      if (own !== runs) return false
      isWaiting = (untilAnswered || isOutdated) && mayPass(error)
      if (isWaiting) nextTry.fail()
      else nextTry.end()
      if (isForbiddenError(error) || (operation === load && !isWaiting)) {
        record.value = undefined
        failure.value = error
      }
      return false
    } finally {
      if (own === runs) {
        running = undefined
        if (!isWaiting) loading.value = false
      }
    }
  }

  /** Loads the record before the user's eyes. */
  async function load(): Promise<boolean> {
    loading.value = true
    failure.value = undefined
    if (!lacksUser(options.needs)) return untilAnswered && nextTry.hasten() ? false : run(load)
    // The login page comes first. What is still on its way was asked for by somebody else.
    runs++
    running = undefined
    nextTry.end()
    record.value = undefined
    return false
  }

  /**
   * Reads the record anew behind the one shown, which stays when that fails, unless the user may not see it any more; what
   * fails for a moment is tried again until there is an answer. The user is told of neither.
   */
  async function refresh(): Promise<boolean> {
    return loading.value || lacksUser(options.needs) ? load() : run(refresh)
  }

  /** The same for a user who asks for it, by pulling down or coming back: a failure is told. */
  async function reload(): Promise<boolean> {
    return loading.value || lacksUser(options.needs) ? load() : run(reload)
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
    reload,
    update,
  }
}
