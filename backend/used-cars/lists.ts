import type { PageQuery, PageResult } from '../../src/api/paging'
import type { UsedCarListItem, UsedCarListQuery } from '../../src/api/used-cars'
import { shareReply } from '../core/keep'
import { selectPage } from '../core/paging'
import type { Call } from '../core/route'
import { searchWords } from '../core/texts'
import { isPublic, listItem, selectVehicles, type VehicleRow } from './records'

/** What lists show, of `vehicles` joined with their `dealers`. */
export const isOnSale = `${isPublic} and vehicles.status = 1`

// A value that is not given is null and lets every car pass.
const FILTERS = `
  (:dealerId is null or dealerId = :dealerId)
  and (:brandId is null or brandId = :brandId)
  and (:seriesId is null or seriesId = :seriesId)
  and (:modelId is null or modelId = :modelId)
  and (:priceMin is null or price >= :priceMin)
  and (:priceMax is null or price <= :priceMax)
  and (:yearMin is null or year >= :yearMin)
  and (:yearMax is null or year <= :yearMax)
  and (:mileageMin is null or mileage >= :mileageMin)
  and (:mileageMax is null or mileage <= :mileageMax)
  and (:energyType is null or energyType = :energyType)
  and (:gearboxType is null or gearboxType = :gearboxType)
  and (:driveType is null or driveType = :driveType)
  and (:bodyStructure is null or bodyStructure = :bodyStructure)
  and (:emissionStandard is null or emissionStandard = :emissionStandard)
  and (:displacement is null or displacement = :displacement)
  and (:colorExterior is null or colorExterior = :colorExterior)
  and (:dealerType is null or dealerType = :dealerType)
  and (:countryCode is null or vehicles.countryCode = :countryCode)
  and (:provinceCode is null or vehicles.provinceCode = :provinceCode)
  and (:cityCode is null or vehicles.cityCode = :cityCode)
  and not exists (select 1 from json_each(:words) where not instr(vehicles.search, value))
  and not exists (select 1 from json_each(:highlightIds) as wanted
    where wanted.value not in (select value from json_each(vehicles.highlightIds)))`

const ORDERS = {
  recommended: 'isRecommended desc, vehicles.createdAt desc',
  price_asc: 'price',
  price_desc: 'price desc',
  mileage_asc: 'mileage',
  year_desc: 'year desc',
}

/** What buyers can ask for, and the dealer whose page is shown. */
type ListQuery = UsedCarListQuery & { dealerId?: number }

/** Whether lists look different for this user: a favourite is marked, and who holds a car finds it unlocked. */
const hasOwnMarks = ({ db, user }: Call): boolean =>
  user !== undefined &&
  db.one(
    `select 1 where exists (select 1 from favorites where userId = :id)
       or exists (select 1 from vehicles where lockedBy = :id and lockedBy <> 0)`,
    { id: user.id },
  ) !== undefined

function listFor(
  call: Call,
  name: string,
  where: string,
  order: string,
  query: ListQuery,
): PageResult<UsedCarListItem> {
  const userId = hasOwnMarks(call) ? call.user!.id : 0
  const tables = ['vehicles', 'dealers', ...(userId ? ['favorites'] : [])]
  return shareReply(call, tables, [name, userId, query], () => {
    const { keyword, ...filters } = query
    const { list, ...page } = selectPage<VehicleRow>(
      call,
      `${selectVehicles} where ${where} order by ${order}, vehicles.id desc`,
      { ...filters, words: searchWords(keyword), lang: call.lang, userId },
      query,
    )
    return { ...page, list: list.map((row) => listItem(call, row)) }
  })
}

export const listUsedCars = (call: Call, query: ListQuery): PageResult<UsedCarListItem> =>
  listFor(
    call,
    'used cars',
    `${isOnSale} and ${FILTERS}`,
    ORDERS[query.sort ?? 'recommended'],
    query,
  )

/** Cars whose price is furthest below that of a new one. */
export const listBestValue = (call: Call, query: PageQuery): PageResult<UsedCarListItem> =>
  listFor(
    call,
    'best value',
    `${isOnSale} and not vehicles.lockedBy and suggestedPrice > price`,
    '1.0 * price / suggestedPrice',
    query,
  )

export const listRecommended = (call: Call, query: PageQuery): PageResult<UsedCarListItem> =>
  listFor(call, 'recommended', `${isOnSale} and isRecommended`, 'vehicles.createdAt desc', query)
