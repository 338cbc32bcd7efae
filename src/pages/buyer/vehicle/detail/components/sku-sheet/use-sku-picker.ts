import { computed, ref, shallowRef, watch } from 'vue'
import type { NewCarSpuDetail } from '@/api/new-cars'
import type { DetailPriceView } from '@/components/detail-head/detail-head-view'
import { translate } from '@/locale/locale'
import { formatPrice } from '@/stores/currency'
import { approxUsdText } from '@/stores/price-texts'
import {
  findMatchingSku,
  pickedOptions,
  pickedText,
  skuAttributesOf,
  type SkuPicks,
} from './sku-picks'

interface NewCarPriceView extends DetailPriceView {
  rawCny: number
}

/** The lowest price that is known. */
const lowestOf = (prices: readonly number[]): number =>
  prices.reduce((low, price) => (price > 0 && (low <= 0 || price < low) ? price : low), 0)

/**
 * The trim, the paint and whatever else a buyer has chosen of a new car, with what it then costs. The choice lives
 * only on the page, and begins anew with each record that comes.
 */
export function useSkuPicker(
  car: () => Pick<NewCarSpuDetail, 'skus' | 'suggestedPrice'> | undefined,
) {
  const selection = shallowRef<SkuPicks>([])
  const show = ref(false)

  const skus = computed(() => car()?.skus ?? [])
  const groups = computed(() => skuAttributesOf(skus.value))
  const canPick = computed(() => groups.value.length > 0)
  const chosen = computed(() =>
    selection.value.length > 0 && canPick.value
      ? findMatchingSku(skus.value, groups.value, selection.value)
      : undefined,
  )
  const chosenText = computed(() => (chosen.value ? pickedText(groups.value, selection.value) : ''))

  const price = computed((): NewCarPriceView => {
    const guidePrice = car()?.suggestedPrice ?? 0
    const rawCny =
      lowestOf([chosen.value?.price ?? 0]) ||
      lowestOf(skus.value.map((sku) => sku.price)) ||
      Math.max(0, guidePrice)
    const guideText = formatPrice(guidePrice)
    return {
      rawCny,
      amountText: formatPrice(rawCny),
      usdText: approxUsdText(rawCny),
      guideText: guideText && translate('common.guide', [guideText]),
    }
  })

  watch(car, () => {
    selection.value = []
    show.value = false
  })

  return {
    canPick,
    price,
    /** The chosen values; "" while none are. */
    subText: chosenText,
    buttonText: computed(() => chosenText.value || translate('buyerVehicleDetail.pickConfig')),
    /** The paint of what was chosen first. */
    buttonDot: computed(() =>
      chosen.value ? (pickedOptions(groups.value, selection.value)[0]?.color ?? '') : '',
    ),
    open: () => void (show.value = canPick.value),
    /** For the `sku-sheet`. */
    sheet: computed(() => ({
      show: show.value,
      skus: skus.value,
      groups: groups.value,
      selectedIds: selection.value,
      onClose: () => void (show.value = false),
      onConfirm(picks: SkuPicks) {
        selection.value = picks
        show.value = false
      },
    })),
  }
}
