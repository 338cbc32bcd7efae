/*
 * Sample data for the tests of the publish form: a stored car, the dictionary that it is described
 * with, and the form at its emptiest and fullest. The values of `filledSnapshot` are worked out
 * from `car` by `listingValues`, so a change to the car reaches them by itself. Its photos, tags
 * and highlights are written out by hand, and have to be changed along with those of `car`. A code
 * given to `car` also needs its option in `dictionary`.
 */
import { DealerVehicle } from '@/api/dealer-vehicles'
import type { DictConfig } from '@/api/dictionaries'
import { fillHoles } from '@/utils/record'
import { listingValues } from './listing-values'
import { REGION_CHAIN_FIELDS } from './publish-fields'
import type { PublishMediaRow, PublishSnapshot } from './publish-snapshot'

/** A dictionary in which each list has the one option that `car` is described with. */
export const dictionary = {
  energyTypes: [{ value: 'bev', label: 'Electric' }],
  gearboxTypes: [{ value: 'at', label: 'Automatic' }],
  emissionStandards: [{ value: 6, label: 'China VI' }],
  driveTypes: [{ value: 'awd', label: 'All wheels' }],
  bodyStructures: [{ value: 'suv', label: 'SUV' }],
  colorExteriors: [{ value: 'red', label: 'Red' }],
  colorInteriors: [{ value: 'black', label: 'Black' }],
  dealerTypes: [],
} satisfies DictConfig

/** A listing with something in every field. */
export const car: DealerVehicle = fillHoles(
  {
    id: 7,
    ...{ brandId: 1, brandName: 'Geely', seriesId: 2, seriesName: 'Monjaro', modelId: 3 },
    ...{ modelName: '2.0T', title: 'One owner', vin: 'LW433B12XP1048213', year: 2022 },
    ...{ mileage: 3.5, price: 123_456, suggestedPrice: 200_000, powerHp: 238, displacement: '2.0' },
    ...{ energyType: 'bev', gearboxType: 'at', emissionStandard: '6', driveType: 'awd' },
    ...{ bodyStructure: 'suv', colorExterior: 'red', colorInterior: 'black' },
    ...{ transferCount: 1, keyCount: 2, regDate: '2022-05-31', manufactureDate: '2022-03-01' },
    ...{ insuranceDueDate: '2027-05-31', description: 'As new' },
    location: {
      ...{ countryCode: 'CN', countryName: 'China', provinceCode: 'ZJ', provinceName: 'Zhejiang' },
      ...{ cityCode: 'HZ', cityName: 'Hangzhou', districtCode: 'XH', districtName: 'Xihu' },
    },
    tagIds: [4, 5],
    highlightIds: [6],
    images: [
      { url: 'a.jpg', category: 'main' },
      { url: 'b.jpg', category: 'side' },
    ],
  },
  DealerVehicle,
)

/**
 * Lists all region levels, as for a country that has each of them, so that every level is asked
 * for. `filledSnapshot` takes this over by spreading; a test that needs fewer levels passes its
 * own `regionLevelKeys`.
 */
export const emptySnapshot: PublishSnapshot = {
  ...{ values: {}, images: [], tagCodes: [], highlightCodes: [] },
  regionLevelKeys: REGION_CHAIN_FIELDS,
}

/**
 * Without a change it is an uploaded cover, and what is not passed keeps that default: a photo
 * with an empty key is still of category `main`. The id is 1 each time, so rows that must be told
 * apart need their own, as the second one of `filledSnapshot` has.
 */
export const photo = (change: Partial<PublishMediaRow> = {}): PublishMediaRow => ({
  ...{ id: 1, localPath: '', url: 'a.jpg', key: 'a.jpg', status: 'done', category: 'main' },
  ...change,
})

/** The form that `car` is edited in. */
export const filledSnapshot: PublishSnapshot = {
  ...emptySnapshot,
  values: listingValues(car, dictionary),
  images: [photo(), photo({ id: 2, key: 'b.jpg', category: 'side' })],
  tagCodes: ['4', '5'],
  highlightCodes: ['6'],
}
