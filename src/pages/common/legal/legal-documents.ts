import type { MessageKey } from '@/locale/locale'
import { LEGAL_DOC_PRIVACY, LEGAL_DOC_TERMS } from '@/utils/page-paths'

export interface LegalSection {
  titleKey: MessageKey
  /** "" when the section has none. */
  descKey: MessageKey
  itemKeys: MessageKey[]
}

export interface LegalDocument {
  key: string
  titleKey: MessageKey
  updatedKey: MessageKey
  introKey: MessageKey
  sections: LegalSection[]
}

/**
 * The sections of a document by what stands under their titles: a description or none, and the number of items. A test
 * sees to it that the texts exist.
 */
const sectionsOf = (prefix: string, contents: [hasDesc: boolean, items: number][]) =>
  contents.map(([hasDesc, items], index): LegalSection => {
    const section = `${prefix}${index + 1}`
    const key = (part: string) => `${section}${part}` as MessageKey
    return {
      titleKey: key('Title'),
      descKey: hasDesc ? key('Desc') : '',
      itemKeys: Array.from({ length: items }, (_, item) => key(`Item${item + 1}`)),
    }
  })

const PRIVACY_SECTIONS = sectionsOf('legal.privacySection', [
  [true, 4],
  [true, 4],
  [true, 0],
  [true, 4],
  [true, 5],
  [true, 0],
  [true, 0],
  [true, 2],
  [true, 4],
])

const TERMS_SECTIONS = sectionsOf('legal.termsSection', [
  [true, 0],
  [false, 4],
  [false, 4],
  [false, 3],
  [false, 3],
  [true, 0],
  [true, 0],
  [true, 0],
  [true, 0],
  [true, 2],
])

/** The first one shows where an unknown one is asked for. */
export const LEGAL_DOCS: readonly [LegalDocument, ...LegalDocument[]] = [
  {
    key: LEGAL_DOC_PRIVACY,
    titleKey: 'common.privacyPolicy',
    updatedKey: 'legal.privacyLastUpdated',
    introKey: 'legal.privacyIntro',
    sections: PRIVACY_SECTIONS,
  },
  {
    key: LEGAL_DOC_TERMS,
    titleKey: 'common.terms',
    updatedKey: 'legal.termsLastUpdated',
    introKey: 'legal.termsIntro',
    sections: TERMS_SECTIONS,
  },
]
