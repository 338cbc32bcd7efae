import { computed } from 'vue'
import { expect, test } from 'vitest'
import {
  currentLocale,
  normalizeLocale,
  setLocale,
  translate,
  translateList,
  type MessageKey,
} from './locale'

test.each([
  ['zh-Hans-CN', 'zh'],
  [' EN-us ', 'en'],
  ['RU', 'ru'],
  ['zh_CN', ''],
  ['de-DE', ''],
  ['  ', ''],
  ['', ''],
])('the tag "%s" names "%s"', (tag, locale) => {
  expect(normalizeLocale(tag)).toBe(locale)
})

test.each([
  ['common.galleryIndex', ['2', '9'], '2 / 9', '2 / 9', '2 / 9'],
  ['common.time.dateMD', ['3', '7'], '3月7日', '3/7', '7.3'],
  ['no.such {0}', ['key'], 'no.such key', 'no.such key', 'no.such key'],
])('%s with %j', async (key, args, zh, en, ru) => {
  const texts = []
  for (const locale of ['zh', 'en', 'ru'] as const) {
    expect(await setLocale(locale)).toBe(true)
    texts.push(translate(key as MessageKey, args))
  }
  expect(texts).toEqual([zh, en, ru])
})

test('a text that exists in Chinese alone shows in every language', async () => {
  await setLocale('ru')
  expect(translate('merchantOrderDetail.signWaitSeal')).toMatch(/^我方签字件/)
})

test.each([
  ['{0} of {1}', undefined, '{0} of {1}'],
  ['{0} of {1}', [], '{0} of {1}'],
  ['{0} of {1}', ['2'], '2 of {1}'],
  ['{0} and {0}', ['2', 'ignored'], '2 and 2'],
  ['{0} of {1}', ['{1}', '9'], '9 of 9'],
  ['{0}', ['{0}'], '{0}'],
  ['{0}', ["$& $' $1"], "$& $' $1"],
])('"%s" filled with %j', (text, args, filled) => {
  expect(translate(text as MessageKey, args)).toBe(filled)
})

test('texts that are shown follow a change of language, and of two changes the last counts', async () => {
  await setLocale('en')
  const shown = computed(() => translateList(['common.confirm', 'common.cancel']))
  expect(shown.value).toEqual(['Confirm', 'Cancel'])

  const first = setLocale('ru')
  expect(currentLocale.value).toBe('en')
  expect(await Promise.all([first, setLocale('zh')])).toEqual([false, true])
  expect([currentLocale.value, ...shown.value]).toEqual(['zh', '确定', '取消'])
})
