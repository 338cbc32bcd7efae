/*
 * Answers the search across all groups and the suggestions shown while typing. New cars are
 * matched in memory and used cars in the database, both by the same keyword. The search gathers
 * its finders from here and from the other domains, runs those that the type asks for, and adds a
 * count by brand. Suggestions take a shorter way and return a few names of each kind.
 */
import type {
  SearchBrandHit,
  SearchGroups,
  SearchQuery,
  SearchResponse,
  SuggestResponse,
} from '../../src/api/search'
import { allSeries, brands, findBrand } from '../catalogue/catalogue'
import { readKeyword } from '../catalogue/keyword'
import { calledBy, newModels, spuListItem } from '../catalogue/new-cars'
import { pageOf } from '../core/lists'
import type { SearchedGroups } from '../core/backend'
import type { Call } from '../core/route'
import { listDealers } from '../dealers'
import { pictureAddress } from '../files/keys'
import { carFilters } from '../used-cars/filters'
import { listUsedCars, suggestUsedCars } from '../used-cars/lists'
import { isOnSale } from '../used-cars/records'

const MOST_SUGGESTED = 8

/**
 * Without a brand, or with 0, all brands are searched.
 */
const newCarsCalled = (keyword: string, brandId?: number) =>
  newModels
    .filter((model) => !brandId || model.series.brand.id === brandId)
    .filter(calledBy(keyword))

/** What this domain can find itself; articles and videos come from theirs. */
const ownGroups: SearchedGroups = {
  newCar(call, query) {
    const { list, total } = pageOf(newCarsCalled(query.keyword, query.brandId), query)
    return { total, list: list.map((model) => spuListItem(call, model)) }
  },
  usedCar: listUsedCars,
  dealer: listDealers,
}

/** How many cars of each brand a search finds, most first. */
function brandHits(call: Call, keyword: string): SearchBrandHit[] {
  // Both kinds are added up under one brand: 2 new models and 5 used listings give 7.
  const counts = new Map<number, number>()
  const add = (brandId: number, count: number) =>
    counts.set(brandId, (counts.get(brandId) ?? 0) + count)
  newCarsCalled(keyword).forEach((model) => add(model.series.brand.id, 1))
  // Uses the filters for used cars with the keyword alone, and passes their values beside the
  // query instead of writing them into it.
  const { fits, wanted } = carFilters(call, { keyword })
  call.db
    .all<{ brandId: number; count: number }>(
      `select brandId, count(*) as count from vehicles
       where ${isOnSale} ${fits} group by brandId`,
      wanted,
    )
    .forEach(({ brandId, count }) => add(brandId, count))
  const address = pictureAddress(call)
  return [...counts]
    .sort(([, a], [, b]) => b - a)
    .flatMap(([id, vehicleCount]) => {
      // A brand that the catalogue does not know is dropped, since it has neither name nor logo to
      // show.
      const brand = findBrand(id)
      return brand
        ? { id, name: brand.name[call.lang], logo: address(brand.logo), vehicleCount }
        : []
    })
}

export function search(call: Call, query: SearchQuery): SearchResponse {
  const { keyword, type = 'all', page = 1, pageSize = 20 } = query
  // Later sources win, so a domain that brings a group of the same name replaces the one from
  // here. The empty object takes the changes, which keeps ownGroups as it is.
  const searched: SearchedGroups = Object.assign(
    {},
    ownGroups,
    ...call.domains.map((domain) => domain.search),
  )
  const groups: SearchGroups = Object.fromEntries(
    Object.entries(searched)
      .filter(([group]) => type === 'all' || type === group)
      .map(([group, find]) => [group, find(call, query)]),
  )
  // The count looks at the keyword only: the type and brand of the query narrow the groups but not
  // this list.
  const hits = brandHits(call, keyword)
  return { keyword, type, page, pageSize, groups, brandAgg: { total: hits.length, list: hits } }
}

export function suggest(call: Call, keyword: string): SuggestResponse {
  const { lang } = call
  const address = pictureAddress(call)
  const words = readKeyword(keyword)
  // Each word must be met, by whichever of its names. A keyword that yields no words meets this
  // for everything, and the cut to eight then limits the reply.
  const isNamed = ({ searchText }: { searchText: string }) =>
    words.every(({ names }) => names.some((name) => searchText.includes(name)))
  const first = <T>(items: T[]) => items.slice(0, MOST_SUGGESTED)

  const series = allSeries.filter(isNamed)
  // Two new cars at most leave room for up to five used ones after them, so a common word still
  // suggests both kinds.
  const newCars = newCarsCalled(keyword).slice(0, 2)
  const usedCars = suggestUsedCars(call, keyword, 5)
  return {
    keyword,
    brands: first(brands.filter(isNamed)).map(({ id, name, logo }) => ({
      id,
      name: name[lang],
      logo: address(logo),
    })),
    series: first(series).map(({ id, title, brand }) => ({
      id,
      name: title[lang],
      brandId: brand.id,
    })),
    models: first(series.flatMap(({ models }) => models)).map(({ id, title, series }) => ({
      id,
      name: title[lang],
      seriesId: series.id,
    })),
    vehicles: [
      ...newCars.map((model) => ({ ...spuListItem(call, model), type: 'newCar' as const })),
      ...usedCars.map((car) => ({ ...car, type: 'usedCar' as const })),
    ].map(({ type, id, title, coverImage }) => ({ type, id, title, coverImage })),
  }
}
