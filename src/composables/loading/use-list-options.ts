import { shallowRef } from 'vue'
import { currentLocale } from '@/locale/locale'

/**
 * What the filters of a list offer, in the user's language. It is read with the list's first page, fails with it, and
 * is kept for the others.
 *
 * @example
 * const { options: places, needOptions } = useListOptions(fetchPlaces)
 * const quotes = useListLoader({
 *   async fetchPage(paging) {
 *     const [page] = await Promise.all([fetchQuotes(paging), needOptions()])
 *     return page
 *   }, …
 * })
 */
export function useListOptions<T>(read: () => Promise<T>) {
  const options = shallowRef<T>()
  let language = ''

  async function needOptions(): Promise<void> {
    const asked = currentLocale.value
    if (language === asked) return
    const found = await read()
    // An older language must not come back.
    if (asked !== currentLocale.value) return
    options.value = found
    language = asked
  }

  return { options, needOptions }
}
