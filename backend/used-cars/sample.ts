/*
 * Turns short seeds (model, year, mileage, colour, dealer, state) into full rows of `vehicles`,
 * each with a view count for the current day. sampleUsedCars goes through USED_CARS and then the
 * larger stock, and addVehicle works out what a seed leaves open from the model, the car's id and
 * its place in the list. Ids and places feed spread and the remainders, so moving a seed changes
 * its price, dates and gaps. Dealers with their members, and the users, must be in the database
 * before it runs.
 */
import { dealerMembers } from '../accounts/users'
import { findModel, type Model } from '../catalogue/catalogue'
import { PAINT } from '../catalogue/colours'
import { highlightsOf } from '../catalogue/configuration'
import { galleryOf } from '../catalogue/gallery'
import type { Backend } from '../core/backend'
import { DAY, dayInChina, HOUR, timeFromNow } from '../core/clock'
import { spread } from '../core/lists'
import { texts } from '../core/texts'
import type { CarLook } from '../pictures'
import { emissionOf, usedValue } from './ageing'
import { sampleFavorites } from './favorites'
import { sampleComments } from './sample-comments'
import { LARGE_STOCK, STOCK_DEALER, USED_CARS, type UsedCarSeed } from './sample-data'
import { descriptionOf } from './sample-texts'
import { searchTextOf } from './search-text'
import { vinOf } from './vin'

/**
 * Ages are counted from this fixed year, while createdAt follows the backend's clock.
 */
const THIS_YEAR = 2026

/** Sellers differ a little in what they think a car is worth. */
const askingPrice = (model: Model, year: number, mileage: number, id: number): number => {
  // With a spread of 0 to 10 the factor lies between 0.95 and 1.05, and the price is rounded to
  // whole hundreds: 123 456 with a spread of 3 gives 120 986.88, then 121 000.
  const value = usedValue(model, THIS_YEAR - year, mileage)
  return Math.round((value * (0.95 + spread(id, 11) / 100)) / 100) * 100
}

/**
 * The leading zero keeps dates in order when they are compared as text.
 */
const twoDigits = (value: number) => String(value).padStart(2, '0')

/** A date in that year; of two for one car the later month is the later date. */
const dateIn = (year: number, id: number, monthsLater = 0) =>
  `${year}-${twoDigits(1 + spread(id, 9) + monthsLater)}-${twoDigits(1 + spread(id + 3, 27))}`

const ONE_OWNER = 2

/** As many as the form of a listing takes. */
const MAX_TAGS = 5

/** Which tags fit a car of that age that has changed hands so often. */
const tagsFor = (year: number, mileage: number, transferCount: number, id: number) =>
  [
    1,
    ...(transferCount === 0 && spread(id, 6) ? [ONE_OWNER] : []),
    ...(year >= 2024 ? [5, 7] : [3]),
    ...(mileage < 6 ? [4] : []),
    6,
  ].slice(0, MAX_TAGS)

/** What the maker fits, and one thing more that this owner has ordered. */
const featuresFor = (model: Model, id: number) => [
  ...highlightsOf(model),
  ...(model.series.seats > 5 ? [31] : []),
  [28, 29, 30][id % 3]!,
]

/**
 * Rejected and in review share status 3 and differ only in auditStatus. The states 'locked' and
 * 'recommended' are left out on purpose of the lookup below: such cars fall back to on sale and
 * approved.
 */
const STATES = {
  'off sale': { status: 0, auditStatus: 1 },
  'in review': { status: 3, auditStatus: 0 },
  rejected: { status: 3, auditStatus: -1 },
  sold: { status: 2, auditStatus: 1 },
}

const REJECTED = texts(
  '主图不清晰，请重新上传。',
  'The main photo is blurred. Please upload another one.',
  'Главное фото нечёткое. Загрузите другое.',
)

/** Each model of the stock once a year, driven the more the older it is. */
const largeStock: UsedCarSeed[] = LARGE_STOCK.flatMap(([modelId, firstYear, ...colours]) =>
  colours.map((colour, index): UsedCarSeed => {
    // The place of a colour sets the year: three colours after 2019 give cars of 2019, 2020 and
    // 2021.
    const year = firstYear + index
    // In units of 10 000 km. At 1.3 a year, a car of 2020 has driven 6 * 1.3 = 7.8.
    const perYear = 1 + spread(`${modelId} ${year}`, 9) / 10
    const mileage = Math.round((THIS_YEAR - year) * perYear * 10) / 10
    return [modelId, year, mileage, colour, STOCK_DEALER]
  }),
)

