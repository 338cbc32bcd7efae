import { msSince } from '@/utils/ms-since'
import { randomUuid } from '@/utils/random-id'
import { mayPass } from './api-error'
import type { RequestOptions } from './http'
import { getSessionId } from './tokens'

type Write = Pick<RequestOptions, 'url' | 'method' | 'data' | 'writeId' | 'effect'>

interface Unanswered {
  id: string
  write: Write
  failedAt: number
}

/** Who asks for the same thing later than that, means it anew: another code. */
const REMEMBERED_MS = 5 * 60_000

/** The writes that found no answer, by what they asked for and in which session. */
const unanswered = new Map<string, Unanswered>()

/** Which record a write changes; "" for a new one, whose number nobody knows. */
const recordIdOf = ({ url }: Write) => (url.match(/\/\d+/g) ?? []).join('')

/** Whether a later write may have undone what the lost one has done. New records stand side by side. */
function mayUndo(later: Write, lost: Write): boolean {
  if (later.effect?.record !== lost.effect?.record) return false
  const id = recordIdOf(lost)
  return id ? id === recordIdOf(later) : lost.url !== later.url
}

function forgetWhere(isOver: (lost: Unanswered) => boolean): void {
  for (const [key, lost] of unanswered) if (isOver(lost)) unanswered.delete(key)
}
const forgetUndone = (later: Write) => forgetWhere(({ write }) => mayUndo(later, write))
const forgetOld = () => forgetWhere(({ failedAt }) => msSince(failedAt) >= REMEMBERED_MS)

/**
 * Sends a write with an id, by which the backend does nothing twice. Without an answer nobody knows whether it was
 * carried out: asked for again, the same thing goes with the same id, for which the backend gives its first answer. After
 * an answer the same thing is meant anew, and so it is once something else may have changed there: a service that was
 * ordered out of the cart, and is to go in once more.
 *
 * What only sets a value goes without an id: an answer to an earlier try would tell nothing of what others have set since.
 */
export async function sendWithId<T>(write: Write, send: (id: string) => Promise<T>): Promise<T> {
  const isNamedHere = write.writeId === undefined && !write.effect?.sets
  const asked = JSON.stringify([getSessionId(), write.method, write.url, write.data])
  forgetOld()
  const id = isNamedHere ? (unanswered.get(asked)?.id ?? randomUuid()) : (write.writeId ?? '')
  unanswered.delete(asked)
  try {
    const reply = await send(id)
    forgetUndone(write)
    return reply
  } catch (failure) {
    if (mayPass(failure)) {
      forgetUndone(write)
      if (isNamedHere) {
        unanswered.set(asked, { id, write, failedAt: Date.now() })
        setTimeout(forgetOld, REMEMBERED_MS)
      }
    }
    throw failure
  }
}
