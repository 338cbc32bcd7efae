import { expect, test } from 'vitest'
import { useUnsavedEdits } from './use-unsaved-edits'

test('reading the record anew leaves alone what was typed meanwhile, and shows the rest', () => {
  const { values, changed, takeStored, markSaved } = useUnsavedEdits({
    name: '',
    tags: [] as string[],
  })
  takeStored({ name: 'Old', tags: ['a'] })
  expect(changed.value).toEqual([])

  values.name = 'New'
  const sent = { ...values }
  values.tags = ['a', 'b']
  markSaved(sent)
  expect(changed.value).toEqual(['tags'])
  takeStored({ name: 'New, as stored', tags: ['a'] })
  expect(values).toEqual({ name: 'New, as stored', tags: ['a', 'b'] })
  expect(changed.value).toEqual(['tags'])

  values.tags = ['a']
  expect(changed.value).toEqual([])
})
