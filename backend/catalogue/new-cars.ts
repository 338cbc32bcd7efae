/*
 * Presents the new cars of the catalogue as lists, series and detail pages. Prices, stock, places
 * and dates are not stored but worked out from ids and guide prices, so a list and a detail page
 * agree as long as both go through the same helpers. variantsOf is the base: the lowest price, the
 * sold-out mark and the SKUs all come from it. The list functions filter and sort plain models or
 * series first, cut out a page, and only then build the items in the caller's language.
 */
import type {
  NewCarSeriesDetail,
  NewCarSeriesListItem,
  NewCarSeriesQuery,
  NewCarSku,
  NewCarSpuDetail,
  NewCarSpuListItem,
  NewCarSpuQuery,
} from '../../src/api/new-cars'
import type { PageQuery, PageResult } from '../../src/api/paging'
import { notFound } from '../core/failures'
import { pageOf, spread } from '../core/lists'
import type { Call } from '../core/route'
import { texts, type Lang, type Texts } from '../core/texts'
import { COLOUR, type Colour } from '../dictionaries/options'
import { tagsOf } from '../dictionaries/tags'
import type { ValueField } from '../dictionaries/value-words'
import { pictureAddress } from '../files/keys'
import { carKey, type CarLook } from '../pictures'
import { regionName } from '../regions/regions'
import { allSeries, findModel, findSeries, guidePrices, type Model, type Series } from './catalogue'
import { PAINT } from './colours'
import { configurationOf, highlightsOf } from './configuration'
import { asImages, galleryOf } from './gallery'
import { readKeyword } from './keyword'

// A model that is sold new is an SPU, under the model's own id; its SKUs are its colours and cabins.

const MODEL_YEAR = 2026

export const newSeries: Series[] = allSeries.filter((series) => series.isNew)

/**
 * One colour and cabin of a model, worked out anew at each call.
 */
interface Variant {
  id: number
  colour: Colour
  /** Pays extra, and only the dearer models have the choice. */
  isLightCabin: boolean
  price: number
  /**
   * Zero means sold out.
   */
  stock: number
}

/**
 * A series in this set has no stock in its variants, unless a model is in LAST_IN_STOCK; it is
 * also marked as sold out in the list of series and is not recommended.
 */
const SOLD_OUT_SERIES = new Set([703])
/** Sold as it comes, in its first colour. */
const PLAIN_SERIES = new Set([1202])
/** Models of which only single combinations are left. */
const LAST_IN_STOCK: Partial<Record<number, [Colour, isLightCabin: boolean][]>> = {
  3032: [
    ['Red', false],
    ['Blue', true],
  ],
}
/**
 * Decides both whether variantsOf makes a second cabin and whether skuOf names the cabin. The two
 * must use the same bound, or two SKUs of one colour would look alike.
 */
const DEAR = 250_000

/** The variants of a model: each colour, for dear models with two cabins. */
function variantsOf({ id, guidePrice, series }: Model): Variant[] {
  // Takes at least 3 % off the guide price and rounds to hundreds: 200,000 with a spread of 2 is
  // multiplied by 0.95 and gives 190,000.
  const price = Math.round((guidePrice * (0.97 - spread(id, 6) / 100)) / 100) * 100
  const cabins = guidePrice >= DEAR ? [false, true] : [false]
  const colours = PLAIN_SERIES.has(series.id) ? series.colours.slice(0, 1) : series.colours
  // Set only for models with an entry in LAST_IN_STOCK; for them neither the sold-out series nor
  // the spread decides what is gone.
  const left = LAST_IN_STOCK[id]
  return colours.flatMap((colour, index) =>
    cabins.map((isLightCabin) => {
      // Leaves two numbers for each colour: model 3032 in its second colour with the light cabin
      // is 303200 + 2 + 1 = 303203. Reordering the colours of a series therefore gives its
      // variants other ids.
      const variant = id * 100 + index * 2 + Number(isLightCabin)
      const isGone = left
        ? !left.some(([last, isLight]) => last === colour && isLight === isLightCabin)
        : SOLD_OUT_SERIES.has(series.id) || spread(variant, 5) === 0
      // The first colour costs 1000 more than the others and the light cabin 5000 more: from a
      // base of 290,000 the first colour with a light cabin comes to 296,000.
      return {
        id: variant,
        colour,
        isLightCabin,
        price: price + (index ? 0 : 1000) + (isLightCabin ? 5000 : 0),
        stock: isGone ? 0 : 1 + spread(variant + 1, 12),
      }
    }),
  )
}

