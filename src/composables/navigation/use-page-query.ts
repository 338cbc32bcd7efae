import { usePage } from '@/platform/pages/page-hooks'
import { decodeText } from '@/platform/pages/page-url'
import { routeOf, type PagePath, type PageQuery } from '@/utils/routes'

const readNumber = (text: string) => (/^\d{1,15}$/.test(text) ? Number(text) : 0)

/**
 * What the page was opened with, the counterpart of `pageUrl`: `const { id } = usePageQuery(PAGE_DEALER_DETAIL)`.
 * A text that is missing is "", a number that is missing or none is 0.
 */
export function usePageQuery<Path extends PagePath>(path: Path): Required<PageQuery<Path>> {
  const written = usePage()?.query ?? {}
  const { query, optionalQuery } = routeOf(path)!
  const values = Object.entries({ ...query, ...optionalQuery }).map(([key, empty]) => {
    const text = decodeText(written[key] ?? '')
    return [key, empty === 0 ? readNumber(text) : text]
  })
  return Object.fromEntries(values)
}
