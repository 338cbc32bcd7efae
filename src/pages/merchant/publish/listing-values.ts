/*
 * Turns a stored car into the texts and codes that the publish form holds, and supplies the
 * defaults of an empty form. Both kinds of untouched form can also be run through
 * `buildPublishPayload`, which gives what would be sent before anybody has edited anything. That
 * only works if each value here is the exact counterpart of what the payload builder makes of it,
 * so the two have to be changed together.
 */
import type { DealerVehicle } from '@/api/dealer-vehicles'
import { Region, type DictConfig } from '@/api/dictionaries'
import { toLabeledValues } from '@/composables/texts/dict-labels'
import type { PublishValueKey } from './publish-fields'
import { buildPublishPayload, YUAN_PER_UNIT } from './publish-payload'
import { typed, type PublishValue, type PublishValues } from './publish-values'
import { storedPhotos } from './use-publish-media'

/** What a new listing begins with. */
export const newListingValues = (): PublishValues => ({
  year: typed(String(new Date().getFullYear())),
  mileage: typed('0'),
  transferCount: typed('0'),
  keyCount: typed('0'),
})

/**
 * Zero or less counts as not given and leaves the field empty.
 */
const positiveText = (value: number) => typed(value > 0 ? String(value) : '')
/**
 * Here zero is a real count: 0 gives "0", and only a negative number such as -1 gives "".
 */
const countText = (value: number) => typed(value >= 0 ? String(value) : '')
/**
 * Without a positive id there is no code, but the name is kept as the text.
 */
const catalogueValue = (id: number, name: string): PublishValue => ({
  code: id > 0 ? String(id) : '',
  text: name,
})

/** The form of a stored listing, every field of it: sent back unchanged it gives the same listing. */
export function listingValues(
  car: DealerVehicle,
  dictionary: DictConfig,
): Record<PublishValueKey, PublishValue> {
  // The code is kept even if the dictionary does not list it, and then serves as its own label, so
  // an old choice is not lost when the form is sent back.
  const option = (list: keyof DictConfig, code: string): PublishValue => ({
    code,
    text: toLabeledValues(dictionary[list]).find(({ value }) => value === code)?.label ?? code,
  })
  const colour = option('colorExteriors', car.colorExterior)
  // Asked of the dictionary itself, because `option` also returns a value for a code that is not
  // on the list.
  const isOffered = dictionary.colorExteriors.some(({ value }) => String(value) === colour.code)
  // A car without a location takes its place from `Region`, so the four region fields below need
  // no check of their own.
  const place = car.location ?? Region

  // Sums are divided by `YUAN_PER_UNIT` for the form. A price of 0 appears as "0", whereas a guide
  // price or power of 0 leaves its field empty.
  return {
    vin: typed(car.vin),
    title: typed(car.title),
    brand: catalogueValue(car.brandId, car.brandName),
    series: catalogueValue(car.seriesId, car.seriesName),
    model: catalogueValue(car.modelId, car.modelName),
    year: typed(String(car.year)),
    mileage: typed(String(car.mileage)),
    price: typed(String(car.price / YUAN_PER_UNIT)),
    suggestedPrice: positiveText(car.suggestedPrice / YUAN_PER_UNIT),
    energyType: option('energyTypes', car.energyType),
    gearboxType: option('gearboxTypes', car.gearboxType),
    emissionStandard: option('emissionStandards', car.emissionStandard),
    driveType: option('driveTypes', car.driveType),
    bodyStructure: option('bodyStructures', car.bodyStructure),
    displacement: typed(car.displacement),
    powerHp: positiveText(car.powerHp),
    // A colour that is on offer no longer has to be chosen anew.
    colorExterior: isOffered ? colour : typed(''),
    colorInterior: option('colorInteriors', car.colorInterior),
    transferCount: countText(car.transferCount),
    keyCount: countText(car.keyCount),
    regDate: typed(car.regDate),
    manufactureDate: typed(car.manufactureDate),
    insuranceDueDate: typed(car.insuranceDueDate),
    description: typed(car.description),
    countryCode: { code: place.countryCode, text: place.countryName },
    provinceCode: { code: place.provinceCode, text: place.provinceName },
    cityCode: { code: place.cityCode, text: place.cityName },
    districtCode: { code: place.districtCode, text: place.districtName },
  }
}

/** What would be sent of a new listing in whose form nothing is filled in. */
export const newListing = () =>
  buildPublishPayload(
    { values: newListingValues(), images: [], tagCodes: [], highlightCodes: [] },
    undefined,
  )

/** What is sent of a stored listing when nothing in its form is changed. */
export const storedListing = (car: DealerVehicle, dictionary: DictConfig) =>
  buildPublishPayload(
    {
      values: listingValues(car, dictionary),
      images: storedPhotos(car.images),
      tagCodes: car.tagIds.map(String),
      highlightCodes: car.highlightIds.map(String),
    },
    undefined,
  )
