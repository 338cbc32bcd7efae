import { computed, ref, shallowRef, watch } from 'vue'
import type { CartLine } from '@/api/cart'
import { requestCheckoutPreview, type CheckoutItem } from '@/api/checkout'
import { isToRussia, useRussianCustoms } from '@/components/russian-customs/use-russian-customs'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale } from '@/locale/locale'
import { arrival, loadCheckoutAddress } from '@/stores/arrival'
import { currentCurrency } from '@/stores/currency'
import { CURRENCY_CNY } from '@/utils/money-format'
import { isSameContent } from '@/utils/same-content'
import { mergeChannelOptions, pickChannel } from './checkout-channels'
import { checkoutCosts } from './checkout-costs'
import { buildCheckoutItemViews, type CheckoutPrices } from './checkout-item-views'
import { checkoutUnitKey } from './checkout-units'
import { loadCheckout, type CheckoutAddressView } from './load-checkout'
import { usePortFreight } from './use-port-freight'

/** Asked for while the buyer has yet to choose. */
const PREVIEW_CHANNEL = 'bank_transfer'

const NO_PRICES: CheckoutPrices = { currency: CURRENCY_CNY, units: new Map() }

/**
 * What the buyer is about to order, where to, and what it costs. All sums are in the display currency, which is also the
 * one in which he settles: while its prices are on their way there are none.
 */
export function useCheckout(units: readonly CartLine[]) {
  const remark = ref('')
  const chosenChannel = ref('')

  const buildCheckoutItem = (unit: CartLine, channel: string): CheckoutItem => ({
    ...unit,
    currency: currentCurrency.value,
    addressId: checkout.record.value?.address?.id ?? 0,
    channel,
    remark: remark.value,
  })

  async function previewCheckout(): Promise<CheckoutPrices> {
    const currency = currentCurrency.value
    const items = units.map((unit) => buildCheckoutItem(unit, PREVIEW_CHANNEL))
    const answer = items.length > 0 ? await requestCheckoutPreview({ items }) : { units: [] }
    return { currency, units: new Map(answer.units.map((unit) => [unit.key, unit])) }
  }

  const checkout = useRecordLoader(() => loadCheckout(units), {
    needs: 'user',
    reloadOn: [currentLocale],
  })
  const chosenAddress = computed(() => checkout.record.value?.address)
  const { port, whenRead } = usePortFreight(() => chosenAddress.value)
  const address = computed(
    (): CheckoutAddressView | undefined =>
      chosenAddress.value && { ...chosenAddress.value, port: port.value },
  )

  /** What is read anew behind the page, which may still show another address than the buyer has just chosen. */
  const reading = shallowRef<Promise<unknown>>()
  async function refresh(): Promise<void> {
    // Only cars wait for what the way to the port costs.
    const own = (reading.value = checkout
      .refresh()
      .then(() => (carCount.value > 0 ? whenRead() : undefined)))
    await own
    if (reading.value === own) reading.value = undefined
  }

  const prices = useRecordLoader(previewCheckout, { needs: 'user' })
  const isPriced = computed(() => prices.record.value?.currency === currentCurrency.value)
  watch([checkout.record, currentCurrency], () => {
    if (checkout.record.value) void (isPriced.value ? prices.refresh() : prices.load())
  })

  const shownPrices = computed(() => prices.record.value ?? NO_PRICES)
  const lines = computed(() =>
    buildCheckoutItemViews(
      checkout.record.value?.goods ?? [],
      shownPrices.value,
      currentCurrency.value,
    ),
  )
  const accepted = computed(() => lines.value.filter(({ ok }) => ok))
  /** Why nothing can be ordered. */
  const blockedNote = computed(() =>
    accepted.value.length > 0 ? '' : (lines.value.find(({ reason }) => reason)?.reason ?? ''),
  )

  const countryCode = computed(() => (address.value ?? arrival.value).countryCode)
  /** The customs is told for one car, whatever is ordered beside it. */
  const soleCar = computed(() => {
    const [first, ...others] = accepted.value.filter(({ car }) => car)
    return others.length === 0 ? first : undefined
  })
  const customs = useRussianCustoms(
    () => (isToRussia(countryCode.value) ? soleCar.value?.car : undefined),
    () => soleCar.value?.price ?? 0,
  )

  const carCount = computed(() => {
    // While nothing can be ordered, the freight is that of the first item.
    const travelling = accepted.value.length > 0 ? accepted.value : lines.value.slice(0, 1)
    return travelling.filter(({ car }) => car).length
  })
  const costs = computed(() =>
    checkoutCosts(
      accepted.value.reduce((sum, { amount }) => sum + amount, 0),
      carCount.value,
      address.value?.port?.freight,
      customs.total.value,
    ),
  )
  const isFreightKnown = computed(
    () => carCount.value === 0 || !address.value || address.value.port !== undefined,
  )

  const channels = computed(() =>
    mergeChannelOptions(
      lines.value.map((line) => shownPrices.value.units.get(checkoutUnitKey(line))),
    ),
  )
  const channel = computed(() => pickChannel(chosenChannel.value, channels.value))

  return {
    /** The whole as a `loader-area` shows it: complete, or not at all. */
    loader: {
      record: computed(() =>
        lines.value.length > 0 && prices.record.value ? lines.value : undefined,
      ),
      loading: computed(
        () => checkout.loading.value || (lines.value.length > 0 && prices.loading.value),
      ),
      failed: computed(() => checkout.failed.value || prices.failed.value),
      load: checkout.load,
    },
    refresh,
    isReading: computed(() => reading.value !== undefined),
    units,
    blockedNote,
    address,
    isPriced,
    isFreightKnown,
    /** Every part of the sum has come: only then can anything be ordered. */
    isComplete: computed(() => isPriced.value && isFreightKnown.value),
    customs,
    costs,
    channels,
    channel,
    selectChannel: (code: string) => (chosenChannel.value = code),
    remark,
    /**
     * Asks for the address anew, which may have been changed on another device, and waits for what is being read; false when
     * the buyer has not seen the address or its freight yet.
     */
    async isAddressSeen(): Promise<boolean> {
      const destination = () => JSON.stringify([chosenAddress.value, costs.value.international])
      const seen = destination()
      const [address] = await Promise.all([loadCheckoutAddress(), reading.value])
      if (!isSameContent(address, chosenAddress.value))
        checkout.update((shown) => ({ ...shown, address }))
      return destination() === seen
    },
    /** Asks for the prices anew; false when the buyer has not seen one of them yet. */
    async arePricesSeen(): Promise<boolean> {
      const seen = new Map(accepted.value.map((line) => [checkoutUnitKey(line), line.amount]))
      const { units: now } = await previewCheckout()
      return [...now.values()].every((unit) => !unit.ok || seen.get(unit.key) === unit.priceFcy)
    },
    /** What can be ordered as things stand; nothing while a price, the address or a way to pay is missing. */
    orderItems(): CheckoutItem[] {
      if (!isPriced.value || !address.value || !channel.value) return []
      const keys = new Set(accepted.value.map(checkoutUnitKey))
      return units
        .filter((unit) => keys.has(checkoutUnitKey(unit)))
        .map((unit) => buildCheckoutItem(unit, channel.value))
    },
  }
}
