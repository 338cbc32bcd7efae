/*
 * Tells for each step of the form which keys a snapshot still lacks, and in which words to say so.
 * `missingFieldsOfStep` puts the required keys of the step through `isFieldMissing` and adds the
 * step's fields whose text is not a figure; `missingMessage` then words one of those keys and
 * needs the same snapshot to choose rightly. Steps are bare indexes, so the table of required keys
 * and `PUBLISH_STEPS` must keep the same order.
 */
import type { MessageKey } from '@/locale/locale'
import { isPositiveNumberText } from '@/utils/typed-number'
import { PUBLISH_STEPS, type PublishFieldKey } from './publish-fields'
import type { ListingContent, PublishSnapshot } from './publish-snapshot'
import { wrongFigures, valueCode, valueNumber, valueText } from './publish-values'
import { isVinFormat } from './vin-format'

/** What each step cannot do without, in the order in which the merchant is told. */
export const STEP_REQUIRED_FIELDS = [
  ['title', 'vin', 'brand', 'series', 'model', 'price', 'year'],
  ['energyType', 'gearboxType', 'powerHp', 'colorExterior'],
  ['countryCode', 'provinceCode', 'cityCode', 'tags', 'highlights'],
  ['images', 'imagesUploading', 'imagesFailed', 'mainImage'],
] as const

/**
 * Drawn from the table, so a key added there does not compile until `PUBLISH_ERROR_KEYS` has a
 * message for it.
 */
export type RequiredKey = (typeof STEP_REQUIRED_FIELDS)[number][number]

/** A required field, or any other that holds something else than the figure that it is for. */
export type MissingKey = RequiredKey | PublishFieldKey

/**
 * Required keys must have a message; other fields may go without, as `missingMessage` falls back
 * on the general one for figures.
 */
export const PUBLISH_ERROR_KEYS: Readonly<
  Record<RequiredKey, MessageKey> & Partial<Record<MissingKey, MessageKey>>
> = {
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
export const mainImageKey = (images: ListingContent['images']): string =>
  images.find(({ category, key }) => category === 'main' && key)?.key ?? ''

/**
 * A key without a case of its own is taken for a picked option and counts as filled by its code; a
 * text alone is not enough.
 */
export function isFieldMissing(key: RequiredKey, snapshot: PublishSnapshot): boolean {
  const { values, images, tagCodes, highlightCodes, regionLevelKeys } = snapshot
  switch (key) {
    case 'title':
      return !valueText(values, key)
    case 'vin':
      return !isVinFormat(valueText(values, key))
    case 'price':
    case 'powerHp':
      return !isPositiveNumberText(valueText(values, key))
    case 'year':
      // An empty year reads as 0 and so fails like 1989 does; 1990 is the first to pass.
      return !(valueNumber(values, key) >= FIRST_YEAR)
    case 'countryCode':
    case 'provinceCode':
    case 'cityCode':
      // A level that the picked country does not have is not asked for, though its code is empty.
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
      // A cover counts only once it has a key, so one that failed to upload leaves this missing
      // too.
      return !mainImageKey(images)
    default:
      return !valueCode(values, key)
  }
}

/**
 * Must stay the index of the photo keys in `STEP_REQUIRED_FIELDS`.
 */
const MEDIA_STEP = 3

/** Of the photos only the first fault is told: the others may come of it. */
export function missingFieldsOfStep(step: number, snapshot: PublishSnapshot): MissingKey[] {
  const keys: readonly RequiredKey[] = STEP_REQUIRED_FIELDS[step] ?? []
  const missing = keys.filter((key) => isFieldMissing(key, snapshot))
  // With no photos both `images` and `mainImage` are missing; the merchant is told `images`.
  if (step === MEDIA_STEP) return missing.slice(0, 1)
  const fields: readonly PublishFieldKey[] = PUBLISH_STEPS[step]?.rows.flat() ?? []
  // `wrongFigures` looks through the whole form, so what belongs to other steps is dropped here.
  const wrong = wrongFigures(snapshot.values).filter((key) => fields.includes(key))
  // A price of "9.9312.8" is missing and wrong at once; the set keeps it once, at its place among
  // the required keys.
  return [...new Set([...missing, ...wrong])]
}

/** What is wrong with a key that `missingFieldsOfStep` gives. */
export function missingMessage(key: MissingKey, { values }: PublishSnapshot): MessageKey {
  // The key `vin` stands for two faults: an empty text gets the message of the table, a malformed
  // one this message.
  if (key === 'vin' && valueText(values, key)) return 'merchantPublish.errVinFormat'
  // A wrong figure goes before the field's own message: price "0" is a figure and gets `errPrice`,
  // "9.9312.8" gets `errFigure`.
  const isWrong = wrongFigures(values).some((figure) => figure === key)
  return (!isWrong && PUBLISH_ERROR_KEYS[key]) || 'common.errFigure'
}

/** -1 when nothing is missing. */
export const firstIncompleteStep = (snapshot: PublishSnapshot): number =>
  STEP_REQUIRED_FIELDS.findIndex((_, step) => missingFieldsOfStep(step, snapshot).length > 0)
