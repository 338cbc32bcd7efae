import { shallowRef } from 'vue'
import { quietly } from '@/api/error-toast'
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
import { isDealerAccount } from '@/stores/session'
import type { SignBrief } from './card-view'

function signBriefOf(documents: readonly OrderDocument[]): SignBrief {
  const isSigned = (type: OrderDocument['documentType']) =>
    documents.some(({ documentType, status }) => documentType === type && isDocSigned(status))
  return {
    dealerSigned: isSigned(DOC_TYPE_DEALER_CONTRACT),
    buyerSigned: isSigned(DOC_TYPE_CONTRACT),
  }
}

/** Follows who has signed the contracts whose cards are in the chat: a card only knows how it was when it was sent. */
export function useSignBriefs(messages: () => readonly ChatMessage[]) {
  const signBriefs = shallowRef<ReadonlyMap<number, SignBrief>>(new Map())

  async function refreshSignBriefs(): Promise<void> {
    const cards = messages().flatMap(({ card }) => card ?? [])
    const orderIds = cards
      .filter(({ kind }) => kind === MSG_TYPE_CONTRACT_CARD)
      .map(({ refId }) => refId)
    const loadDocuments = isDealerAccount.value ? loadDealerContractDocs : loadOrderDocRows
    for (const orderId of new Set(orderIds)) {
      try {
        const brief = signBriefOf(await quietly(() => loadDocuments(orderId)))
        signBriefs.value = new Map(signBriefs.value).set(orderId, brief)
      } catch (error) {
        // The last known state stays.
        reportMistake(error)
      }
    }
  }

  return { signBriefs, refreshSignBriefs }
}
