/*
 * Checks what becomes of unsaved edits when the record is read anew, when a save gets no answer or
 * a refusal, and when a list is merged by its parts. Each test first takes a stored record, then
 * assigns new values and looks at which fields count as changed. The sending function comes from
 * the test, so no server is involved.
 */
import { expect, test } from 'vitest'
import { ApiError, NETWORK_ERROR_CODE } from '@/api/api-error'
import { keepNewerParts } from '@/composables/forms/keep-newer'
import { useUnsavedEdits } from './use-unsaved-edits'

const answered = async () => {}

test('reading the record anew leaves alone what was typed meanwhile, and shows the rest', async () => {
  const { values, changed, takeStored, save } = useUnsavedEdits({ name: '', tags: [] as string[] })
  takeStored({ name: 'Old', tags: ['a'] })
  expect(changed.value).toEqual([])

  values.name = 'New'
  // This copy becomes the stored record after the save. The tags are replaced after it was made,
  // so they still differ and stay changed.
  const sent = { ...values }
  values.tags = ['a', 'b']
  await save(sent, ['name'], answered)
  expect(changed.value).toEqual(['tags'])
  takeStored({ name: 'New, as stored', tags: ['a'] })
  expect(values).toEqual({ name: 'New, as stored', tags: ['a', 'b'] })
  expect(changed.value).toEqual(['tags'])

  // Another array with the same content as the stored one is no change: lists are compared by what
  // they hold.
  values.tags = ['a']
  expect(changed.value).toEqual([])
})

test.each([
  ['a lost reply', NETWORK_ERROR_CODE, ['notice']],
  ['a refusal', 430, []],
])('after %s, old words that are typed again are changed: %i %j', async (_, code, fields) => {
  const { values, changed, takeStored, save } = useUnsavedEdits({ notice: '', city: '' })
  takeStored({ notice: 'Open', city: 'Osh' })
  values.notice = 'Closed'
  const lost = save({ ...values }, ['notice'], () => Promise.reject(new ApiError(code, '')))
  await expect(lost).rejects.toThrow()
  values.notice = 'Open'
  // After a lost reply the server may hold "Closed", so "Open" must be sent again although it
  // equals the stored value. After a refusal nothing was taken over, and "Open" is no change.
  expect(changed.value).toEqual(fields)
  // What a colleague changes of the rest is no change of this user.
  takeStored({ notice: 'Closed', city: 'Bishkek' })
  expect(values).toEqual({ notice: fields.length ? 'Open' : 'Closed', city: 'Bishkek' })

  await save({ ...values }, changed.value, answered)
  expect(changed.value).toEqual([])
})

test('a list that is changed part by part takes the other parts as they are stored by now', () => {
  const { values, changed, takeStored } = useUnsavedEdits(
    { week: [] as { day: number; open: boolean }[] },
    { week: (stored, versions) => keepNewerParts(stored, versions, (a, b) => a.day === b.day) },
  )
  const week = (...open: number[]) => [5, 6, 7].map((day) => ({ day, open: open.includes(day) }))
  takeStored({ week: week(5, 6, 7) })
  values.week = week(5, 7)
  takeStored({ week: week(6, 7) })
  // The user closed day 6, a colleague closed day 5. Each keeps their own change, so only day 7 is
  // open.
  expect(values.week).toEqual(week(7))
  expect(changed.value).toEqual(['week'])
})
