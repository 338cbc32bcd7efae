import { computed } from 'vue'
import {
  isVehicleOrderType,
  ORDER_ROLE_BUYER,
  ORDER_STATUS_PENDING_CONTRACT,
} from '@/api/order-status'
import { fetchBuyerOrder, fetchBuyerOrderTracking } from '@/api/orders'
import { summarizeOrderDocs } from '@/components/contract-sheet/contract-rows'
import { loadOrderDocRows } from '@/components/contract-sheet/order-documents'
import { buildTrackRows } from '@/components/detail-tracking/track-rows'
import { toOrderHeadCard } from '@/components/order-card/order-card-view'
import { ORDER_RELOADS, useOrderDetail } from '@/components/order-detail/use-order-detail'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { translate } from '@/locale/locale'
import { buildBuyerOrderBar } from './buyer-order-bar'
import { statusLineKey } from './status-line'

const NO_PLACE = { lat: 0, lng: 0 }

/** One of the buyer's orders, with its documents and the way it has come, which follow what others do. */
export function useBuyerOrderDetail(id: number) {
  const documents = useRecordLoader(async () => (id > 0 ? loadOrderDocRows(id) : []), ORDER_RELOADS)
  const { order, tracks, refresh, reload } = useOrderDetail(
    id,
    { fetchOrder: fetchBuyerOrder, fetchTracking: fetchBuyerOrderTracking },
    [documents],
  )

  /** Where it was last seen. */
  const place = computed(() => buildTrackRows(tracks.record.value ?? [])[0])

  const headCard = computed(
    () =>
      order.record.value && {
        ...toOrderHeadCard(order.record.value, ORDER_ROLE_BUYER),
        track: place.value?.place ?? NO_PLACE,
      },
  )

  /** What is to be known of the documents as a whole. */
  const docsTip = computed(() => {
    if (documents.failed.value) return translate('common.networkError')
    const shown = order.record.value
    const docs = documents.record.value
    if (!docs || !shown || !isVehicleOrderType(shown.orderType)) return ''
    return summarizeOrderDocs(docs).hasDocs ? '' : translate('buyerOrderDetail.docNone')
  })

  /** Whether he has signed is known with the documents. */
  const isUnsure = computed(
    () => order.record.value?.status === ORDER_STATUS_PENDING_CONTRACT && documents.loading.value,
  )

  /** What its state means for the buyer. */
  const stateLine = computed(() => {
    const shown = order.record.value
    if (!shown) return { stateText: '' }
    // The line has its room.
    if (isUnsure.value) return { stateText: '\u00a0' }
    const key = statusLineKey(shown, documents.record.value ?? [])
    const isRefused = key === 'buyerOrderDetail.sub.PAYMENT_REVIEW_rejected'
    return { stateText: translate(key), stateWarns: isRefused }
  })

  const barActions = computed(() =>
    order.record.value && !isUnsure.value
      ? buildBuyerOrderBar(
          order.record.value,
          documents.record.value,
          place.value?.locatable === true,
        )
      : [],
  )

  return { order, documents, tracks, refresh, reload, headCard, stateLine, docsTip, barActions }
}
