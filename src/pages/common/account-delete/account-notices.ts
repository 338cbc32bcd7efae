export const ACCOUNT_TYPE_FOREIGN_BUYER = 'foreign_buyer'
export const ACCOUNT_TYPE_DEALER = 'dealer'

export interface AccountNoticeItem {
  key: string
  /** The name of a kit icon. */
  icon: string
  textKey: string
}

/** What the deletion does to an account of the type. */
export function accountNotices(accountType: string): AccountNoticeItem[] {
  const isBuyer = accountType === ACCOUNT_TYPE_FOREIGN_BUYER
  const notice = (key: string, icon: string, text: string) => {
    return { key, icon, textKey: `commonAccountDelete.notice${text}` }
  }
  return [
    notice('data', 'info', 'Data'),
    notice('order', 'ordered-list', 'Order'),
    notice('again', 'refresh', isBuyer ? 'ReregisterEmail' : 'ReregisterPhone'),
    notice('impact', isBuyer ? 'location' : 'store', isBuyer ? 'ContentBuyer' : 'ContentShop'),
  ]
}
