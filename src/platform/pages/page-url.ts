export type PageQuery = Readonly<Record<string, string | undefined>>

export interface PageTarget {
  /** "/" + route, with the query exactly as it was written. */
  readonly url: string
  /** The page's path without a leading "/". */
  readonly route: string
  readonly query: PageQuery
}

/** Reads an in-app address; values stay as written, since the page that expects an encoded one decodes it. */
export function parsePageUrl(address: string): PageTarget {
  const url = address.startsWith('/') ? address : `/${address}`
  const [path = '', ...rest] = url.split('?')
  const pairs = rest
    .join('?')
    .split('&')
    .filter(Boolean)
    .map((pair) => {
      const end = pair.indexOf('=')
      return end < 0 ? [pair, ''] : [pair.slice(0, end), pair.slice(end + 1)]
    })
  return { url, route: path.slice(1), query: Object.fromEntries(pairs) }
}

/** A text that was written encoded; what cannot be read so stays as it is. */
export function decodeText(encoded: string): string {
  try {
    return decodeURIComponent(encoded)
  } catch {
    return encoded
  }
}

/** The in-app address in a browser address: the browser has encoded blanks and all but ASCII, which is taken back. */
export function pageUrlFromHash(hash: string): string {
  const address = hash.replace(/^#/, '')
  return address.replace(/(%20|%[89A-F][0-9A-F])+/gi, (encoded) => decodeText(encoded))
}
