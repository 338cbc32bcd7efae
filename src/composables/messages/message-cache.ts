import { shallowRef, watch, type ShallowRef } from 'vue'
import { fetchNotifications, type Notification, type NotificationQuery } from '@/api/notifications'
import type { PageQuery, PageResult } from '@/api/paging'
import { getSessionId } from '@/api/tokens'
import { fetchMyVehicleComments, type MyVehicleComment } from '@/api/vehicle-comments'
import type { ListPaging } from '@/composables/loading/list-pages'
import { currentLocale } from '@/locale/locale'
import { logoutHooks } from '@/stores/auth-hooks'
import { notificationCat } from './notification-kind'

const MESSAGE_CACHE_LIMIT = 200

/**
 * What the user was told, the last loaded first: the page that shows one of them finds it here. The next user of the
 * phone finds nothing of it.
 */
function messageCache<Entry extends { id: number }, Query extends PageQuery>(
  fetchPage: (query: Query | ListPaging) => Promise<PageResult<Entry>>,
  pageSize: number,
  isListed: (entry: Entry, query: Query | ListPaging) => boolean = () => true,
) {
  let entries: readonly Entry[] = []
  /** Those that are in the user's language and, as far as is known, still there. */
  const current = new Set<number>()
  let forgetCount = 0
  watch(currentLocale, () => current.clear(), { flush: 'sync' })
  logoutHooks.push(() => {
    entries = []
    current.clear()
  })

  const find = (id: number) => entries.find((entry) => entry.id === id)

  function keep(list: readonly Entry[]): void {
    const byId = new Map<number, Entry>()
    for (const entry of [...list, ...entries]) {
      if (!byId.has(entry.id)) byId.set(entry.id, entry)
    }
    const all = [...byId.values()]
    entries = all.slice(0, MESSAGE_CACHE_LIMIT)
    for (const { id } of list) current.add(id)
    for (const { id } of all.slice(MESSAGE_CACHE_LIMIT)) current.delete(id)
  }

  async function load(
    query: Query | ListPaging = { page: 1, pageSize },
  ): Promise<PageResult<Entry>> {
    const [session, locale] = [getSessionId(), currentLocale.value]
    const forgottenBefore = forgetCount
    const page = await fetchPage(query)
    // It may still hold what was forgotten meanwhile.
    if (forgottenBefore !== forgetCount) return load(query)
    if (session === getSessionId() && locale === currentLocale.value) {
      // A list that is read anew no longer has what was taken back.
      if (query.page === 1)
        for (const entry of entries) if (isListed(entry, query)) current.delete(entry.id)
      keep(page.list)
    }
    return page
  }

  return {
    keep,
    /** Has it read anew the next time: it is gone, or no longer as it was. */
    forget(id: number): void {
      entries = entries.filter((entry) => entry.id !== id)
      current.delete(id)
      forgetCount++
    },
    load,
    /** Without those that are still in another language. */
    all: () => entries.filter(({ id }) => current.has(id)),
    /** One that no list has brought in this language is looked for page by page. */
    async read(id: number): Promise<Entry | undefined> {
      try {
        for (let page = 1; !current.has(id); page++) {
          const { total } = await load({ page, pageSize })
          if (page * pageSize >= total) break
        }
      } catch (error) {
        if (!find(id)) throw error
        return find(id)
      }
      return current.has(id) ? find(id) : undefined
    },
  }
}

export const notificationCache = messageCache<Notification, NotificationQuery>(
  fetchNotifications,
  50,
  ({ type }, query) => !('cat' in query) || notificationCat(type) === query.cat,
)
/** The user's own comments, with what was answered. */
export const commentCache = messageCache<MyVehicleComment, PageQuery>(fetchMyVehicleComments, 20)

const changes = shallowRef(0)

/** Counts on when the user has written about a car, or taken something back. */
export const commentsChangedTick: Readonly<ShallowRef<number>> = changes

/** Has the lists of messages load anew. */
export const bumpCommentsChanged = (): void => void changes.value++
