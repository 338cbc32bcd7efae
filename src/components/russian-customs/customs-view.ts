/*
 * Turns a computed customs estimate into labelled, formatted rows for display. The customs value
 * comes first although it is no payment, and the total gets no row.
 */
import { translate, type MessageKey } from '@/locale/locale'
import { rubAmountText } from '@/stores/price-texts'
import type { CustomsEstimate, CustomsLine } from './compute-customs'

export interface CustomsRow {
  label: string
  details: string
  amountText: string
}

const row = (labelKey: MessageKey, { amount, details }: CustomsLine): CustomsRow => ({
  label: translate(labelKey),
  details,
  amountText: rubAmountText(amount),
})

/** The value of the car and what is due on it, one row each. */
export function buildCustomsRows(estimate: CustomsEstimate): CustomsRow[] {
  const { customsValueRub, customsDuty, handlingFee, exciseTax, vat, recyclingFee } = estimate
  // Excise and VAT rows hang on the line being there, not on its amount: an electric car of
  // unknown power still shows an excise row of 0.
  return [
    row('buyerVehicleDetail.land.customsValue', { amount: customsValueRub, details: '' }),
    row('buyerVehicleDetail.land.customsDuty', customsDuty),
    row('buyerVehicleDetail.land.customsHandling', handlingFee),
    ...(exciseTax ? [row('buyerVehicleDetail.land.customsExcise', exciseTax)] : []),
    ...(vat ? [row('buyerVehicleDetail.land.customsVat', vat)] : []),
    row('buyerVehicleDetail.land.customsRecycling', recyclingFee),
  ]
}
