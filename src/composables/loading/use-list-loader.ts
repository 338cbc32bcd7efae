import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { ApiError, loadErrorMessage, mayPass, pickByNetworkError } from '@/api/api-error'
import { quietly } from '@/api/error-toast'
import { translate } from '@/locale/locale'
import { holdStrayTap } from '@/platform/use-stray-tap'
import { isSameContent } from '@/utils/same-content'
import { pagesOf, startOf, type ListPage, type ListPosition, type ListSource } from './list-pages'
import { lacksUser } from './lacks-user'
import { reportMistake } from '../actions/report-mistake'
import { useNextTry } from './use-next-try'
import { watchReload, type ReloadOptions } from './watch-reload'

export interface ListLoaderOptions<Item, Row, Query>
  extends ListSource<Item, Row, Query>, ReloadOptions {
  /** Names a row; one that is in the list already is not added again. */
  keyOf: (row: Row) => string | number
  /**
   * The filter, as plain data. It is read at each load, and compared with that of the rows by its content: another one
   * drops them at once, the same keeps them. Further pages go with the rows shown.
   */
  query?: () => Query
}

/** A further page that brings nothing new is followed by the next one, so many at most. */
const MAX_PAGES_AT_ONCE = 3

/**
 * A list that the backend gives page by page or whole. What is shown stays when it cannot be loaded anew, and a reply
 * that something newer has overtaken counts for nothing. The failures of calls are toasted by the HTTP client.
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
  const { keyOf } = options
  const pages = pagesOf(options)
  const start = () => startOf(options.query?.() as Query)

  const rows = shallowRef<readonly Row[]>([])
  const total = ref(0)
  const position = shallowRef(start())
  /** The first page is on its way and the cache had none to show; so it is before the first load, too. */
  const loading = ref(true)
  const loadingMore = ref(false)
  /** The next page did not come. It is not asked for again until the user says so. */
  const hasMoreFailed = ref(false)
  /** Why there is nothing to show. */
  const failure = shallowRef<ApiError>()

  type Operation = 'load' | 'more' | 'refresh'
  /** What is under way, of each kind the latest run, and none once something has overtaken it. */
  const running = new Map<Operation, { again: () => Promise<boolean> }>()
  let isStarted = false
  /** The rows shown are those of another language, say, until the list has come anew. */
  let isOutdated = false
  /** What is shown is known to be out of date: the user's own change may be missing. */
  const nextRefresh = useNextTry(() => void refresh())

  function supersede() {
    running.clear()
    loadingMore.value = false
  }

  /** Runs a task that may be overtaken; true when it came through. */
  async function run(
    operation: Operation,
    task: (isCurrent: () => boolean) => Promise<void>,
    again: () => Promise<boolean>,
  ): Promise<boolean> {
    const own = { again }
    const isCurrent = () => running.get(operation) === own
    running.set(operation, own)
    try {
      await task(isCurrent)
      return isCurrent()
    } catch (error) {
      const reason = reportMistake(error) ? new ApiError(0, '') : (error as ApiError)
      if (!isCurrent()) return false
      const isOwed = operation === 'refresh' || (operation === 'load' && isOutdated)
      if (isOwed && mayPass(reason)) nextRefresh.fail()
      if (operation === 'refresh') return false
      if (rows.value.length === 0) failure.value = reason
      else if (operation === 'more') hasMoreFailed.value = true
      return false
    } finally {
      if (isCurrent()) {
        running.delete(operation)
        if (operation === 'load') loading.value = false
        if (operation === 'more') loadingMore.value = false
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

  function startOver() {
    supersede()
    nextRefresh.end()
    failure.value = undefined
    hasMoreFailed.value = false
  }

  /** Empties the list and forgets what is on its way. */
  function clear(): void {
    startOver()
    isOutdated = false
    show([], { total: 0, end: start() })
    loading.value = false
  }

  /** Loads the list from its beginning: at first, for another filter, when the user pulls it down. */
  async function load(): Promise<boolean> {
    isStarted = true
    if (lacksUser(options.needs)) {
      clear()
      return false
    }
    startOver()
    const first = start()
    if (!isSameContent(first.query, position.value.query)) {
      show([], { total: 0, end: first })
      isOutdated = false
    }
    // Rows that no longer read as they should may be right in the cache.
    const isCacheOfUse = isOutdated || rows.value.length === 0
    const cached = isCacheOfUse ? pages.readCached(first) : undefined
    if (cached?.rows.length) show(joined([], cached.rows), cached)
    loading.value = !cached?.rows.length
    return readFirst(first)
  }

  async function readFirst(first: ListPosition<Query>): Promise<boolean> {
    const isLoaded = await run(
      'load',
      async (isCurrent) => {
        const page = await pages.read(first)
        if (!isCurrent()) return
        show(joined([], page.rows), page)
        isOutdated = false
      },
      () => readFirst(first),
    )
    // One that was overtaken may end while the next page is already on its way.
    if (loadingMore.value && !running.has('load') && !running.has('more')) {
      loadingMore.value = false
      if (isLoaded) void loadMore()
      else hasMoreFailed.value = rows.value.length > 0
    }
    return isLoaded
  }

  /** Adds the next page. For the end of the scroll area. */
  async function loadMore(): Promise<boolean> {
    // What ends in sight while the list loads is its skeleton, or rows that are about to go.
    if (loading.value || running.has('more') || !position.value.hasMore) return false
    if (hasMoreFailed.value) return false
    loadingMore.value = true
    // The end of the cached rows is not reached again: the load goes on from here.
    if (running.has('load')) return false
    const shownCount = rows.value.length
    return run(
      'more',
      async (isCurrent) => {
        for (let page = 1; page <= MAX_PAGES_AT_ONCE; page++) {
          const next = await pages.read(position.value)
          if (!isCurrent()) return
          show(joined(rows.value, next.rows), next)
          if (rows.value.length > shownCount || !next.end.hasMore) return
        }
      },
      loadMore,
    )
  }

  /** Asks again for a further page that has failed: for a tap. */
  function retryMore(): Promise<boolean> {
    hasMoreFailed.value = false
    return loadMore()
  }

  /**
   * Reads anew all that is shown, without a sign of it: after a change, for events and polling. What fails for a moment is
   * tried again until it comes through; so is a load after a change of language and the like.
   */
  async function refresh(): Promise<boolean> {
    if (loading.value || running.has('load') || lacksUser(options.needs)) return load()
    const shownCount = rows.value.length
    const { query, covered } = shownCount > 0 ? position.value : start()
    nextRefresh.begin()
    return run(
      'refresh',
      async (isCurrent) => {
        let fresh: Row[] = []
        let page: ListPage<Row, Query>
        let end = startOf(query)
        do {
          page = await quietly(() => pages.read(end, covered))
          if (!isCurrent()) return
          fresh = joined(fresh, page.rows)
          end = page.end
        } while (end.hasMore && end.covered < covered)
        // The rows of a further page that came meanwhile stay.
        show(joined(fresh, rows.value.slice(shownCount)), page)
        failure.value = undefined
        isOutdated = false
        nextRefresh.end()
      },
      refresh,
    )
  }

  /**
   * A row of a list that comes whole, as it stands now: for what sends all of it, since another device may have changed it.
   * Rejects when that cannot be told; a row that is gone is for the backend to refuse.
   */
  async function latest(row: Row): Promise<Row> {
    const page = await pages.read(start())
    return page.rows.find((now) => keyOf(now) === keyOf(row)) ?? row
  }

  /** Takes a row out after the backend has removed it. What is under way may still hold it and is asked for again. */
  function removeRow(key: string | number): void {
    const interrupted = [...running.values()]
    supersede()
    const left = rows.value.filter((row) => keyOf(row) !== key)
    const removed = rows.value.length - left.length
    // The next row comes under the finger.
    if (removed) holdStrayTap()
    show(left, {
      total: Math.max(0, total.value - removed),
      end: { ...position.value, covered: position.value.covered - removed },
    })
    for (const { again } of interrupted) void again()
    // Without a row there is no end to scroll to.
    if (left.length === 0) void retryMore()
  }

  /** Changes a row in its place, once the backend knows. What is under way may not and is asked for again. */
  function updateRow(key: string | number, change: (row: Row) => Row): void {
    rows.value = rows.value.map((row) => (keyOf(row) === key ? change(row) : row))
    void running.get('load')?.again()
    void running.get('refresh')?.again()
  }

  watchReload(options, () => {
    if (!isStarted) return
    isOutdated = true
    void load()
  })
  onScopeDispose(supersede)

  return {
    rows,
    total,
    loading,
    loadingMore,
    /** "Retry" is to stand where the next page would. */
    moreFailed: computed(() => hasMoreFailed.value && position.value.hasMore),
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
    retryMore,
    refresh,
    latest,
    removeRow,
    updateRow,
    clear,
  }
}
