import type { OrderRole } from '@/api/order-status'
import {
  neutralStatusLabelKey,
  orderStatusTone,
  type OrderTone,
} from '@/components/order-card/order-status-view'
import {
  CARD_LABEL_KEYS,
  MSG_TYPE_CONTRACT_CARD,
  MSG_TYPE_ORDER_CARD,
  MSG_TYPE_SERVICE_CARD,
  MSG_TYPE_VEHICLE_CARD,
  type CardSnapshot,
} from '@/composables/chat/chat-card'
import { currentLocale, translate } from '@/locale/locale'
import { formatPrice } from '@/stores/currency'
import { formatMoney } from '@/utils/money-format'
import { formatMileage } from '@/utils/number-format'
import { joinNonEmpty } from '@/utils/text'

/** Who has signed the contracts of an order. */
export interface SignBrief {
  dealerSigned: boolean
  buyerSigned: boolean
}

export interface SignMark {
  text: string
  ok: boolean
}

/** What the card of a message shows; texts may be "". */
export interface CardView {
  label: string
  title: string
  /** An object key or address. */
  cover: string
  subLine: string
  /** Of an order or a contract. */
  no: string
  amount: string
  /** A card that can be opened. */
  target: 'vehicle' | ''
  refId: number
  /** An order or a contract, drawn as a document. */
  isDoc: boolean
  statusText: string
  tone: OrderTone | ''
  signs: readonly SignMark[]
}

function vehicleCardSubLine({ brandName, seriesName, year, mileage }: CardSnapshot): string {
  const distance = formatMileage(mileage, currentLocale.value)
  return joinNonEmpty(
    [
      joinNonEmpty([brandName, seriesName], ' '),
      year > 0 ? translate('home.cardYearUsed', [year]) : '',
      distance && translate('common.mileageUnit', [distance]),
    ],
    ' · ',
  )
}

function cardAmountText({ amount, currency }: CardSnapshot): string {
  if (amount <= 0) return ''
  return currency ? formatMoney(amount, currency) : formatPrice(amount)
}

function signMarksOf(card: CardSnapshot, brief: SignBrief): SignMark[] {
  if (card.kind !== MSG_TYPE_CONTRACT_CARD) return []
  const parties = [
    ['commonMessageChat.signDealer', brief.dealerSigned],
    ['commonMessageChat.signBuyer', brief.buyerSigned],
  ] as const
  return parties.map(([party, ok]) => {
    const state = ok ? 'commonMessageChat.signed' : 'commonMessageChat.unsigned'
    return { text: `${translate(party)} ${translate(state)}`, ok }
  })
}

/**
 * @param role the side of the orders that the viewer is on
 * @param brief how the contracts stand now; without it, how they stood when the card was sent
 */
export function toCardView(card: CardSnapshot, role: OrderRole, brief: SignBrief = card): CardView {
  const isDoc = card.kind === MSG_TYPE_ORDER_CARD || card.kind === MSG_TYPE_CONTRACT_CARD
  const subLines = {
    [MSG_TYPE_VEHICLE_CARD]: vehicleCardSubLine(card),
    [MSG_TYPE_SERVICE_CARD]: card.description,
    [MSG_TYPE_ORDER_CARD]: '',
    [MSG_TYPE_CONTRACT_CARD]: '',
  }
  return {
    label: translate(CARD_LABEL_KEYS[card.kind]),
    title: card.title,
    cover: card.cover,
    subLine: subLines[card.kind],
    no: card.kind === MSG_TYPE_CONTRACT_CARD ? card.contractNo : card.orderNo,
    amount: cardAmountText(card),
    target: card.kind === MSG_TYPE_VEHICLE_CARD ? 'vehicle' : '',
    refId: card.refId,
    isDoc,
    statusText:
      card.kind === MSG_TYPE_ORDER_CARD && card.status
        ? translate(neutralStatusLabelKey(card.status, role, card.orderType))
        : '',
    tone: isDoc && card.status ? orderStatusTone(card.status, role) : '',
    signs: signMarksOf(card, brief),
  }
}
