/*
 * Turns the content of the form into the listing that is sent. Small readers fetch each field's
 * code, text or number from `values`, and the returned object decides per field what emptiness
 * means: 0 or "" for fields that are sent regardless, undefined for optional ones. Photos and
 * labels come from their own lists, and the licence is handed through by the caller.
 */
import type { DealerVehicleForm } from '@/api/dealer-vehicles'
import { ossKeyFromUrl } from '@/api/object-address'
import { plainNumberText } from '@/utils/typed-number'
import type { PublishFieldKey } from './publish-fields'
import type { ListingContent } from './publish-snapshot'
import { valueCode, valueNumber, valueText } from './publish-values'
import { mainImageKey } from './required-fields'

export const YUAN_PER_UNIT = 10_000

/**
 * Text without a leading number parses to NaN, which fails the comparison as 0 does. Order and
 * duplicates are kept.
 */
const parseIdList = (codes: readonly string[]) =>
  codes.map((code) => parseInt(code, 10)).filter((id) => id > 0)

/** Names each field, also those that a listing can do without. */
export type WholeForm = { [Field in keyof Required<DealerVehicleForm>]: DealerVehicleForm[Field] }

/** The listing as the backend takes it: optional fields that are empty are left out, and so is a count of 0. */
export function buildPublishPayload(
  { values, images, tagCodes, highlightCodes }: ListingContent,
  /** The key of the licence photo, "" to remove it, undefined to leave it as it is. */
  drivingLicenceUrl: string | undefined,
): WholeForm {
  const code = (key: PublishFieldKey) => valueCode(values, key)
  const text = (key: PublishFieldKey) => valueText(values, key)
  const number = (key: PublishFieldKey) => valueNumber(values, key)
  // Rounded to whole yuan, as a product of decimals may be slightly off: 12.34567 units give
  // 123,457.
  const yuan = (key: PublishFieldKey) => Math.round(number(key) * YUAN_PER_UNIT)
  // Also turns NaN into undefined.
  const positive = (value: number) => (value > 0 ? value : undefined)

  // The displacement stays a text, so "2,0" is sent as "2.0" and keeps its zero. The licence must
  // not get an `|| undefined` like its neighbours: "" removes the photo, and undefined would leave
  // it.
  return {
    brandId: parseInt(code('brand'), 10) || 0,
    seriesId: parseInt(code('series'), 10) || 0,
    modelId: parseInt(code('model'), 10) || 0,
    title: text('title'),
    vin: text('vin'),
    energyType: code('energyType'),
    gearboxType: code('gearboxType'),
    countryCode: code('countryCode'),
    provinceCode: code('provinceCode'),
    cityCode: code('cityCode'),
    districtCode: code('districtCode'),
    coverImage: ossKeyFromUrl(mainImageKey(images)),
    year: Math.round(number('year')),
    mileage: number('mileage'),
    price: yuan('price'),
    suggestedPrice: positive(yuan('suggestedPrice')),
    powerHp: positive(number('powerHp')),
    transferCount: positive(number('transferCount')),
    keyCount: positive(number('keyCount')),
    displacement: plainNumberText(text('displacement')).replace(',', '.') || undefined,
    colorExterior: code('colorExterior') || undefined,
    colorInterior: code('colorInterior') || undefined,
    emissionStandard: code('emissionStandard') || undefined,
    driveType: code('driveType') || undefined,
    bodyStructure: code('bodyStructure') || undefined,
    regDate: text('regDate') || undefined,
    manufactureDate: text('manufactureDate') || undefined,
    insuranceDueDate: text('insuranceDueDate') || undefined,
    description: text('description') || undefined,
    images: images
      .filter(({ key }) => key)
      .map(({ category, key }) => ({ category, url: ossKeyFromUrl(key) })),
    tagIds: parseIdList(tagCodes),
    highlightIds: parseIdList(highlightCodes),
    drivingLicenceUrl,
  }
}