/** What lists show as the price of a model. */
const lowestPrice = (model: Model) => Math.min(...variantsOf(model).map(({ price }) => price))

/** The picture of a new car in one of its colours. */
const lookOf = ({ series, id }: Model, colour = series.colours[0]!): CarLook => ({
  body: series.shape,
  colour: PAINT[colour],
  seed: Math.floor(id / 10),
})

/**
 * Shows the first model in its first colour, so the series must have at least one model. For a
 * series narrowed by a search that is the first model that matched.
 */
export const seriesPicture = (series: Series): string => carKey(lookOf(series.models[0]!))

/** Where the makers deliver from. */
const SOURCES = ['CN-ZJ-HZ', 'CN-SH-SH', 'CN-GD-GZ', 'CN-CQ-CQ', 'CN-SC-CD', 'CN-JS-NJ']

/**
 * Goes by the id of the series, so all its models come from the same city.
 */
function sourceOf({ id }: Series, lang: Lang) {
  // Counts on spread giving a whole number from 0 to below its second argument, as the other uses
  // in these functions do.
  const city = SOURCES[spread(id, SOURCES.length)]!
  // The first five characters are the province: "CN-ZJ" of "CN-ZJ-HZ".
  return { province: regionName(city.slice(0, 5), lang), city: regionName(city, lang) }
}

/**
 * The added numbers keep each part valid and of fixed width: months 6 to 8, days 10 to 27, hours 1
 * to 8. That is why a zero can be written before month and hour.
 */
const listedAt = ({ id }: { id: number }) =>
  `2026-0${6 + spread(id, 3)}-${10 + spread(id, 18)}T0${1 + spread(id, 8)}:30:00Z`

const names = (model: Model, lang: Lang) => ({
  brandName: model.series.brand.name[lang],
  seriesName: model.series.name[lang],
  modelName: model.name[lang],
})

/**
 * The price shown is the lowest of all variants, including those without stock, and soldOut holds
 * only when no variant has any left.
 */
export function spuListItem(call: Call, model: Model): NewCarSpuListItem {
  const { lang } = call
  const { id, series, energyType, gearboxType, driveType, bodyStructure } = model
  const variants = variantsOf(model)
  return {
    id,
    title: model.title[lang],
    coverImage: pictureAddress(call)(carKey(lookOf(model))),
    brandId: series.brand.id,
    seriesId: series.id,
    modelId: id,
    ...names(model, lang),
    year: MODEL_YEAR,
    energyType,
    gearboxType,
    driveType,
    bodyStructure,
    minPrice: lowestPrice(model),
    skuCount: variants.length,
    suggestedPrice: model.guidePrice,
    ...sourceOf(series, lang),
    soldOut: variants.every(({ stock }) => stock === 0),
    isRecommended: isRecommended(series),
    createdAt: listedAt(model),
  }
}

/** All but a few series are recommended, which fills two pages of the home feed. */
export const isRecommended = ({ id }: Series): boolean => !SOLD_OUT_SERIES.has(id) && id % 100 !== 3

const PAINTWORK = texts('车身颜色', 'Color', 'Цвет кузова')
const CABIN = texts('内饰', 'Interior', 'Салон')
/**
 * Picked by Number(isLightCabin), so the dark cabin must stay first.
 */
const CABINS = [
  texts('黑色内饰', 'Black 黑', 'Чёрный 黑'),
  texts('米白内饰', 'Off-white 白', 'Молочный 白'),
]

/** The app finds a colour by its Chinese word, whatever the language. */
const colourName = (colour: Colour, lang: Lang) =>
  lang === 'zh' ? COLOUR[colour].zh : `${COLOUR[colour][lang]} ${COLOUR[colour].zh[0]}`

/**
 * Names a variant by its choices: the title is that of the model followed by the values of the
 * specs.
 */
