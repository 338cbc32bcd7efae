import type { Ref } from 'vue'

type Read<T> = Readonly<Ref<T>>

interface Loader {
  loading: Read<boolean>
  load: () => Promise<unknown>
}

/** What `useListLoader` returns, as far as it is read here. */
export interface ShownList<Row> extends Loader {
  rows: Read<readonly Row[]>
  loadingMore: Read<boolean>
  failure: Read<unknown>
  errorTitle: Read<string>
  errorText: Read<string>
  isComplete: Read<boolean>
  loadMore: () => Promise<boolean>
  moreFailed: Read<boolean>
  retryMore: () => Promise<boolean>
}

/** What `useRecordLoader` returns, as far as it is read here. */
export interface ShownRecord<T> extends Loader {
  record: Read<T | undefined>
  failed: Read<boolean>
  failure?: Read<unknown>
}

export type ShownLoader = ShownList<unknown> | ShownRecord<unknown>

/** The rows or the record that a loader has brought. */
export type Shown<From extends ShownLoader> =
  From extends ShownList<infer Row> ? readonly Row[] : From extends ShownRecord<infer T> ? T : never

export const isList = (loader: ShownLoader): loader is ShownList<unknown> => 'rows' in loader

/** What a loader has brought; only to be drawn once there is something. */
export const shownOf = <From extends ShownLoader>(loader: From): Shown<From> =>
  (isList(loader) ? loader.rows.value : loader.record.value) as Shown<From>

/** What the user is to see. What is there stays while it is loaded anew, also when that fails. */
export function shownState(loader: ShownLoader): 'content' | 'loading' | 'failed' | 'empty' {
  const [hasContent, hasFailed, isLoadingMore] = isList(loader)
    ? [loader.rows.value.length > 0, loader.failure.value, loader.loadingMore.value]
    : [loader.record.value, loader.failed.value, false]
  if (hasContent) return 'content'
  if (loader.loading.value || isLoadingMore) return 'loading'
  return hasFailed ? 'failed' : 'empty'
}
