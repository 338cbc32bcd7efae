import { expect, test, vi } from 'vitest'
import { writeText } from '@/platform/storage'
import { pickLaunchLocale } from './launch-locale'
import { currentLocale, STORAGE_KEY_LOCALE, translate } from './locale'

const tags = vi.hoisted(() => ({ app: [''], system: '' }))
vi.mock('@/platform/device/app-info', () => ({ appInfo: () => ({ languages: tags.app }) }))
vi.mock('@/platform/device/device-info', () => ({ deviceInfo: () => ({ language: tags.system }) }))

test.each([
  ['ru', ['en-GB'], 'zh-CN', 'ru', 'Отмена'],
  ['fr', ['en-GB'], 'zh-CN', 'en', 'Cancel'],
  ['', ['kk-KZ', 'ru-KZ', 'en'], 'kk-KZ', 'ru', 'Отмена'],
  ['', ['de'], 'ru-RU', 'ru', 'Отмена'],
  ['', ['kk-KZ', 'en'], 'kk-KZ', 'ru', 'Отмена'],
  ['', ['ar-AE', 'en-AE', 'zh-CN'], 'ar-AE', 'en', 'Cancel'],
  ['', ['tr'], 'tr-TR', 'en', 'Cancel'],
  ['', ['tr'], 'UZ', 'ru', 'Отмена'],
  ['', [], '', 'zh', '取消'],
])('chosen "%s", app %s, system %s: %s', async (chosen, app, system, locale, text) => {
  writeText(STORAGE_KEY_LOCALE, chosen)
  Object.assign(tags, { app, system })
  await pickLaunchLocale()
  expect([currentLocale.value, translate('common.cancel')]).toEqual([locale, text])
})
