import type { Doubt } from '@/composables/forms/use-doubts'
import { translate, type MessageKey } from '@/locale/locale'
import { CURRENCY_CNY, formatMoney } from '@/utils/money-format'
import { groupThousands } from '@/utils/number-format'
import type { PublishFieldKey } from './publish-fields'
import type { WholeForm } from './publish-payload'
import { hasCheckDigit, isVinFormat, normalizeVin } from './vin-format'

/** Yuan. Whoever types them into a field for 10,000 of them leaves this range. */
const LOWEST_SUM = 3_000
const HIGHEST_SUM = 10_000_000

/** In units of 10,000 km. */
const HIGHEST_MILEAGE = 100
const KM_PER_UNIT = 10_000

const isOddSum = (sum: number) => sum < LOWEST_SUM || sum > HIGHEST_SUM

const yuan = (sum: number) => formatMoney(sum, CURRENCY_CNY)

type Facts = Pick<WholeForm, 'vin' | 'price' | 'suggestedPrice' | 'mileage'>

/**
 * What looks mistyped in a listing, in the order of its fields.
 *
 * @param stored the listing as it was opened, undefined for a new one: nobody has to think about that again
 */
export function listingDoubts(listing: Facts, stored?: Facts): Doubt[] {
  const { price, suggestedPrice: guidePrice = 0, mileage } = listing
  const vin = normalizeVin(listing.vin)
  const doubts: Doubt[] = []
  const add = (field: PublishFieldKey, key: MessageKey, figures: string[]) =>
    doubts.push({ field, text: translate(key, figures) })

  if (vin !== normalizeVin(stored?.vin ?? '') && isVinFormat(vin) && !hasCheckDigit(vin))
    add('vin', 'merchantPublish.vinDoubtful', [vin])
  // A mileage that was passed over, or typed in km.
  const isOddMileage = mileage ? mileage > HIGHEST_MILEAGE : !stored
  if (isOddMileage && mileage !== stored?.mileage)
    add('mileage', 'merchantPublish.doubtMileage', [groupThousands(mileage * KM_PER_UNIT)])
  // A guide price that is in doubt itself tells nothing of the price.
  const isOddGuide = guidePrice > 0 && isOddSum(guidePrice)
  const isGuided = guidePrice > 0 && !isOddGuide
  const isOddPrice = isGuided ? price > guidePrice * 2 || price < guidePrice / 10 : isOddSum(price)
  if (price && price !== stored?.price && isOddPrice)
    if (isGuided) add('price', 'merchantPublish.doubtPriceByGuide', [yuan(price), yuan(guidePrice)])
    else add('price', 'merchantPublish.doubtPrice', [yuan(price)])
  if (isOddGuide && guidePrice !== stored?.suggestedPrice)
    add('suggestedPrice', 'merchantPublish.doubtGuidePrice', [yuan(guidePrice)])
  return doubts
}
