/*
 * Checks the life of a draft: begun from the live filter, edited, then committed or discarded. The
 * two spies tell how often the match count would be asked for anew and how often the list would
 * be.
 */
import { shallowRef } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { useFilterDraft } from './use-filter-draft'

const onEdit = vi.fn()
const onCommit = vi.fn()
beforeEach(() => vi.clearAllMocks())

function draftOf() {
  const live = shallowRef({ brand: 'BYD', price: '' })
  const resetSection = (filter: typeof live.value, item: string) => ({ ...filter, [item]: '' })
  return { live, ...useFilterDraft({ live, resetSection, onEdit, onCommit }) }
}

test('the list is filtered by what a panel shows once that is applied', () => {
  const { live, effective, begin, edit, reset, commit, discard } = draftOf()
  begin('price')
  edit({ price: 'low' })
  // A reset is an edit of the draft too: it clears the brand there, keeps the price chosen before
  // and counts as the second edit.
  reset('brand')
  expect(effective.value).toEqual({ brand: '', price: 'low' })
  expect(live.value).toEqual({ brand: 'BYD', price: '' })
  commit()
  expect(live.value).toEqual({ brand: '', price: 'low' })
  expect([onEdit.mock.calls.length, onCommit.mock.calls.length]).toEqual([2, 1])

  // The panel is still folding up.
  edit({ price: 'high' })
  // Commit has already removed the draft, so neither the late edit nor this discard changes
  // anything or calls onEdit.
  discard('price')
  expect(live.value.price).toBe('low')
  expect(onEdit).toHaveBeenCalledTimes(2)
})

test('a panel that closes without that drops its choices, and the matches are counted anew', () => {
  const { live, effective, begin, edit, discard } = draftOf()
  begin('price')
  discard('price')
  expect(onEdit).not.toHaveBeenCalled()
  begin('price')
  edit({ price: 'low' })
  discard('price')
  expect(effective.value).toBe(live.value)
  // One call is for the edit and one for dropping it; the untouched draft above caused none.
  expect(onEdit).toHaveBeenCalledTimes(2)
})

test('a panel that closes after the next one has opened leaves that one its choices', () => {
  const { live, effective, begin, edit, discard, commit } = draftOf()
  begin('price')
  edit({ price: 'low' })
  begin('brand')
  expect(effective.value).toEqual(live.value)
  expect(onEdit).toHaveBeenCalledTimes(2)
  edit({ brand: 'Audi' })
  // The draft belongs to "brand" by now, so the late close of "price" must not drop it.
  discard('price')
  commit()
  expect(live.value).toEqual({ brand: 'Audi', price: '' })
})
