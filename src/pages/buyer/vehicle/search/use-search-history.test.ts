/*
 * Takes the shared history through one long sequence, in which each step builds on the words left
 * by the one before.
 */
import { expect, test } from 'vitest'
import { readText, writeText } from '@/platform/storage'
import { STORAGE_KEY_SEARCH_HISTORY, useSearchHistory } from './use-search-history'

const { words, load, add, remove, clear } = useSearchHistory()
const stored = () => readText(STORAGE_KEY_SEARCH_HISTORY)

test('the newest ten words stay on the device, each once', () => {
  writeText(STORAGE_KEY_SEARCH_HISTORY, ' AB1 \n\nC2\nAB1')
  load()
  // Loading trims but keeps duplicates; the next add removes both old copies.
  expect(words.value).toEqual(['AB1', 'C2', 'AB1'])
  add(' AB1 ')
  expect(stored()).toBe('AB1\nC2')
  add('  ')
  // Words are compared with their case, so "ab1" and "AB1" both stay.
  add('ab1')
  expect(stored()).toBe('ab1\nAB1\nC2')

  for (const word of '1 2 3 4 5 6 7 8'.split(' ')) add(word)
  // Eight more words make eleven, so the oldest, C2, drops out.
  expect(words.value).toEqual('8 7 6 5 4 3 2 1 ab1 AB1'.split(' '))
  add('5')
  expect(words.value).toHaveLength(10)
  remove('ab1')
  load()
  expect(words.value).toEqual('5 8 7 6 4 3 2 1 AB1'.split(' '))
  clear()
  expect(stored()).toBe('')
  load()
  expect(words.value).toEqual([])
})
