import { usePage } from '@/platform/pages/page-hooks'

/** What the page was opened for: the whole number above 0 that its query has under the key; 0 when there is none. */
export function usePageId(key = 'id'): number {
  const text = usePage()?.query[key] ?? ''
  return /^\d{1,15}$/.test(text) ? Number(text) : 0
}
