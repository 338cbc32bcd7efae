import { expect, test } from 'vitest'
import { CHINESE_ONLY } from './locale'
import en from './messages/en.json'
import ru from './messages/ru.json'
import zh from './messages/zh.json'

type Messages = Record<string, string>
const placeholders = (text: string) => [...new Set(text.match(/\{\d\}/g))].sort().join('')

test.each<[string, Messages]>([
  ['English', en],
  ['Russian', ru],
])('the %s table has the keys of the Chinese one, with their placeholders', (_, table) => {
  expect(Object.keys({ ...CHINESE_ONLY, ...table }).sort()).toEqual(Object.keys(zh).sort())
  const differing = Object.entries<string>(zh).filter(
    ([key, text]) => placeholders(text) !== placeholders(table[key] ?? CHINESE_ONLY[key]!),
  )
  expect(differing).toEqual([])
})

test('texts are one line each, and what only Chinese has is the Chinese text', () => {
  const texts = [zh, en, ru].flatMap((table) => Object.entries<string>(table))
  expect(texts.filter(([, text]) => !text || text.includes('\n'))).toEqual([])
  expect(zh).toMatchObject(CHINESE_ONLY)
})

test('every key that the code names has a text', () => {
  const files = import.meta.glob<string>(['../**/*.{ts,vue}', '!../**/*.test.ts'], {
    query: '?raw',
    import: 'default',
    eager: true,
  })
  const named = /\b(?:translate\(\s*|(?:labelKey|titleKey|textKey): )'(\w+\.[^']+)'/g
  const keys = Object.values(files).flatMap((code) =>
    [...code.matchAll(named)].map(([, key]) => key!),
  )
  expect(keys).toContain('common.networkError')
  expect(keys.filter((key) => !(key in zh))).toEqual([])
})
