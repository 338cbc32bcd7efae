/*
 * Checks the text storage against the browser's real localStorage and against the in-memory map
 * that stands in when that is full or blocked. Clearing localStorage does not empty the map, so a
 * test removes what it wrote.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, removeText, storageInfo, writeText } from './storage'

beforeEach(() => localStorage.clear())
afterEach(() => vi.restoreAllMocks())

test('keeps texts, and tells what they take', () => {
  expect(readText('a')).toBe('')
  expect(writeText('a', 'цена')).toBe(true)
  expect(readText('a')).toBe('цена')
  // Keys count too: one unit for the key and four for the word make 5, although the word takes 8
  // bytes in UTF-8.
  expect(storageInfo()).toEqual({ keys: ['a'], currentSize: 5 / 1024, limitSize: 5120 })
  removeText('a')
  expect(storageInfo().keys).toEqual([])
})

test('full storage: the new text lasts for the run, the replaced one does not come back', () => {
  writeText('token', 'old')
  // Six million units exceed the 5,242,880 there are, so setItem throws.
  expect(writeText('token', 'x'.repeat(6_000_000))).toBe(false)
  expect(readText('token')).toHaveLength(6_000_000)
  expect(localStorage.getItem('token')).toBeNull()
  expect(storageInfo().keys).toEqual(['token'])

  expect(writeText('token', 'new')).toBe(true)
  expect(readText('token')).toBe('new')
  removeText('token')
  expect(readText('token')).toBe('')
})

test('blocked storage serves the run', () => {
  vi.spyOn(window, 'localStorage', 'get').mockImplementation(() => {
    throw new DOMException('blocked', 'SecurityError')
  })
  expect(writeText('language', 'ru')).toBe(false)
  expect(readText('language')).toBe('ru')
  expect(storageInfo().keys).toEqual(['language'])
  removeText('language')
  expect(readText('language')).toBe('')
})
