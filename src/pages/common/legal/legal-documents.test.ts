/*
 * Ties the legal documents to the English messages: the keys they produce must equal the legal
 * keys there, in the same order.
 */
import { expect, test } from 'vitest'
import messages from '@/locale/messages/en.json'
import { LEGAL_DOCS } from './legal-documents'

test('the documents show every legal text, each once and in its order', () => {
  // A section without a description gives an empty key, which the filter drops.
  const shown = LEGAL_DOCS.flatMap(({ updatedKey, introKey, sections }) => [
    updatedKey,
    introKey,
    ...sections.flatMap(({ titleKey, descKey, itemKeys }) => [titleKey, descKey, ...itemKeys]),
  ]).filter(Boolean)
  expect(shown).toEqual(Object.keys(messages).filter((key) => key.startsWith('legal.')))
})