function skuOf(
  model: Model,
  { id, colour, isLightCabin, price, stock }: Variant,
  lang: Lang,
): NewCarSku {
  const spec = (attributeId: number, name: Texts, valueId: number, value: string) => ({
    attributeId,
    attributeName: name[lang],
    valueId,
    value,
  })
  // A colour's value id is its place among the keys of COLOUR plus one, so reordering that
  // dictionary changes the ids. Cabins have 101 and 102, and are named only where there is a
  // choice.
  const choices = [
    spec(1, PAINTWORK, Object.keys(COLOUR).indexOf(colour) + 1, colourName(colour, lang)),
    ...(model.guidePrice >= DEAR
      ? [spec(2, CABIN, 101 + Number(isLightCabin), CABINS[Number(isLightCabin)]![lang])]
      : []),
  ]
  // With one variant there is nothing to choose. The title then gets an empty ending, which trim
  // takes off.
  const specs = PLAIN_SERIES.has(model.series.id) ? [] : choices
  return {
    id,
    price,
    stockCount: stock,
    title: [model.title[lang], specs.map(({ value }) => value).join(', ')].join(' ').trim(),
    officialRecommendedPrice: model.guidePrice,
    specs,
  }
}

const DESCRIPTION = texts(
  '厂家直供出口现车，含全套出口文件。签约后 7 至 15 天可发运，车机可切换为英语或俄语。',
  'Delivered by the maker for export, with all export papers. Ships 7 to 15 days after the contract is signed. The display can be set to English or Russian.',
  'Поставка от завода на экспорт с полным пакетом документов. Отправка через 7–15 дней после подписания договора. Интерфейс можно переключить на русский или английский.',
)

/**
 * The table is built twice: in Chinese inside highlightsOf, to find the tags, and in the caller's
 * language for configs.
 */
export function spuDetail(call: Call, id: number): NewCarSpuDetail {
  const { lang } = call
  const model = findModel(id)
  // An unknown id and a model whose series is not sold new get the same answer.
  if (!model?.series.isNew) throw notFound()
  const { series, energyType, displacement, powerHp, gearboxType, driveType, bodyStructure } = model
  return {
    id,
    title: model.title[lang],
    coverImage: pictureAddress(call)(carKey(lookOf(model))),
    ...names(model, lang),
    year: MODEL_YEAR,
    energyType,
    displacement,
    powerHp,
    gearboxType,
    emissionStandard: energyType === 'Electric' ? 'Zero emission' : 'China 6',
    driveType,
    bodyStructure,
    ...sourceOf(series, lang),
    manufactureDate: `2026-0${4 + spread(id, 5)}`,
    description: DESCRIPTION[lang],
    suggestedPrice: model.guidePrice,
    highlights: tagsOf(lang, highlightsOf(model)).map((tag) => tag.name),
    images: asImages(galleryOf(lookOf(model)), pictureAddress(call)),
    skus: variantsOf(model).map((variant) => skuOf(model, variant, lang)),
    configs: configurationOf(model, lang),
    sourceChannel: 'factory',
    createdAt: listedAt(model),
  }
}

/**
 * Looks only at the models in the series it is given, and needs at least one: the minimum of none
 * is Infinity.
 */
const lowestPriceOf = (series: Series) => Math.min(...series.models.map(lowestPrice))

/**
 * Keeps each value once, in the order of first appearance: a, b, a becomes "a,b".
 */
const joined = <T>(values: T[]) => [...new Set(values)].join(',')

/**
 * The series may be a copy with fewer models. The lowest price, the count, the gearboxes and the
 * drives then describe the models left, while body and soldOut still speak for the whole series.
 */
export function seriesListItem(call: Call, series: Series): NewCarSeriesListItem {
  const { lang } = call
  const { id, brand, models } = series
  return {
    seriesId: id,
    seriesName: series.name[lang],
    brandId: brand.id,
    brandName: brand.name[lang],
    coverImage: pictureAddress(call)(seriesPicture(series)),
    minPrice: lowestPriceOf(series),
    spuCount: models.length,
    soldOut: SOLD_OUT_SERIES.has(id),
    ...guidePrices(series),
    gearboxType: joined(models.map((model) => model.gearboxType)),
    bodyStructure: series.body,
    driveType: joined(models.map((model) => model.driveType)),
  }
}

/** Whether a model is among those asked for. */
const fits = (model: Model, query: NewCarSpuQuery) =>
  (!query.brandId || model.series.brand.id === query.brandId) &&
  (!query.seriesId || model.series.id === query.seriesId) &&
  (!query.modelId || model.id === query.modelId) &&
  (!query.energyType || model.energyType === query.energyType) &&
  (!query.gearboxType || model.gearboxType === query.gearboxType) &&
  (!query.driveType || model.driveType === query.driveType) &&
  (!query.bodyStructure || model.bodyStructure === query.bodyStructure) &&
  (query.priceMin === undefined || lowestPrice(model) >= query.priceMin) &&
  (query.priceMax === undefined || lowestPrice(model) <= query.priceMax)

