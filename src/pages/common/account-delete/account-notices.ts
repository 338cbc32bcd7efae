import type { AccountCancelCheck } from '@/api/account'
import { translate, type MessageKey } from '@/locale/locale'

export const ACCOUNT_TYPE_FOREIGN_BUYER = 'foreign_buyer'
export const ACCOUNT_TYPE_DEALER = 'dealer'

export interface AccountNoticeItem {
  key: string
  /** The name of a kit icon. */
  icon: string
  textKey: MessageKey
}

/** What the deletion does to an account of the type. */
export function accountNotices(accountType: string): AccountNoticeItem[] {
  const isBuyer = accountType === ACCOUNT_TYPE_FOREIGN_BUYER
  const owner = accountType === ACCOUNT_TYPE_DEALER ? 'Shop' : 'Staff'
  return [
    { key: 'data', icon: 'info', textKey: 'commonAccountDelete.noticeData' },
    { key: 'order', icon: 'ordered-list', textKey: 'commonAccountDelete.noticeOrder' },
    {
      key: 'again',
      icon: 'refresh',
      textKey: `commonAccountDelete.noticeReregister${isBuyer ? 'Email' : 'Phone'}`,
    },
    {
      key: 'impact',
      icon: isBuyer ? 'location' : 'store',
      textKey: `commonAccountDelete.noticeContent${isBuyer ? 'Buyer' : owner}`,
    },
  ]
}

/** What is asked last: only a dealer has a shop to lose. */
export const confirmKey = (accountType = ''): MessageKey =>
  accountType === ACCOUNT_TYPE_DEALER
    ? 'commonAccountDelete.confirmMsg'
    : 'commonAccountDelete.confirmMsgWithoutShop'

/** How many orders stand against the deletion; those of the sub-accounts first. */
export function blockedText({ blockers, subAccountBlockers }: AccountCancelCheck): string {
  if (subAccountBlockers.length > 0)
    return translate('commonAccountDelete.blockedSubOrders', [subAccountBlockers.length])
  return blockers.length > 0
    ? translate('commonAccountDelete.blockedOrders', [blockers.length])
    : ''
}
