import { msSince } from '@/utils/ms-since'
import { randomUuid } from '@/utils/random-id'
import { mayPass } from './api-error'
import { getSessionId } from './tokens'

export interface Write {
  url: string
  method?: string
  data?: unknown
}

interface Unanswered {
  id: string
  write: Write
  failedAt: number
}

/** Who asks for the same thing later than that, means it anew: another code, the old price once more. */
const REMEMBERED_MS = 5 * 60_000

/** The writes that found no answer, by what they asked for and in which session. */
const unanswered = new Map<string, Unanswered>()

/** The collection whose records a write is about. */
const collectionOf = ({ url }: Write) => url.split(/\/\d/)[0]!
const isNewRecord = (write: Write) => write.method === 'POST' && collectionOf(write) === write.url

/** Whether one write may undo what the other has done. New records stand side by side. */
function touch(one: Write, other: Write): boolean {
  if (isNewRecord(one) && isNewRecord(other)) return false
  const [shorter, longer] = [collectionOf(one), collectionOf(other)].sort()
  return `${longer}/`.startsWith(`${shorter}/`)
}

/**
 * Sends a write with an id of its own. Without an answer nobody knows whether it was carried out: asked for again, the
 * same thing goes with the same id, for which the backend gives its first answer and does nothing twice. After an
 * answer the same thing is meant anew, and so it is once something else was changed there: a car that was taken off
 * sale, put on sale again, and is to go once more.
 */
export async function sendWithId<T>(write: Write, send: (id: string) => Promise<T>): Promise<T> {
  const asked = JSON.stringify([getSessionId(), write.method, write.url, write.data])
  const earlier = unanswered.get(asked)
  const id = earlier && msSince(earlier.failedAt) < REMEMBERED_MS ? earlier.id : randomUuid()
  unanswered.delete(asked)
  try {
    const reply = await send(id)
    for (const [key, lost] of unanswered) if (touch(lost.write, write)) unanswered.delete(key)
    return reply
  } catch (failure) {
    if (mayPass(failure)) unanswered.set(asked, { id, write, failedAt: Date.now() })
    throw failure
  }
}
