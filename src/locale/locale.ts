import { shallowRef, type ShallowRef } from 'vue'
import { setDocumentLanguage } from '@/platform/app-address'
import type zh from './messages/zh.json'

export const LOCALE_ZH = 'zh'
export const LOCALE_EN = 'en'
export const LOCALE_RU = 'ru'
export const SUPPORTED_LOCALES = [LOCALE_ZH, LOCALE_EN, LOCALE_RU] as const
export type Locale = (typeof SUPPORTED_LOCALES)[number]

/** Storage key of the language that the user chose. */
export const STORAGE_KEY_LOCALE = 'velmor.locale'

/** The name of a text; the empty name stands for the empty text. */
export type MessageKey = keyof typeof zh | ''

type Messages = Readonly<Partial<Record<MessageKey, string>>>

/** Only the table of the language in use is loaded. */
const loadTable: Record<Locale, () => Promise<{ default: Messages }>> = {
  zh: () => import('./messages/zh.json'),
  en: () => import('./messages/en.json'),
  ru: () => import('./messages/ru.json'),
}

/** Texts that exist in Chinese alone and show so in every language. */
export const CHINESE_ONLY: Messages = {
  'merchantOrderDetail.signWaitSeal': '我方签字件已交，等待对方与平台盖章生效',
}

const locale = shallowRef<Locale>(LOCALE_ZH)
const NO_TEXTS: Messages = {}
const messages = shallowRef(NO_TEXTS)
let wantedLocale: Locale = LOCALE_ZH

/** The language of the user interface; `setLocale` changes it. */
export const currentLocale: Readonly<ShallowRef<Locale>> = locale

/**
 * Switches the language as soon as its texts are there. False when they did not come or another language was asked
 * for meanwhile; the language in use then stays. What changes along with it does so in the same moment, so that screens
 * load anew only once.
 */
export async function setLocale(wanted: Locale, alongWithIt?: () => void): Promise<boolean> {
  wantedLocale = wanted
  // Nothing is drawn before the first texts, but calls are made, and are to be answered in their language.
  if (messages.value === NO_TEXTS) locale.value = wanted
  try {
    const table = await loadTable[wanted]()
    if (wantedLocale !== wanted) return false
    messages.value = table.default
    locale.value = wanted
    alongWithIt?.()
    setDocumentLanguage(wanted)
    return true
  } catch {
    return false
  }
}

/** The language that a tag such as "zh-Hans-CN" names, "" when it is none of the app's. */
export function normalizeLocale(tag: string): Locale | '' {
  const language = tag.trim().toLowerCase().split('-')[0]
  return SUPPORTED_LOCALES.find((supported) => supported === language) ?? ''
}

/**
 * The text of a key in the current language, with "{0}", "{1}" … filled from the arguments. What is computed from it
 * follows a change of language.
 */
export function translate(key: MessageKey, args: readonly (string | number)[] = []): string {
  const text = messages.value[key] ?? CHINESE_ONLY[key] ?? key
  return args.reduce<string>(
    (filled, arg, index) => filled.replaceAll(`{${index}}`, () => String(arg)),
    text,
  )
}

/** The texts of several keys, in their order. */
export function translateList(keys: readonly MessageKey[]): string[] {
  return keys.map((key) => translate(key))
}