/** Asks of models whether they go by all the words of a keyword, be it by a name or by a value. */
export function calledBy(keyword?: string): (model: Model) => boolean {
  // Read once, before the returned function runs, so that the keyword is not parsed again for each
  // model.
  const words = readKeyword(keyword)
  return (model) => {
    // Colours belong to the series and are several; the other fields have one value on the model
    // itself.
    const valuesOf = (field: ValueField): string[] =>
      field === 'colorExterior' ? model.series.colours : [model[field]]
    // Every word must fit, but one of its names is enough: "corola" fits a model whose search text
    // has "corolla".
    return words.every(({ names, standsFor }) => {
      if (!standsFor) return names.some((name) => model.searchText.includes(name))
      // A word for a value fits by that value, as "White" among the colours of the series. Where
      // it is a name too, the search text may also match, with name read as a pattern.
      const { field, values, name, isName } = standsFor
      return (
        valuesOf(field).some((value) => values.includes(value)) ||
        (isName && RegExp(name).test(model.searchText))
      )
    })
  }
}

const inPlace = (
  series: Series,
  lang: Lang,
  { province, city }: { province?: string; city?: string },
) => {
  // Names are compared, so a filter must be in the same language as the call. A filter that is
  // missing or empty lets every place through.
  const source = sourceOf(series, lang)
  return (!province || source.province === province) && (!city || source.city === city)
}

/** The order asked for, else the catalogue's own. */
const sorted = <T>(items: T[], priceOf: (item: T) => number, sort?: string): T[] => {
  if (!sort) return items
  // Anything but price_desc sorts upwards.
  const direction = sort === 'price_desc' ? -1 : 1
  // Sorting works in place, so a copy is sorted and the caller's list keeps its order.
  return [...items].sort((a, b) => direction * (priceOf(a) - priceOf(b)))
}

/** One model of each series first, then the others: the top of the list is as varied as the catalogue. */
export const newModels: Model[] = [0, 1, 2].flatMap((index) =>
  newSeries.flatMap((series) => series.models.slice(index, index + 1)),
)

/**
 * Starts from newModels, whose mixed order stays when no sort is asked for.
 */
export function listNewCars(call: Call, query: NewCarSpuQuery): PageResult<NewCarSpuListItem> {
  const models = newModels.filter(
    (model) => fits(model, query) && inPlace(model.series, call.lang, query),
  )
  // The page is cut before the items are built, so pictures and texts are made only for the models
  // shown.
  const { list, ...page } = pageOf(sorted(models, lowestPrice, query.sort), query)
  return { ...page, list: list.map((model) => spuListItem(call, model)) }
}

export function listNewSeries(
  call: Call,
  query: NewCarSeriesQuery,
): PageResult<NewCarSeriesListItem> {
  // Made once for all series, as it reads the keyword.
  const isCalled = calledBy(query.keyword)
  // Of each series only the models that were asked for: its price and their number are theirs.
  const series = newSeries
    .filter((each) => inPlace(each, call.lang, query))
    .map((each) => ({
      ...each,
      models: each.models.filter((model) => fits(model, query) && isCalled(model)),
    }))
    .filter(({ models }) => models.length)
  // Sorts by the models left: if a series has lowest prices of 180,000 and 260,000 and priceMin is
  // 200,000, it counts as 260,000.
  const { list, ...page } = pageOf(sorted(series, lowestPriceOf, query.sort), query)
  return { ...page, list: list.map((each) => seriesListItem(call, each)) }
}

/**
 * Pages through the models in the series' own order, while names and guide prices are taken from
 * the whole series. A series that is unknown or not sold new is not found.
 */
export function seriesDetail(call: Call, id: number, query: PageQuery): NewCarSeriesDetail {
  const series = findSeries(id)
  if (!series?.isNew) throw notFound()
  const { list, total } = pageOf(series.models, query)
  return {
    seriesId: id,
    seriesName: series.name[call.lang],
    brandId: series.brand.id,
    brandName: series.brand.name[call.lang],
    ...guidePrices(series),
    spus: list.map((model) => spuListItem(call, model)),
    total,
  }
}
