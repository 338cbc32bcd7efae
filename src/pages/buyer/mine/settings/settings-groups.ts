/*
 * Describes the settings as data: titled groups of rows, where a row with a path opens a page and
 * one without shows a value. The keys of the value rows are exported constants, so other code can
 * tell which value belongs where.
 */
import type { MessageKey } from '@/locale/locale'
import {
  LEGAL_DOC_PRIVACY,
  LEGAL_DOC_TERMS,
  PAGE_ACCOUNT_DELETE,
  PAGE_LEGAL,
} from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'

export const SETTINGS_ROW_EMAIL = 'email'
export const SETTINGS_ROW_VERSION = 'version'

interface SettingsRow {
  key: string
  /**
   * A key and not the text itself, since the groups are built once, when the module loads; a
   * translated text would keep the language of that moment.
   */
  labelKey: MessageKey
  /** The page that it opens; the others show a value. */
  path?: string
}

interface SettingsGroup {
  titleKey: MessageKey
  rows: readonly SettingsRow[]
}

/**
 * The terms and the policy share one page and differ in the doc parameter. A new row without a
 * path needs a value from whoever shows it.
 */
export const SETTINGS_GROUPS: readonly SettingsGroup[] = [
  {
    titleKey: 'buyerMineSettings.groupAccount',
    rows: [
      { key: SETTINGS_ROW_EMAIL, labelKey: 'common.email' },
      {
        key: 'password',
        labelKey: 'buyerMineSettings.password',
        path: pageUrl('/pages/common/password/password'),
      },
      {
        key: 'blocked',
        labelKey: 'common.blocklist',
        path: pageUrl('/pages/common/blocked-users/blocked-users'),
      },
      { key: 'deleteAccount', labelKey: 'common.deleteAccount', path: PAGE_ACCOUNT_DELETE },
    ],
  },
  {
    titleKey: 'buyerMineSettings.groupGeneral',
    rows: [
      {
        key: 'storage',
        labelKey: 'buyerMineSettings.storage',
        path: pageUrl('/pages/buyer/mine/storage/storage'),
      },
    ],
  },
  {
    titleKey: 'buyerMineSettings.groupAbout',
    rows: [
      { key: SETTINGS_ROW_VERSION, labelKey: 'buyerMineSettings.version' },
      {
        key: 'terms',
        labelKey: 'common.terms',
        path: pageUrl(PAGE_LEGAL, { doc: LEGAL_DOC_TERMS }),
      },
      {
        key: 'policy',
        labelKey: 'common.privacyPolicy',
        path: pageUrl(PAGE_LEGAL, { doc: LEGAL_DOC_PRIVACY }),
      },
    ],
  },
]
