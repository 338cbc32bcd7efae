/*
 * Builds the tree of brands, series and models from the seed data once, when the module loads, and
 * answers from memory after that. Names, titles and search texts are put together on the way down,
 * each level using those above it. The maps by id are made when the tree is complete. The
 * `catalog` functions turn parts of it into lists in one language.
 */
import { pinyin } from 'pinyin-pro'
import type { CatalogBrand, CatalogModel, CatalogSeries } from '../../src/api/dictionaries'
import { titleText, wordSet } from '../core/spelling'
import { fill, sameInAll, texts, type Lang, type Texts } from '../core/texts'
import { brandKey, type CarBody } from '../pictures'
import type { Body, Drive, Energy, Gearbox } from '../dictionaries/options'
import { BRANDS, type Grade, type SeriesSeed } from './series-data'

export const GRADES: Record<Grade, Texts> = {
  Comfort: texts('舒适型', 'Comfort', 'Comfort'),
  Luxury: texts('豪华型', 'Luxury', 'Luxury'),
  Premium: texts('尊享型', 'Premium', 'Premium'),
  Flagship: texts('旗舰型', 'Flagship', 'Flagship'),
  Sport: texts('运动型', 'Sport', 'Sport'),
  Pro: texts('Pro', 'Pro', 'Pro'),
  Max: texts('Max', 'Max', 'Max'),
  Ultra: texts('Ultra', 'Ultra', 'Ultra'),
}

export interface Brand {
  id: number
  name: Texts
  alsoCalled: string[]
  logo: string
  series: Series[]
  /** What a search looks into, for all its names; series and models have theirs. */
  searchText: string
}

export interface Series extends Omit<SeriesSeed, 'zh' | 'en' | 'trims'> {
  /**
   * Points back to the brand that lists this series, so the tree has cycles and can't be passed to
   * `JSON.stringify` as it stands.
   */
  brand: Brand
  name: Texts
  /** With the brand. */
  title: Texts
  searchText: string
  /** What its pictures show. */
  shape: CarBody
  models: Model[]
}

/** A model is a trim of a series. */
export interface Model {
  id: number
  series: Series
  name: Texts
  /** Brand, series and model. */
  title: Texts
  searchText: string
  energyType: Energy
  /** Litres as text, "0" for an electric car. */
  displacement: string
  powerHp: number
  gearboxType: Gearbox
  driveType: Drive
  bodyStructure: Body
  guidePrice: number
}

const joined = (first: Texts, second: Texts): Texts => fill(sameInAll('{0} {1}'), first, second)

/**
 * The brand is made with an empty list and filled afterwards, because each series needs the brand
 * object to point to.
 */
export const brands: Brand[] = BRANDS.map(({ zh, en, series, ...seed }) => {
  const brand: Brand = {
    ...seed,
    name: texts(zh, en, en),
    logo: brandKey(en),
    series: [],
    searchText: titleText([zh, en, ...seed.alsoCalled]),
  }
  brand.series = series.map((seed) => buildSeries(seed, brand))
  return brand
})

