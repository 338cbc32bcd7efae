/*
 * Runs `createOnce` against a small backend in memory that can lose requests, lose replies or
 * refuse. Every try takes its faults from the front of `line`, one for each call of create or
 * change, and the rows check that a single record is left with the title sent last.
 */
import { beforeEach, expect, test } from 'vitest'
import { ApiError } from './api-error'
import { createOnce } from './create-once'

/** What the backend has made, by id. */
let records: Record<number, string>
/** What happens to the next tries to create; all goes well after that. */
let line: ('request lost' | 'reply lost' | 'refused' | undefined)[]
let publish: (title: string) => Promise<void>

beforeEach(() => {
  records = {}
  line = []
  const taken = new Map<string, { title: string; id: number }>()
  const make = (title: string) => {
    // Ids begin at 1, so a second record would show up under key 2 and fail the comparison.
    const id = Object.keys(records).length + 1
    records[id] = title
    return { title, id }
  }
  publish = createOnce<string>(
    ({ writeId = '', onEarlier }) =>
      async (title) => {
        const fault = line.shift()
        // Thrown before anything is stored, whereas a lost reply is thrown only after the record
        // and its `writeId` are kept.
        if (fault === 'request lost') throw new ApiError(-1, '')
        if (fault === 'refused') throw new ApiError(409, 'Not like this')
        const first = taken.get(writeId) ?? make(title)
        taken.set(writeId, first)
        if (fault === 'reply lost') throw new ApiError(-1, '')
        if (first.title !== title) onEarlier?.()
        return first
      },
    async (id, title) => {
      records[id] = title
      // The title is already written here, so a fault in this place acts as a lost reply.
      if (line.shift()) throw new ApiError(-1, '')
    },
  )
})

test.each<[string, typeof line, string[]]>([
  ['a lost reply and the same again', ['reply lost'], ['Car', 'Car']],
  ['a lost reply and a change', ['reply lost'], ['Van', 'Car']],
  ['a lost request and a change', ['request lost'], ['Van', 'Car']],
  ['a lost reply, then a lost request', ['reply lost', 'request lost'], ['Van', 'Bus', 'Car']],
  [
    'a change whose reply is lost as well, and the first again',
    ['reply lost', undefined, 'reply lost'],
    ['Car', 'Van', 'Car'],
  ],
  ['a refusal and a change', ['refused'], ['Van', 'Car']],
])('%s make one record, as it was sent last', async (_, faults, tries) => {
  line = faults
  // A failed try must not end the loop, as the next title is the retry under test.
  for (const title of tries) await publish(title).catch(() => {})
  expect(records).toEqual({ 1: 'Car' })
})
