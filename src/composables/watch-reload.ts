import { watch, type WatchSource } from 'vue'
import { isGuest } from '@/stores/session'

export interface ReloadOptions {
  /** What is loaded is the signed-in user's: a guest has none, and signing in or out loads it anew. */
  needsUser?: boolean
  /** What it is made with besides the query (language, currency, time zone): a change loads it anew. */
  reloadOn?: WatchSource[]
}

/** Loads anew what no longer fits the user, the language and the like; changes of one moment count once. */
export function watchReload({ needsUser, reloadOn = [] }: ReloadOptions, reload: () => void): void {
  const sources = needsUser ? [...reloadOn, isGuest] : reloadOn
  if (sources.length > 0) watch(sources, reload)
}