function buildSeries({ zh, en, trims, ...seed }: SeriesSeed, brand: Brand): Series {
  const name = texts(zh, en, en)
  const title = joined(brand.name, name)
  // Takes in the title in each language and the other names of both brand and series, so a search
  // by a brand's other name also finds its models.
  const searchTextOf = (title: Texts) =>
    titleText([...brand.alsoCalled, ...seed.alsoCalled, ...Object.values(title)])
  const series: Series = {
    ...seed,
    brand,
    name,
    title,
    searchText: searchTextOf(title),
    shape: seed.body.toLowerCase() as CarBody,
    models: [],
  }
  // The trims are tuples read by position. As with the brand, `series` has to exist before its
  // models can point to it.
  series.models = trims.map(
    ([trim, grade, energyType, litres, powerHp, gearboxType, driveType, guidePrice], index) => {
      // Only the word "diesel" is translated: a trim "2.0 diesel" of grade Comfort becomes "2.0 柴油
      // 舒适型", "2.0 diesel Comfort" and "2.0 дизель Comfort".
      const name = texts(
        `${trim.replace('diesel', '柴油')} ${GRADES[grade].zh}`,
        `${trim} ${GRADES[grade].en}`,
        `${trim.replace('diesel', 'дизель')} ${GRADES[grade].ru}`,
      )
      // 2 becomes "2.0"; 0 litres becomes "0" and stays out of the search text.
      const displacement = litres ? litres.toFixed(1) : '0'
      // The id follows from the position: series 12 has models 121, 122 and so on. Ten trims fit,
      // as an eleventh would get 131, the first of series 13. A trim put in before others shifts
      // their ids.
      return {
        id: seed.id * 10 + index + 1,
        series,
        name,
        title: joined(title, name),
        // Not every name tells the size of the engine.
        searchText: wordSet([searchTextOf(joined(title, name)), litres ? displacement : '']),
        energyType,
        displacement,
        powerHp,
        gearboxType,
        driveType,
        bodyStructure: seed.body,
        guidePrice,
      }
    },
  )
  return series
}

export const allSeries: Series[] = brands.flatMap((brand) => brand.series)

/**
 * If two items had the same id, the later one would replace the earlier.
 */
const byId = <T extends { id: number }>(items: T[]) => new Map(items.map((item) => [item.id, item]))
const brandsById = byId(brands)
const seriesById = byId(allSeries)
const modelsById = byId(allSeries.flatMap((series) => series.models))

export const findBrand = (id: number) => brandsById.get(id)
export const findSeries = (id: number) => seriesById.get(id)
export const findModel = (id: number) => modelsById.get(id)

/** How a brand is filed: in Chinese by its pinyin, read as a whole, since 长 alone may also be "zhang". */
const filedAs = ({ name }: Brand, lang: Lang): string =>
  lang === 'zh' ? pinyin(name.zh, { toneType: 'none' }).toUpperCase() : name.en

/**
 * Chinese names are compared by their pinyin, so English collation serves each language.
 */
const byName = (lang: Lang) => (a: Brand, b: Brand) =>
  filedAs(a, lang).localeCompare(filedAs(b, lang), 'en')

/**
 * `toSorted` gives a copy, so the shared `brands` keeps the order of the seeds.
 */
export const catalogBrands = (lang: Lang, address: (key: string) => string): CatalogBrand[] =>
  brands.toSorted(byName(lang)).map((brand) => {
    // The same key sorts and files a brand, so equal letters stand together: 长安 is read as "CHANG
    // AN" and goes under C.
    const letter = filedAs(brand, lang)[0]!
    const { id, name, logo } = brand
    return { id, name: name[lang], logo: address(logo), initial: letter, firstLetter: letter }
  })

/** The range of the maker's prices over a series. */
export function guidePrices({ models }: Series) {
  // Counts on at least one model: over an empty list the minimum would be Infinity and the maximum
  // -Infinity.
  const prices = models.map((model) => model.guidePrice)
  return { suggestedMinPrice: Math.min(...prices), suggestedMaxPrice: Math.max(...prices) }
}

/**
 * An unknown brand gives an empty list, not a failure; `catalogModels` treats an unknown series
 * the same way.
 */
export const catalogSeries = (brandId: number, lang: Lang): CatalogSeries[] =>
  (findBrand(brandId)?.series ?? []).map((series) => ({
    id: series.id,
    name: series.name[lang],
    brandName: series.brand.name[lang],
    ...guidePrices(series),
  }))

export const catalogModels = (seriesId: number, lang: Lang): CatalogModel[] =>
  (findSeries(seriesId)?.models ?? []).map(({ id, name, series }) => ({
    id,
    name: name[lang],
    brandName: series.brand.name[lang],
    seriesName: series.name[lang],
  }))
