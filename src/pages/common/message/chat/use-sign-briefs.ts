/*
 * Loads the signing state of each order that a contract card in the chat refers to, and offers it
 * as a map from order id to brief. The messages are read anew on every load, so refreshSignBriefs
 * also takes in cards that came later. Until the first load has succeeded the map is empty.
 */
import { computed } from 'vue'
import { mayPass } from '@/api/api-error'
import {
  DOC_TYPE_CONTRACT,
  DOC_TYPE_DEALER_CONTRACT,
  isDocSigned,
  loadDealerContractDocs,
  loadOrderDocRows,
  type OrderDocument,
} from '@/components/contract-sheet/order-documents'
import { reportMistake } from '@/composables/actions/report-mistake'
import { MSG_TYPE_CONTRACT_CARD } from '@/composables/chat/chat-card'
import type { ChatMessage } from '@/composables/chat/chat-message'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { askOrderSide } from '@/composables/messages/order-side'
import type { SignBrief } from './card-view'

function signBriefOf(documents: readonly OrderDocument[]): SignBrief {
  const isSigned = (type: OrderDocument['documentType']) =>
    documents.some(({ documentType, status }) => documentType === type && isDocSigned(status))
  return {
    dealerSigned: isSigned(DOC_TYPE_DEALER_CONTRACT),
    buyerSigned: isSigned(DOC_TYPE_CONTRACT),
  }
}

/** One that the user may not look into has none. */
async function readSignBrief(orderId: number): Promise<[number, SignBrief][]> {
  try {
    const documents = await askOrderSide(
      () => loadDealerContractDocs(orderId),
      () => loadOrderDocRows(orderId),
    )
    return [[orderId, signBriefOf(documents)]]
  } catch (error) {
    // Rethrowing makes the whole load fail, since Promise.all rejects with it. Any other error
    // costs only this order its brief: the empty list vanishes in flat().
    if (mayPass(error)) throw error
    reportMistake(error)
    return []
  }
}

/** Follows who has signed the contracts whose cards are in the chat: a card only knows how it was when it was sent. */
export function useSignBriefs(messages: () => readonly ChatMessage[]) {
  const { record, refresh } = useRecordLoader(
    async () => {
      const cards = messages().flatMap(({ card }) => card ?? [])
      const orderIds = cards
        .filter(({ kind }) => kind === MSG_TYPE_CONTRACT_CARD)
        .map(({ refId }) => refId)
      // Several cards may refer to one order, and the Set has it read once: cards for 12, 12 and
      // 15 lead to two reads.
      const briefs = await Promise.all([...new Set(orderIds)].map(readSignBrief))
      return new Map(briefs.flat())
    },
    { needs: 'user', untilAnswered: true },
  )
  const signBriefs = computed<ReadonlyMap<number, SignBrief>>(() => record.value ?? new Map())
  return { signBriefs, refreshSignBriefs: refresh }
}
