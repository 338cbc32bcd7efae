/*
 * Turns API records into rows of ready texts for the merchant's statistics: orders, the documents
 * of an order, and members of the shop. The three builders are independent of each other and fetch
 * nothing. Codes that have no label here lead to an empty text or a missing tag instead of an
 * error, so a row can still be shown. Texts are translated when a row is built, so rows must be
 * built anew to follow a change of language.
 */
import type { OrderDocumentStatus, OrderDocumentType } from '@/api/contracts'
import type { SubAccountStats } from '@/api/dealer-stats'
import type { DealerOrderDetail, DealerOrderListItem } from '@/api/orders'
import { DEALER_MEMBER_POSITIONS, dealerWord } from '@/composables/texts/dealer-words'
import { formatReplyDuration } from '@/composables/texts/reply-duration'
import { translate, type MessageKey } from '@/locale/locale'
import { dateTimeText } from '@/stores/time-texts'
import { formatMoney } from '@/utils/money-format'
import { joinNonEmpty } from '@/utils/text'

export interface StatsOrderRow {
  id: number
  cover: string
  title: string
  orderNo: string
  /** "" when the record's cannot be read. */
  time: string
  /**
   * The amount in the order's own currency, already formatted.
   */
  price: string
}

export const buildStatsOrderRow = (order: DealerOrderListItem): StatsOrderRow => ({
  id: order.id,
  cover: order.coverImage,
  title: order.title,
  orderNo: order.orderNo,
  time: dateTimeText(order.createdAt),
  price: formatMoney(order.amount, order.currency),
})

/** Others, of a later version, have no name. */
const DOC_TYPE_LABELS: Readonly<Partial<Record<OrderDocumentType, MessageKey>>> = {
  CONTRACT: 'enum.docType.CONTRACT',
  INVOICE: 'enum.docType.INVOICE',
  DEALER_CONTRACT: 'enum.docType.DEALER_CONTRACT',
}

/** Others have no tag. */
const SIGN_STATUS_LABELS: Readonly<
  Partial<Record<OrderDocumentStatus, { labelKey: MessageKey; tone: string }>>
> = {
  unsigned: { labelKey: 'enum.contractSign.PENDING', tone: 'closed' },
  signed: { labelKey: 'enum.contractSign.SIGNED', tone: 'active' },
}

export interface StatsContractRow {
  /** "" for a document that this version does not know. */
  title: string
  contractNo: string
  price: string
  /**
   * Missing when the document's state has no label, as with "voided" or "uploaded".
   */
  status?: { text: string; tone: string }
}

/** The documents of an order, each with the sum that it states: the dealer has no part in the freight. */
export const buildStatsContractRows = ({
  documents,
  amount,
  logisticsFee,
  currency,
}: Pick<DealerOrderDetail, 'amount' | 'logisticsFee' | 'currency'> & {
  documents: readonly {
    documentType: OrderDocumentType
    contractNo: string
    status: OrderDocumentStatus
    /**
     * In yuan whatever the order's currency; 0 means that the document states no such sum.
     */
    priceCny: number
  }[]
}): StatsContractRow[] =>
  documents.map(({ documentType, contractNo, status, priceCny }) => {
    // May be undefined, which is then passed on as the row's status.
    const label = SIGN_STATUS_LABELS[status]
    // Used only when the document has no sum in yuan. The freight is taken off for the dealer's
    // contract alone: an amount of 19768 with a freight of 768 gives 19000 there and 19768 on an
    // invoice. Both figures must be in the order's currency, as the result is formatted with it.
    const sum = documentType === 'DEALER_CONTRACT' ? amount - logisticsFee : amount
    return {
      title: translate(DOC_TYPE_LABELS[documentType] ?? ''),
      contractNo,
      price: priceCny ? formatMoney(priceCny, 'CNY') : formatMoney(sum, currency),
      status: label && { text: translate(label.labelKey), tone: label.tone },
    }
  })

export interface StatsMemberRow {
  id: number
  name: string
  /**
   * Role and position joined by a dot, or the role alone when the position has no word.
   */
  about: string
  /** Without a value there are too few answers to tell. */
  figures: { label: string; value: string }[]
}

/**
 * The figures come in a fixed order, average reply times for 7 and 30 days first and then the
 * active conversations for the same spans; the test reads the first by its index.
 */
export function buildStatsMemberRow(member: SubAccountStats): StatsMemberRow {
  // Tests the type and not the truth of the value, because an average of 0 seconds is real and
  // must not look like a missing one.
  const reply = (seconds: number | null | undefined) =>
    typeof seconds === 'number' ? formatReplyDuration(seconds) : ''
  // Every role other than "main" is shown as a sub-account, also one that is not known here.
  const role = member.role === 'main' ? 'memberRoleMain' : 'memberRoleSub'
  return {
    id: member.memberUserId,
    name: member.nickname,
    about: joinNonEmpty(
      [translate(`merchantStats.${role}`), dealerWord(DEALER_MEMBER_POSITIONS, member.position)],
      ' · ',
    ),
    figures: [
      { label: translate('merchantStats.memberAvg7'), value: reply(member.avg7) },
      { label: translate('merchantStats.memberAvg30'), value: reply(member.avg30) },
      {
        label: translate('merchantStats.memberActive7'),
        value: String(member.activeConversations7),
      },
      {
        label: translate('merchantStats.memberActive30'),
        value: String(member.activeConversations30),
      },
    ],
  }
}
