/*
 * Plays a series of answers to saves through sendVersion, then asks isUnsaved whether a text
 * differs from any version still kept.
 */
import { expect, test } from 'vitest'
import { ApiError, NETWORK_ERROR_CODE } from '@/api/api-error'
import { isUnsaved, sendVersion } from './form-versions'

const SAVED = undefined
const LOST = NETWORK_ERROR_CODE
/**
 * Unlike a lost reply, this code makes sendVersion take the sent form out of the versions again.
 */
const REFUSED = 430

test.each<[string, (number | undefined)[], string, boolean]>([
  ['nothing', [], 'old', false],
  ['a save', [SAVED], 'new', false],
  ['a save, and the old text again', [SAVED], 'old', true],
  ['a lost reply', [LOST], 'new', true],
  ['a lost reply, and the old text again', [LOST], 'old', true],
  ['a lost reply and a save', [LOST, SAVED], 'new', false],
  ['a refusal, and the old text again', [REFUSED], 'old', false],
  ['a lost reply and a refusal, and the old text again', [LOST, REFUSED], 'old', true],
])('after %s, a form has changes to lose or not', async (_, answers, text, expected) => {
  const versions = [{ text: 'old' }]
  // Each round sends a new object, since a refused form is looked up by identity: after LOST and
  // REFUSED the versions are "old" and the first "new".
  for (const code of answers)
    await sendVersion({ text: 'new' }, versions, async () => {
      if (code) throw new ApiError(code, '')
    }).catch(() => {})
  expect(isUnsaved({ text }, versions)).toBe(expected)
})
