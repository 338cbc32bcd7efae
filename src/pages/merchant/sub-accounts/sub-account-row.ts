import type { SubAccount } from '@/api/sub-accounts'
import { DEALER_MEMBER_POSITIONS, dealerWord } from '@/composables/texts/dealer-words'
import { PERMISSION_NAMES } from '@/composables/texts/permission-text'
import { formatReplyDuration } from '@/composables/texts/reply-duration'
import { translate } from '@/locale/locale'
import { joinNonEmpty } from '@/utils/text'
import { SUBACCOUNT_PERMISSIONS } from './permissions'

/** One of the staff, as the owner of the shop sees them. */
export interface SubAccountRow {
  /** The name, or the number of who has not given one. */
  title: string
  /** Number and position. */
  about: string
  enabled: boolean
  /** In the order in which they are granted, not that of the record. */
  permissionTexts: string[]
  /** How fast the person answers; "" while too few answers tell. */
  replyText: string
}

function replyText(account: SubAccount): string {
  const { replyDataSufficient, replyAvgSeconds, replySampleCount } = account
  if (!replyDataSufficient || typeof replyAvgSeconds !== 'number') return ''
  return translate('merchantSubAccounts.replyLabel', [
    formatReplyDuration(replyAvgSeconds),
    replySampleCount,
  ])
}

export function toSubAccountRow(account: SubAccount): SubAccountRow {
  const { nickname, phone, position, permissions, status } = account
  const granted = SUBACCOUNT_PERMISSIONS.filter(({ value }) => permissions.includes(value))
  return {
    title: nickname || phone,
    about: joinNonEmpty([phone, dealerWord(DEALER_MEMBER_POSITIONS, position)], ' · '),
    enabled: status === 1,
    permissionTexts: granted.map(({ value }) => translate(PERMISSION_NAMES[value])),
    replyText: replyText(account),
  }
}
