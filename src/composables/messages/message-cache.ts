import { shallowRef, type ShallowRef } from 'vue'
import { fetchNotifications } from '@/api/notifications'
import { getSessionId } from '@/api/tokens'
import { fetchMyVehicleComments } from '@/api/vehicle-comments'
import { logoutHooks } from '@/stores/auth-hooks'

const MESSAGE_CACHE_LIMIT = 200

/**
 * What the user was told, the last loaded first: the page that shows one of them finds it here. The next user of the
 * phone finds nothing of it.
 */
function messageCache<Entry extends { id: number }, Query, Page extends { list: Entry[] }>(
  fetchPage: (query: Query) => Promise<Page>,
) {
  let entries: readonly Entry[] = []
  logoutHooks.push(() => void (entries = []))

  function keep(list: readonly Entry[]): void {
    const byId = new Map<number, Entry>()
    for (const entry of [...list, ...entries]) {
      if (!byId.has(entry.id)) byId.set(entry.id, entry)
    }
    entries = [...byId.values()].slice(0, MESSAGE_CACHE_LIMIT)
  }

  return {
    keep,
    find: (id: number) => entries.find((entry) => entry.id === id),
    all: () => entries,
    async load(query: Query): Promise<Page> {
      const session = getSessionId()
      const page = await fetchPage(query)
      if (session === getSessionId()) keep(page.list)
      return page
    },
  }
}

export const notificationCache = messageCache(fetchNotifications)
/** The user's own comments, with what was answered. */
export const commentCache = messageCache(fetchMyVehicleComments)

const changes = shallowRef(0)

/** Counts on when the user has answered in a thread or taken an answer back. */
export const commentsChangedTick: Readonly<ShallowRef<number>> = changes

/** Has the lists of messages load anew. */
export const bumpCommentsChanged = (): void => void changes.value++
