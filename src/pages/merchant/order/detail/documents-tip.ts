import type { DealerOrderDetail } from '@/api/orders'
import { summarizeOrderDocs } from '@/components/contract-sheet/contract-rows'
import type { MessageKey } from '@/locale/locale'

/** What its dealer is to know of the documents of an order as a whole. */
export function documentsTipKey({
  documents,
}: Pick<DealerOrderDetail, 'documents'>): MessageKey | '' {
  const { hasDocs, dealerUnsigned, buyerUnsigned, anySigned } = summarizeOrderDocs(documents)
  if (!hasDocs) return 'merchantOrderDetail.docNone'
  if (buyerUnsigned && !dealerUnsigned) return 'merchantOrderDetail.signWaitBuyer'
  // Those of a cancelled order are void: nobody waits for them.
  const isHandedIn = documents.some(({ status }) => status === 'uploaded')
  return dealerUnsigned || anySigned || !isHandedIn ? '' : 'merchantOrderDetail.signWaitSeal'
}
