import { currentLocale, type Locale } from './locale'

/**
 * Keeps what comes in the user's language: it is loaded once, and again after a change of language. Callers at the
 * same time share one load; a failed one is tried again at the next call.
 */
export function oncePerLocale<T>(load: () => Promise<T>): () => Promise<T> {
  let kept: { locale: Locale; result: Promise<T> } | undefined

  return () => {
    if (kept?.locale === currentLocale.value) return kept.result
    const own = { locale: currentLocale.value, result: load() }
    kept = own
    own.result.catch(() => {
      if (kept === own) kept = undefined
    })
    return own.result
  }
}

/** The same for what also depends on a key, such as the regions of a country. */
export function oncePerLocaleFor<T>(
  load: (key: string) => Promise<T>,
): (key: string) => Promise<T> {
  const loaders = new Map<string, () => Promise<T>>()

  return (key) => {
    let loader = loaders.get(key)
    if (!loader) {
      loader = oncePerLocale(() => load(key))
      loaders.set(key, loader)
    }
    return loader()
  }
}
