import { randomUuid } from '@/utils/random-id'
import type { WriteFlags } from './http'

/**
 * Sends what cannot be changed afterwards, as a comment. Where an earlier version has come through without an answer, that
 * one counts: `isEarlier` tells that what was changed since is not in it.
 *
 * @param write takes ids that say what it is about, and then what is sent
 *
 * @example
 * const post = sendOnce(addPostComment)
 * const { isEarlier } = await post(postId, { content })
 * if (!isEarlier) text.value = ''
 */
export function sendOnce<Ids extends number[], Sent, Reply>(
  write: (flags: WriteFlags) => (...args: [...Ids, Sent]) => Promise<Reply>,
): (...args: [...Ids, Sent]) => Promise<{ reply: Reply; isEarlier: boolean }> {
  /** The id of what found no answer, by what it is about. */
  const unanswered = new Map<string, string>()

  return async (...args) => {
    const about = args.slice(0, -1).join()
    const writeId = unanswered.get(about) ?? randomUuid()
    unanswered.set(about, writeId)
    let isEarlier = false
    const reply = await write({ writeId, onEarlier: () => (isEarlier = true) })(...args)
    unanswered.delete(about)
    return { reply, isEarlier }
  }
}
