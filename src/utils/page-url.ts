import type { PagePath, PageQuery } from './routes'

type QueryArgument<Query> = keyof Query extends never
  ? []
  : Partial<Query> extends Query
    ? [query?: Query]
    : [query: Query]

/** The address that opens a page: `pageUrl(PAGE_CHAT, { conversationId })`. Empty values are left out. */
export function pageUrl<Path extends PagePath>(
  path: Path,
  ...[query]: QueryArgument<PageQuery<Path>>
): string {
  const pairs = Object.entries({ ...query } as Record<string, string | number>)
    .filter(([, value]) => value)
    .map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
  return pairs.length > 0 ? `${path}?${pairs.join('&')}` : path
}
