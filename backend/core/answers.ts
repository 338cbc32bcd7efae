import type { Backend } from './backend'
import { DAY } from './clock'
import { fingerprint, seal, sign, unseal } from './secrets'

/** Replies may hold tokens, so a row can only be read with the id, which its sender alone knows. */
export const answersSchema = `
  create table answers (key text primary key, answer text, at integer) without rowid;
  create index answers_at on answers (at);
`

/** A call that says by its id that it may be sent again. */
export interface RepeatableCall {
  id: string
  /** Whose it is. */
  sender: string
  /** Its method and path. */
  endpoint: string
  /** What is asked for, word by word. */
  request: string
}

interface Answer {
  /** The fingerprint of what was asked for, which may be long. */
  request: string
  /** A promise while the call is still running. */
  data: unknown
}

const KEPT_MS = DAY * 1000

/**
 * Gives the first answer again to a call whose reply was lost, however often it is sent, and tells whether it was given to
 * another body. A refused call has changed nothing and is tried anew.
 */
export function createAnswers({ clock, db }: Backend) {
  const underWay = new Map<string, Answer>()

  function find(key: string, id: string): Answer | undefined {
    const row = db.one<{ answer: string }>(
      'select answer from answers where key = :key and at > :oldest',
      { key, oldest: clock.now() - KEPT_MS },
    )
    return row && (JSON.parse(unseal(id, row.answer)) as Answer)
  }

  return function answerOnce(
    { id, sender, endpoint, ...call }: RepeatableCall,
    work: () => unknown,
  ) {
    const keyOf = (...parts: string[]) => sign({ secret: id }, 'answer', ...parts)
    const key = keyOf(sender, endpoint)
    const request = fingerprint(call.request)
    const tell = async (answer: Answer) => {
      return { data: await answer.data, isEarlier: answer.request !== request }
    }
    function keep(data: unknown): unknown {
      const now = clock.now()
      db.run('delete from answers where at <= :oldest', { oldest: now - KEPT_MS })
      const answer = seal(id, JSON.stringify({ request, data }))
      db.run('replace into answers (key, answer, at) values (:key, :answer, :now)', {
        key,
        answer,
        now,
      })
      return data
    }
    const running = underWay.get(key)
    if (running) return tell(running)

    // The answer is stored with what the call has changed, or neither is.
    const answer = db.transaction((): Answer => {
      // Those of earlier versions are kept by their sender alone.
      const first = find(key, id) ?? find(keyOf(sender), id)
      if (first) return first
      const data = work()
      return { request, data: data instanceof Promise ? data : keep(data) }
    })
    if (answer.data instanceof Promise) {
      answer.data = answer.data.then(keep).finally(() => underWay.delete(key))
      underWay.set(key, answer)
    }
    return tell(answer)
  }
}
