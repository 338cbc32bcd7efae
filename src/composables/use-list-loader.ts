import { computed, onScopeDispose, ref, shallowRef, watch, type Ref, type WatchSource } from 'vue'
import { ApiError, loadErrorMessage, pickByNetworkError } from '@/api/api-error'
import { translate } from '@/locale/locale'
import { isGuest } from '@/stores/session'
import { pagesOf, startOf, type ListPage, type ListSource } from './list-pages'

export interface ListLoaderOptions<Item, Row, Query> extends ListSource<Item, Row, Query> {
  /** Names a row; one that is in the list already is not added again. */
  keyOf: (row: Row) => string | number
  /** The filter. It is read at each load: further pages go with the rows shown, whatever the user has picked since. */
  query?: () => Query
  /** A load begins by emptying the list, instead of keeping its rows until the new ones are there. */
  startEmpty?: boolean
  /** The list is the signed-in user's: a guest has none, and signing in or out loads it anew. */
  needsUser?: boolean
  /** What rows are made with besides the query (language, currency, time zone): a change loads the list anew. */
  reloadOn?: WatchSource[]
}

/** A further page that brings nothing new is followed by the next one, so many at most. */
const MAX_PAGES_AT_ONCE = 3

/**
 * A list that the backend gives page by page or whole. What is shown stays when a reload fails, and a reply that
 * something newer has overtaken counts for nothing. The failures of calls are toasted by the HTTP client.
 *
 * @example
 * const list = useListLoader({
 *   query: () => filter.query.value,
 *   fetchPage: (paging, query) => fetchUsedVehicles({ ...query, ...paging }),
 *   readCached: (paging, query) => readApiCache('/common/vehicles', { ...query, ...paging }),
 *   toRows: buildUsedListRows,
 *   keyOf: (row) => row.card.id,
 *   reloadOn: [currentLocale, currentCurrency],
 * })
 * onMounted(list.load)
 */
