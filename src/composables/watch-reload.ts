import { watch, type WatchSource } from 'vue'
import { isGuest, sessionHasToken } from '@/stores/session'

export interface ReloadOptions {
  /**
   * What is loaded belongs to whoever is signed in, or only to who is no guest, as in the table of pages. Nobody else
   * gets it, and signing in or out loads it anew.
   */
  needs?: 'session' | 'user'
  /** What it is made with besides the query (language, currency, time zone): a change loads it anew. */
  reloadOn?: WatchSource[]
}

/** Whether nobody is signed in who could have what is loaded. */
export const lacksOwner = ({ needs }: ReloadOptions): boolean =>
  (needs === 'session' && !sessionHasToken.value) || (needs === 'user' && isGuest.value)

/** Loads anew what no longer fits the user, the language and the like; changes of one moment count once. */
export function watchReload(options: ReloadOptions, reload: () => void): void {
  const { needs, reloadOn = [] } = options
  const sources = needs ? [...reloadOn, () => lacksOwner(options)] : reloadOn
  if (sources.length > 0) watch(sources, reload)
}
