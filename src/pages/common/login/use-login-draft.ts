import { onScopeDispose, watch, type Ref } from 'vue'
import { readText, removeText, writeText } from '@/platform/storage'
import { readJsonRecord } from '@/utils/json-record'
import { msSince } from '@/utils/ms-since'

const STORAGE_KEY_LOGIN_DRAFT = 'velmor.loginDraft'
/** A code that was sent holds no longer. */
const MAX_AGE_MS = 10 * 60_000

type Draft = Record<string, unknown> & { savedAt?: number }

function readDraft(): Draft {
  const draft = readJsonRecord<Draft>(readText(STORAGE_KEY_LOGIN_DRAFT)) ?? {}
  return msSince(draft.savedAt ?? 0) < MAX_AGE_MS ? draft : {}
}

/**
 * Keeps what was filled in until the page is left: a phone that is short of memory throws the page away while its user
 * looks up the code in another app. Passwords and codes do not belong in it.
 */
export function useLoginDraft(parts: Readonly<Record<string, Ref>>): void {
  const kept = readDraft()
  for (const [name, part] of Object.entries(parts)) part.value = kept[name] ?? part.value

  watch(Object.values(parts), () => {
    const values = Object.entries(parts).map(([name, part]) => [name, part.value])
    const draft = { ...Object.fromEntries(values), savedAt: Date.now() }
    writeText(STORAGE_KEY_LOGIN_DRAFT, JSON.stringify(draft))
  })
  onScopeDispose(() => removeText(STORAGE_KEY_LOGIN_DRAFT))
}
