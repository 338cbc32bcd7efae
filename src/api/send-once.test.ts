/*
 * Plays a writer against a small imitation of the backend to check what `sendOnce` publishes and
 * whether the text stays in the field. Each attempt takes the next fault from a list, and attempts
 * beyond the list succeed.
 */
import { expect, test } from 'vitest'
import { ApiError } from './api-error'
import { sendOnce } from './send-once'

type Fault = 'request lost' | 'reply lost' | 'refused' | 'busy' | 'signed out' | undefined

const CODES = { refused: 430, busy: 500, 'signed out': 401 }

/** Writes texts one after another, as "place: text", and tells what is out and what the writer has left in the field. */
async function write(faults: Fault[], texts: string[]) {
  // What was accepted, by write id: a repeated id publishes nothing more.
  const taken = new Map<string, string>()
  const published: string[] = []
  const post = sendOnce(({ writeId = '', onEarlier }) => async (place: number, content: string) => {
    const fault = faults.shift()
    // Thrown before anything is taken, unlike a lost reply, which fails only after the text is
    // out. The writer sees the same error in both cases.
    if (fault === 'request lost') throw new ApiError(-1, '')
    if (fault && fault in CODES) throw new ApiError(CODES[fault as keyof typeof CODES], '')
    const text = `${place}: ${content}`
    const first = taken.get(writeId)
    if (!first) {
      published.push(text)
      taken.set(writeId, text)
    }
    if (fault === 'reply lost') throw new ApiError(-1, '')
    // Only a differing text is reported; repeating the same one counts as plain success.
    if (first && first !== text) onEarlier?.()
  })
  let left = ''
  for (const text of texts) {
    const [place, content] = text.split(': ')
    const sent = await post(Number(place), content!).catch(() => undefined)
    // The field is emptied only when this very text is out.
    left = sent && !sent.isEarlier ? '' : text
  }
  return { published, left }
}

// In "the change once more", A is out but unanswered, so B goes with A's id and is not published.
// That answer frees the id, and the second B gets a new one and comes out.
test.each<[string, Fault[], string[], string[], string]>([
  ['the same text twice on purpose', [], ['1: A', '1: A'], ['1: A', '1: A'], ''],
  ['a lost reply and the same again', ['reply lost'], ['1: A', '1: A'], ['1: A'], ''],
  ['a busy backend after it', ['reply lost', 'busy'], ['1: A', '1: A', '1: A'], ['1: A'], ''],
  ['signing in after it', ['reply lost', 'signed out'], ['1: A', '1: A', '1: A'], ['1: A'], ''],
  ['a lost reply and a change', ['reply lost'], ['1: A', '1: B'], ['1: A'], '1: B'],
  ['the change once more', ['reply lost'], ['1: A', '1: B', '1: B'], ['1: A', '1: B'], ''],
  ['a lost request and a change', ['request lost'], ['1: A', '1: B'], ['1: B'], ''],
  ['a refusal and a change', ['refused'], ['1: A', '1: B'], ['1: B'], ''],
  ['another place', ['reply lost'], ['1: A', '2: B', '1: C'], ['1: A', '2: B'], '1: C'],
])('%s', async (_, faults, texts, published, left) => {
  expect(await write(faults, texts)).toEqual({ published, left })
})
