import { randomUuid } from '@/utils/random-id'
import { isNetworkError } from './api-error'
import { getSessionId } from './tokens'

export interface Write {
  url: string
  method?: string
  data?: unknown
}

/** The ids of the writes that found no answer, by what they asked for and in which session. */
const unanswered = new Map<string, string>()

/**
 * Sends a write with an id of its own. Without an answer nobody knows whether it was carried out: asked for again, the
 * same thing goes with the same id, for which the backend gives its first answer and does nothing twice. After an
 * answer the same thing is meant anew.
 */
export async function sendWithId<T>(
  { url, method, data }: Write,
  send: (id: string) => Promise<T>,
): Promise<T> {
  const asked = JSON.stringify([getSessionId(), method, url, data])
  const id = unanswered.get(asked) ?? randomUuid()
  unanswered.delete(asked)
  try {
    return await send(id)
  } catch (failure) {
    if (isNetworkError(failure)) unanswered.set(asked, id)
    throw failure
  }
}
