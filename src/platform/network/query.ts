/**
 * The address with the record's fields added to its query, URL-encoded. A list repeats its key, a value that is none
 * is left out.
 */
export function withQuery(url: string, query: object = {}): string {
  const pairs = Object.entries(query).flatMap(([key, value]: [string, unknown]) =>
    [value]
      .flat()
      .filter((item) => item !== undefined && item !== null)
      .map((item) => `${encodeURIComponent(key)}=${encodeURIComponent(String(item))}`),
  )
  if (pairs.length === 0) return url
  return `${url}${url.includes('?') ? '&' : '?'}${pairs.join('&')}`
}
