import { reactive, ref } from 'vue'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'

/** Opens the payment sheet: `const { openPay, paySheet } = usePayOpener()` with `<pay-sheet v-bind="paySheet" />`. */
export function usePayOpener() {
  const show = ref(false)
  const paymentId = ref(0)

  /** Shows a payment; an order that has none yet, with the id 0, says so. */
  function openPay(id: number): void {
    if (id <= 0) return showToast(translate('common.apiPending'))
    paymentId.value = id
    show.value = true
  }

  function onClose(): void {
    show.value = false
  }

  return { openPay, paySheet: reactive({ show, paymentId, onClose }) }
}
