/** A record whose fields make a query: a list repeats its key, a value that is none is left out. */
export type Query = object

/** The address with the fields added to its query, URL-encoded. */
export function withQuery(url: string, query: Query = {}): string {
  const pairs = Object.entries(query).flatMap(([key, value]: [string, unknown]) =>
    [value]
      .flat()
      .filter((item) => item !== undefined && item !== null)
      .map((item) => `${encodeURIComponent(key)}=${encodeURIComponent(String(item))}`),
  )
  if (pairs.length === 0) return url
  return `${url}${url.includes('?') ? '&' : '?'}${pairs.join('&')}`
}
