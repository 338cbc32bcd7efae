import { translate, type MessageKey } from '@/locale/locale'

const CODES = [
  'obscene',
  'illegal',
  'politics',
  'minor',
  'abuse',
  'clickbait',
  'false',
  'ad',
  'softAd',
  'offsite',
  'other',
] as const

interface ReportReason {
  code: string
  labelKey: MessageKey
  /** What exactly is reported with it. */
  hintKey: MessageKey
}

/** Why a post can be reported, in the order of the choice. */
export const REPORT_REASONS: readonly ReportReason[] = CODES.map((code) => ({
  code,
  labelKey: `enum.buyerForumReport.${code}`,
  hintKey: `buyerForumReport.hint.${code}`,
}))

/** The message that the operators get, in the language of who writes it. */
export const buildReport = (
  reason: string,
  description: string,
  post: { id: number; title: string },
) => ({
  subject: translate('buyerForumReport.subjectPrefix') + reason,
  content: [
    translate('buyerForumReport.fieldReason') + reason,
    translate('buyerForumReport.fieldDesc') + description,
    `${translate('buyerForumReport.fieldPost')}${post.id} · ${post.title}`,
  ].join('\n'),
  name: '',
  contact: '',
})
