import { computed, watch } from 'vue'
import { quietly } from '@/api/error-toast'
import { fetchPayeeBankAccount, fetchPaymentOrder, setPaymentChannel } from '@/api/payments'
import { useActions } from '@/composables/actions/use-actions'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale } from '@/locale/locale'
import { useOrderStatusPoller } from '../order-card/use-order-status-poller'
import { useProofUpload } from '../proof-upload/use-proof-upload'
import { isPaymentClosed, type PaymentView } from './payment-view'

/**
 * A payment and the account for it. Of one that is `held` already, an account that cannot be read anew stays as it is: its
 * buyer may be copying it.
 */
export async function loadPaymentView(paymentId: number, held?: PaymentView): Promise<PaymentView> {
  const payment = await fetchPaymentOrder(paymentId)
  const { currency } = payment
  if (!currency) return { ...payment, bank: null }
  const readBank = () => fetchPayeeBankAccount({ currency })
  const bank = await (held ? quietly(readBank) : readBank()).catch(() =>
    held?.currency === currency ? held.bank : undefined,
  )
  return { ...payment, bank }
}

/** The payment that a sheet shows, and what its buyer does about it. */
export function usePaySheet(paymentId: () => number, shown: () => boolean) {
  const { record, loading, failed, load, refresh } = useRecordLoader(
    // Whoever asks for it by a tap is told when the account does not come.
    (): Promise<PaymentView> =>
      loadPaymentView(paymentId(), loading.value ? undefined : payment.value),
    { needs: 'user', reloadOn: [currentLocale] },
  )
  const payment = computed(() => (record.value?.id === paymentId() ? record.value : undefined))

  // What is held shows at once, and is read anew behind that: it may be paid or void by now.
  watch(
    [shown, paymentId],
    () => {
      if (shown() && paymentId() > 0) void (payment.value ? refresh() : load())
    },
    { immediate: true },
  )

  // The seller may change the price, and the platform looks at the receipts, while the buyer is at his bank.
  useOrderStatusPoller(
    () => (payment.value && !isPaymentClosed(payment.value) ? payment.value.status : ''),
    refresh,
    shown,
  )

  const { busy: choosing, chooseChannel } = useActions({
    async chooseChannel(channel: string) {
      // A refusal, too, tells that the payment is no longer what the sheet shows.
      await setPaymentChannel(paymentId(), { channel }).finally(refresh)
    },
  })

  return {
    loader: { record: payment, loading, failed, load },
    receipts: useProofUpload(() => payment.value, refresh),
    choosing,
    chooseChannel,
  }
}
