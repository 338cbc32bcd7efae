import type { PageQuery, PageResult } from '../../src/api/paging'
import type { UsedCarListItem, UsedCarListQuery } from '../../src/api/used-cars'
import { shareReply } from '../core/keep'
import { selectPage } from '../core/paging'
import type { Call } from '../core/route'
import { searchWords } from '../core/texts'
import { fitsFilters } from './filters'
import { isPublic, listItem, selectVehicles, type VehicleRow } from './records'

/** What lists show, of `vehicles` joined with their `dealers`. */
export const isOnSale = `${isPublic} and vehicles.status = 1`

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
    `${isOnSale} and ${fitsFilters}`,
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
