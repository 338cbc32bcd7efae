/*
 * Holds the message tables to one another: English and Russian, with the texts that only Chinese
 * has filled in, must have exactly the Chinese keys and use the same placeholders.
 */
import { expect, test } from 'vitest'
import { CHINESE_ONLY } from './locale'
import en from './messages/en.json'
import ru from './messages/ru.json'
import zh from './messages/zh.json'

type Messages = Record<string, string>
const chineseOnly: Messages = CHINESE_ONLY
/**
 * Order and repetition do not count: "{1} of {0}, {1}" gives "{0}{1}", and a text without
 * placeholders gives "".
 */
const placeholders = (text: string) => [...new Set(text.match(/\{\d\}/g))].sort().join('')

test.each<[string, Messages]>([
  ['English', en],
  ['Russian', ru],
])('the %s table has the keys of the Chinese one, with their placeholders', (_, table) => {
  expect(Object.keys({ ...CHINESE_ONLY, ...table }).sort()).toEqual(Object.keys(zh).sort())
  const differing = Object.entries<string>(zh).filter(
    ([key, text]) => placeholders(text) !== placeholders(table[key] ?? chineseOnly[key]!),
  )
  expect(differing).toEqual([])
})

test('texts are one line each, and what only Chinese has is the Chinese text', () => {
  const texts = [zh, en, ru].flatMap((table) => Object.entries<string>(table))
  expect(texts.filter(([, text]) => !text || text.includes('\n'))).toEqual([])
  expect(zh).toMatchObject(CHINESE_ONLY)
})
