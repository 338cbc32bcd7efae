import { computed, ref } from 'vue'
import { fetchLogisticsOrigins } from '@/api/logistics'
import type { DealerOrderDetail, VehicleConfirmRequest } from '@/api/orders'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { currentLocale, type MessageKey } from '@/locale/locale'
import { parsePriceInput } from '@/utils/price-input'
import { goodsLines } from './merchant-goods'
import { repriceLockReason } from './reprice-lock'
import { useCertSlot } from './use-cert-slot'

/** What a dealer says of a car when confirming it: how it leaves, what it costs in the end, and its papers. */
export function useConfirmVehicleSheet(order: () => DealerOrderDetail) {
  const offline = ref(false)
  /** The code of the port of departure. */
  const port = ref('')
  const ports = useListLoader({
    // All at once: asked for by the page, a backend would give the first ones.
    fetchPage: () => fetchLogisticsOrigins(),
    toRows: (places) =>
      places.map(({ code, name, ancestors }) => ({
        value: code,
        label: name,
        sub: ancestors[0] ?? '',
      })),
    keyOf: ({ value }) => value,
    reloadOn: [currentLocale],
  })

  const price = ref('')
  /** The line that a new price is for, when there is only one and it can be changed. */
  const priceLine = computed(() => {
    const lines = goodsLines(order())
    return lines.length === 1 && !repriceLockReason(order()) ? lines[0] : undefined
  })
  const priceHintKey = computed((): MessageKey => {
    const lockReason = repriceLockReason(order())
    if (lockReason) return lockReason
    return goodsLines(order()).length > 1
      ? 'merchantOrderDetail.confirmVehiclePriceMulti'
      : 'merchantOrderDetail.confirmVehiclePriceHint'
  })

  const regCert = useCertSlot()
  const drivingLicence = useCertSlot()

  const problems = useFormProblems({
    'merchantOrderDetail.confirmVehiclePriceInvalid': 'price',
    'common.errFigure': 'price',
  })

  /** What is to be sent, or the first thing that is missing. */
  function request(): VehicleConfirmRequest | MessageKey {
    const unitPrice = priceLine.value ? parsePriceInput(price.value) : 0
    const certs = [regCert, drivingLicence]
    if (!offline.value && !port.value) return 'merchantOrderDetail.confirmVehiclePortRequired'
    if (Number.isNaN(unitPrice)) return 'common.errFigure'
    if (priceLine.value && price.value && unitPrice <= 0)
      return 'merchantOrderDetail.confirmVehiclePriceInvalid'
    if (certs.some(({ status }) => status.value === 'uploading'))
      return 'merchantOrderDetail.confirmVehicleCertUploading'
    if (certs.some(({ key }) => !key.value)) return 'merchantOrderDetail.confirmVehicleCertRequired'
    return {
      departurePort: offline.value ? '' : port.value,
      offline: offline.value,
      itemId: unitPrice > 0 ? priceLine.value!.itemRowId : 0,
      unitPrice,
      regCertKey: regCert.key.value,
      drivingLicenceKey: drivingLicence.key.value,
    }
  }

  return {
    offline,
    port,
    ports,
    price,
    priceLine,
    priceHintKey,
    regCert,
    drivingLicence,
    problems,
    request,
  }
}
