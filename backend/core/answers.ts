import type { Backend } from './backend'
import { DAY } from './clock'
import { malformed } from './failures'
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
 * Gives the first answer again to a call whose reply was lost, however often it is sent. A refused call has changed
 * nothing and is tried anew.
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

  function keep(key: string, id: string, answer: Answer): void {
    const now = clock.now()
    db.run('delete from answers where at <= :oldest', { oldest: now - KEPT_MS })
    db.run('replace into answers (key, answer, at) values (:key, :answer, :now)', {
      key,
      answer: seal(id, JSON.stringify(answer)),
      now,
    })
  }

  return function answerOnce({ id, sender, ...call }: RepeatableCall, work: () => unknown) {
    const key = sign({ secret: id }, 'answer', sender)
    const request = fingerprint(call.request)
    const again = (first: Answer) => {
      if (first.request !== request) throw malformed('Idempotency-Key: it belongs to another call')
      return first.data
    }
    const running = underWay.get(key)
    if (running) return again(running)

    // The answer is stored with what the call has changed, or neither is.
    const data = db.transaction(() => {
      const first = find(key, id)
      if (first) return again(first)
      const made = work()
      if (!(made instanceof Promise)) keep(key, id, { request, data: made })
      return made
    })
    if (!(data instanceof Promise)) return data

    const kept = data
      .then((made: unknown) => {
        keep(key, id, { request, data: made })
        return made
      })
      .finally(() => underWay.delete(key))
    underWay.set(key, { request, data: kept })
    return kept
  }
}