/** Adds a car; the index says how many are newer. */
function addVehicle(backend: Backend, id: number, seed: UsedCarSeed, index: number): void {
  const [modelId, year, mileage, colour, dealerId, state] = seed
  const model = findModel(modelId)!
  const { series } = model
  // These columns are spread into the row below, so their names must also be columns of
  // `vehicles`.
  const dealer = backend.db.one<object>(
    'select countryCode, provinceCode, cityCode, districtCode from dealers where id = :dealerId',
    { dealerId },
  )!
  const look: CarLook = { body: series.shape, colour: PAINT[colour], seed: id }
  const images = galleryOf(
    look,
    (['studio-dark', 'port', 'street', 'studio-dark'] as const)[index % 4],
  )
  const buyer = backend.db.one<{ id: number }>(
    "select id from users where email = 'omar@example.com'",
  )!
  // One change of hands for each four full years, three at most: a car of 2017 has 2, one of 2010
  // would have 4 and gets 3.
  const transferCount = Math.min(Math.floor((THIS_YEAR - year) / 4), 3)
  const title = texts(
    `${series.brand.name.zh} ${series.name.zh} ${model.name.zh}`,
    `${series.brand.name.en} ${series.name.en} ${model.name.en}`,
    `${series.brand.name.ru} ${series.name.ru} ${model.name.ru}`,
  )
  // Takes the count before some rows replace it with null, so a one-owner tag can stand beside an
  // unknown count but never beside a count above 0.
  const tagIds = tagsFor(year, mileage, transferCount, id)
  const highlightIds = featuresFor(model, id)
  // The remainders of index leave gaps on purpose: places 12, 25 and so on have no suggested
  // price, 8, 17 and so on no transfer count, 6, 13 and so on no key count.
  const row = {
    id,
    dealerId,
    publisherId: dealerMembers(backend, dealerId)[0]!.id,
    title,
    description: descriptionOf(tagIds, highlightIds, index),
    coverImage: images[0]!.url,
    brandId: series.brand.id,
    seriesId: series.id,
    modelId,
    year,
    mileage,
    price: askingPrice(model, year, mileage, id),
    suggestedPrice: index % 13 === 12 ? 0 : model.guidePrice,
    colorExterior: colour,
    colorInterior: ['Black', 'Black', 'Brown', 'Beige'][index % 4],
    energyType: model.energyType,
    displacement: model.displacement,
    powerHp: model.powerHp,
    gearboxType: model.gearboxType,
    emissionStandard: emissionOf(model, year),
    driveType: model.driveType,
    bodyStructure: model.bodyStructure,
    ...dealer,
    vin: vinOf(model, year, spread(`vin${id}`, 899_999)),
    regDate: dateIn(year, id, 2),
    manufactureDate: dateIn(year, id),
    insuranceDueDate: dateIn(THIS_YEAR + 1, id),
    transferCount: index % 9 === 8 ? null : transferCount,
    keyCount: index % 7 === 6 ? null : 2,
    ...(state && state in STATES
      ? STATES[state as keyof typeof STATES]
      : { status: 1, auditStatus: 1 }),
    rejectReason: state === 'rejected' ? REJECTED : texts('', '', ''),
    lockedBy: state === 'locked' ? buyer.id : 0,
    isRecommended: state === 'recommended',
    images,
    tagIds,
    highlightIds,
    createdAt: timeFromNow(backend, -index * 0.7 * DAY - 3 * HOUR),
  }
  // The search words are made from the title, model and year of the finished row, so they agree
  // with what is stored.
  backend.db.insert('vehicles', { ...row, search: searchTextOf(row) })
  backend.db.insert('vehicleViews', {
    vehicleId: id,
    day: dayInChina(backend),
    count: 4 + spread(`views${id}`, 90),
  })
}

export function sampleUsedCars(backend: Backend): void {
  // The ids of the two lists meet if USED_CARS grows beyond 200 seeds, and id is the primary key.
  USED_CARS.forEach((seed, index) => addVehicle(backend, 1001 + index, seed, index))
  // Places go on where the first list ends, which makes these cars older listings than those
  // above.
  largeStock.forEach((seed, index) =>
    addVehicle(backend, 1201 + index, seed, USED_CARS.length + index),
  )
  sampleComments(backend)
  sampleFavorites(backend)
}