export function useListLoader<Item, Row = Item, Query = undefined>(
  options: ListLoaderOptions<Item, Row, Query>,
) {
  const { keyOf, startEmpty, needsUser, reloadOn = [] } = options
  const pages = pagesOf(options)
  const start = () => startOf(options.query?.() as Query)

  const rows = shallowRef<readonly Row[]>([])
  const total = ref(0)
  const position = shallowRef(start())
  /** The first page is on its way and the cache had none to show; so it is before the first load, too. */
  const loading = ref(true)
  const loadingMore = ref(false)
  /** Why there is nothing to show. */
  const failure = shallowRef<unknown>()

  type Operation = () => Promise<boolean>
  /** What is under way, each with the run that counts: the latest, and none once something has overtaken it. */
  const running = new Map<Operation, object>()
  let isStarted = false

  function supersede() {
    running.clear()
    loadingMore.value = false
  }

  /** Runs a task that may be overtaken; true when it came through. */
  async function run(
    operation: Operation,
    task: (isCurrent: () => boolean) => Promise<void>,
    flag?: Ref<boolean>,
  ): Promise<boolean> {
    const own = {}
    const isCurrent = () => running.get(operation) === own
    running.set(operation, own)
    try {
      await task(isCurrent)
      return isCurrent()
    } catch (error) {
      // A failed call has been toasted; anything else is a mistake in the code.
      if (!(error instanceof ApiError)) console.error(error)
      if (isCurrent() && rows.value.length === 0) failure.value = error
      return false
    } finally {
      if (isCurrent()) {
        running.delete(operation)
        if (flag) flag.value = false
      }
    }
  }

  function show(newRows: readonly Row[], page: Pick<ListPage<Row, Query>, 'total' | 'end'>) {
    rows.value = newRows
    total.value = page.total
    position.value = page.end
  }

  /** The rows, followed by those of the others that are not among them. */
  function joined(shown: readonly Row[], others: readonly Row[]): Row[] {
    const byKey = new Map<string | number, Row>()
    for (const row of [...shown, ...others]) {
      if (!byKey.has(keyOf(row))) byKey.set(keyOf(row), row)
    }
    return [...byKey.values()]
  }

  /** Empties the list and forgets what is on its way. */
  function clear(): void {
    supersede()
    show([], { total: 0, end: start() })
    loading.value = false
    failure.value = undefined
  }

  async function showCached(cached: Promise<ListPage<Row, Query>>, isCurrent: () => boolean) {
    const page = await cached.catch(() => undefined)
    if (!page?.rows.length || !isCurrent()) return false
    show(joined([], page.rows), page)
    return true
  }

  /** Loads the list from its beginning: at first, for another filter, when the user pulls it down. */
  async function load(): Promise<boolean> {
    isStarted = true
    if (needsUser && isGuest.value) {
      clear()
      return false
    }
    supersede()
    failure.value = undefined
    const first = start()
    if (startEmpty) show([], { total: 0, end: first })
    const cached = pages.readCached(first)
    const isLoaded = await run(
      load,
      async (isCurrent) => {
        const isPainted = cached !== undefined && (await showCached(cached, isCurrent))
        if (!isCurrent()) return
        loading.value = !isPainted
        const page = await pages.read(first)
        if (isCurrent()) show(joined([], page.rows), page)
      },
      loading,
    )
    if (loadingMore.value && !running.has(load)) {
      loadingMore.value = false
      if (isLoaded) void loadMore()
    }
    return isLoaded
  }

  /** Adds the next page; a page that failed is asked for again. For the end of the scroll area. */
  async function loadMore(): Promise<boolean> {
    if (running.has(loadMore) || !position.value.hasMore) return false
    loadingMore.value = true
    // The end of the rows shown so far is not reached again: the load goes on from here.
    if (running.has(load)) return false
    const shownCount = rows.value.length
    return run(
      loadMore,
      async (isCurrent) => {
        for (let page = 1; page <= MAX_PAGES_AT_ONCE; page++) {
          const next = await pages.read(position.value)
          if (!isCurrent()) return
          show(joined(rows.value, next.rows), next)
          if (rows.value.length > shownCount || !next.end.hasMore) return
        }
      },
      loadingMore,
    )
  }

  /** Reads anew all that is shown, without a sign of it: for events and polling. */
  async function refresh(): Promise<boolean> {
    if (rows.value.length === 0 || running.has(load)) return load()
    const shownCount = rows.value.length
    const { query, covered } = position.value
    return run(refresh, async (isCurrent) => {
      let fresh: Row[] = []
      let page: ListPage<Row, Query>
      let end = startOf(query)
      do {
        page = await pages.read(end)
        if (!isCurrent()) return
        fresh = joined(fresh, page.rows)
        end = page.end
      } while (end.hasMore && end.covered < covered)
      // The rows of a further page that came meanwhile stay.
      show(joined(fresh, rows.value.slice(shownCount)), page)
    })
  }

  /** Takes a row out after the backend has removed it. What is under way may still hold it and is asked for again. */
  function removeRow(key: string | number): void {
    const interrupted = [...running.keys()]
    supersede()
    const left = rows.value.filter((row) => keyOf(row) !== key)
    const removed = rows.value.length - left.length
    show(left, {
      total: Math.max(0, total.value - removed),
      end: { ...position.value, covered: position.value.covered - removed },
    })
    for (const operation of interrupted) void operation()
    // Without a row there is no end to scroll to.
    if (left.length === 0) void loadMore()
  }

  /** Changes a row in its place. */
  function updateRow(key: string | number, change: (row: Row) => Row): void {
    rows.value = rows.value.map((row) => (keyOf(row) === key ? change(row) : row))
  }

  const sources = needsUser ? [...reloadOn, isGuest] : reloadOn
  if (sources.length > 0) watch(sources, () => isStarted && void load())
  onScopeDispose(supersede)

  return {
    rows,
    total,
    loading,
    loadingMore,
    failure,
    /** Title and detail of the error state. */
    errorTitle: computed(() =>
      translate(
        pickByNetworkError(failure.value, 'common.networkUnreachable', 'common.loadFailed'),
      ),
    ),
    errorText: computed(() => loadErrorMessage(failure.value, translate('common.networkError'))),
    isEmpty: computed(
      () => !loading.value && !loadingMore.value && !failure.value && rows.value.length === 0,
    ),
    /** All rows are there: time to say that there are no more. */
    isComplete: computed(() => !loading.value && rows.value.length > 0 && !position.value.hasMore),
    load,
    loadMore,
    refresh,
    removeRow,
    updateRow,
    clear,
  }
}
