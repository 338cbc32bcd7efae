import { randomUuid } from '@/utils/random-id'
import { apiErrorCode, mayPass, UNAUTHORISED_CODE } from './api-error'
import type { WriteFlags } from './http'
import { sendTries } from './write-tries'

/**
 * Sends what cannot be changed afterwards, as a comment. Where an earlier try has come through without an answer, that one
 * counts, and what was changed since does not: `taken` tells which.
 *
 * @param write takes ids that say what it is about, and then what is sent
 *
 * @example
 * const post = sendOnce(addPostComment)
 * const comment = { content }
 * if ((await post(postId, comment)).taken === comment) text.value = ''
 */
export function sendOnce<Ids extends number[], Sent, Reply>(
  write: (flags: WriteFlags) => (...args: [...Ids, Sent]) => Promise<Reply>,
): (...args: [...Ids, Sent]) => Promise<{ taken: Sent; reply: Reply }> {
  /** What found no answer, by what it is about. */
  const unanswered = new Map<string, { writeId: string; tries: readonly Sent[] }>()

  return async (...args) => {
    const ids = args.slice(0, -1) as Ids
    const latest = args.at(-1) as Sent
    const { writeId, tries: earlier } = unanswered.get(ids.join()) ?? {
      writeId: randomUuid(),
      tries: [],
    }
    const tries = [latest, ...earlier]
    const send = write({ writeId })
    unanswered.delete(ids.join())
    try {
      return await sendTries(tries, (tried) => send(...ids, tried))
    } catch (failure) {
      if (mayPass(failure) || apiErrorCode(failure) === UNAUTHORISED_CODE)
        unanswered.set(ids.join(), { writeId, tries })
      throw failure
    }
  }
}
