import { apiErrorCode, NAME_TAKEN_CODE } from './api-error'
import { showFailure } from './error-toast'

/**
 * Sends a write that the user may have changed since an earlier try found no answer. All tries go under one `writeId`, by
 * which the backend takes only one of them: gives its reply, and tells which one it was.
 *
 * @param tries the latest first
 */
export async function sendTries<Try, Reply>(
  tries: readonly Try[],
  send: (tried: Try) => Promise<Reply>,
): Promise<{ taken: Try; reply: Reply }> {
  let failure: unknown
  for (const taken of tries) {
    try {
      return { taken, reply: await send(taken) }
    } catch (error) {
      if (apiErrorCode(error) !== NAME_TAKEN_CODE) throw error
      failure = error
    }
  }
  showFailure(failure)
  throw failure
}
