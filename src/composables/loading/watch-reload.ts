import { toValue, watch, type WatchSource } from 'vue'
import { lacksUser } from './lacks-user'

export interface ReloadOptions {
  /**
   * What is loaded belongs to whoever is signed in, or only to who is no guest, as in the table of pages. Nobody else
   * gets it, and signing in or out loads it anew.
   */
  needs?: 'session' | 'user'
  /** What it is made with besides the query (language, currency, time zone): a change loads it anew. */
  reloadOn?: WatchSource[]
}

/** Loads anew what no longer fits the user, the language and the like; changes of one moment count once. */
export function watchReload({ needs, reloadOn = [] }: ReloadOptions, reload: () => void): void {
  const sources = needs ? [...reloadOn, () => lacksUser(needs)] : reloadOn
  if (sources.length === 0) return
  // Among several sources a bare shallow one lets the watcher run also when none has changed.
  watch(
    sources.map((source) => () => toValue(source)),
    reload,
  )
}
