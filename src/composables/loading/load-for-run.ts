import { effectScope, type WatchSource } from 'vue'
import { useRecordLoader } from './use-record-loader'

/**
 * Loads what the whole app needs for as long as it runs, and asks until there is an answer.
 *
 * `loadForRun(loadFxRates)`
 */
export function loadForRun(read: () => Promise<unknown>, reloadOn: WatchSource[] = []): void {
  const scope = effectScope(true)
  const { load } = scope.run(() => useRecordLoader(read, { reloadOn, untilAnswered: true }))!
  void load()
}
