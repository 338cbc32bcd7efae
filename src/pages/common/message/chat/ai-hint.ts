import type { MessageKey } from '@/locale/locale'
import { readJsonRecord } from '@/utils/json-record'

/** What the assistant adds to a message for its reader. */
export interface AiHintView {
  /** Names the language of the message; the empty key for one that the app does not know. */
  langKey: MessageKey
  translation: string
  /** Replies to choose from. */
  suggestions: readonly string[]
}

const LANG_KEYS: Readonly<Record<string, MessageKey>> = {
  zh: 'locale.zh',
  en: 'locale.en',
  ru: 'locale.ru',
}

const isText = (value: unknown): value is string => typeof value === 'string' && value !== ''

/** The hint that a message carries, for who cannot reply without suggestions; undefined when there is nothing to show. */
export function parseAiHint(text: string, canReply = true): AiHintView | undefined {
  const { generated_at, detected_lang, translation, suggestions } = readJsonRecord(text) ?? {}
  if (!generated_at) return undefined
  const hint = {
    langKey: LANG_KEYS[String(detected_lang)] ?? '',
    translation: isText(translation) ? translation : '',
    suggestions: canReply && Array.isArray(suggestions) ? suggestions.filter(isText) : [],
  }
  return hint.translation || hint.suggestions.length > 0 ? hint : undefined
}
