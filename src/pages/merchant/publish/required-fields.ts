import type { MessageKey } from '@/locale/locale'
import { isPositiveNumberText, parseDecimalText } from '@/utils/typed-number'
import type { PublishMediaRow, PublishSnapshot } from './publish-snapshot'
import { valueCode, valueText } from './publish-values'

/** What each step cannot do without, in the order in which the merchant is told. */
export const STEP_REQUIRED_FIELDS = [
  ['title', 'vin', 'brand', 'series', 'model', 'price', 'year'],
  ['energyType', 'gearboxType', 'powerHp', 'colorExterior'],
  ['countryCode', 'provinceCode', 'cityCode', 'tags', 'highlights'],
  ['images', 'imagesUploading', 'imagesFailed', 'mainImage'],
] as const

export type RequiredKey = (typeof STEP_REQUIRED_FIELDS)[number][number]

export const PUBLISH_ERROR_KEYS: Readonly<Record<RequiredKey, MessageKey>> = {
  title: 'merchantPublish.errTitle',
  vin: 'merchantPublish.errVin',
  brand: 'merchantPublish.errBrand',
  series: 'merchantPublish.errSeries',
  model: 'merchantPublish.errModel',
  price: 'merchantPublish.errPrice',
  year: 'merchantPublish.errYear',
  energyType: 'merchantPublish.errEnergy',
  gearboxType: 'merchantPublish.errGearbox',
  powerHp: 'merchantPublish.errPowerHp',
  colorExterior: 'merchantPublish.errColor',
  countryCode: 'merchantPublish.errCountry',
  provinceCode: 'merchantPublish.errProvince',
  cityCode: 'merchantPublish.errCity',
  tags: 'merchantPublish.errTags',
  highlights: 'merchantPublish.errHighlights',
  images: 'merchantPublish.errImages',
  imagesUploading: 'merchantPublish.errImagesUploading',
  imagesFailed: 'merchantPublish.errImagesFailed',
  mainImage: 'merchantPublish.errMainImage',
}

const FIRST_YEAR = 1990

/** The key of the cover photo, "" while there is none. */
export const mainImageKey = (images: readonly PublishMediaRow[]): string =>
  images.find(({ category, key }) => category === 'main' && key)?.key ?? ''

export function isFieldMissing(key: RequiredKey, snapshot: PublishSnapshot): boolean {
  const { values, images, tagCodes, highlightCodes, regionLevelKeys } = snapshot
  switch (key) {
    case 'title':
    case 'vin':
      return !valueText(values, key)
    case 'price':
    case 'powerHp':
      return !isPositiveNumberText(valueText(values, key))
    case 'year':
      return !(parseDecimalText(valueText(values, key)) >= FIRST_YEAR)
    case 'countryCode':
    case 'provinceCode':
    case 'cityCode':
      return regionLevelKeys.includes(key) && !valueCode(values, key)
    case 'tags':
      return tagCodes.length === 0
    case 'highlights':
      return highlightCodes.length === 0
    case 'images':
      return images.length === 0
    case 'imagesUploading':
      return images.some(({ status }) => status === 'uploading')
    case 'imagesFailed':
      return images.some(({ status }) => status === 'error')
    case 'mainImage':
      return !mainImageKey(images)
    default:
      return !valueCode(values, key)
  }
}

const MEDIA_STEP = 3

/** Of the photos only the first fault is told: the others may come of it. */
export function missingFieldsOfStep(step: number, snapshot: PublishSnapshot): RequiredKey[] {
  const keys: readonly RequiredKey[] = STEP_REQUIRED_FIELDS[step] ?? []
  const missing = keys.filter((key) => isFieldMissing(key, snapshot))
  return step === MEDIA_STEP ? missing.slice(0, 1) : missing
}

/** -1 when nothing is missing. */
export const firstIncompleteStep = (snapshot: PublishSnapshot): number =>
  STEP_REQUIRED_FIELDS.findIndex((_, step) => missingFieldsOfStep(step, snapshot).length > 0)
