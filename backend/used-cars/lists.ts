import type { PageQuery, PageResult } from '../../src/api/paging'
import type { UsedCarListItem, UsedCarListQuery } from '../../src/api/used-cars'
import { shareReply } from '../core/keep'
import { selectPage } from '../core/paging'
import type { Call } from '../core/route'
import { pictureAddress } from '../files/keys'
import { carFilters } from './filters'
import { isOnSale, listItem, SALE_TABLES, selectVehicles, type VehicleRow } from './records'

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
  const tables = [...SALE_TABLES, ...(userId ? ['favorites'] : [])]
  return shareReply(call, tables, [name, userId, query], () => {
    const { fits, wanted } = carFilters(call, query)
    const { list, ...page } = selectPage<VehicleRow>(
      call,
      `${selectVehicles} where ${where} ${fits}
       order by ${order}, vehicles.id desc`,
      { ...wanted, lang: call.lang, userId },
      query,
    )
    return { ...page, list: list.map((row) => listItem(call, row)) }
  })
}

export const listUsedCars = (call: Call, query: ListQuery): PageResult<UsedCarListItem> =>
  listFor(call, 'used cars', isOnSale, ORDERS[query.sort ?? 'recommended'], query)

/** The first cars that a keyword finds. Counting all of them would take as long again. */
export const suggestUsedCars = (
  call: Call,
  keyword: string,
  limit: number,
): Pick<UsedCarListItem, 'id' | 'title' | 'coverImage'>[] => {
  const { fits, wanted } = carFilters(call, { keyword })
  return call.db
    .all<Pick<VehicleRow, 'id' | 'title' | 'coverImage'>>(
      `select id, title ->> :lang as title, coverImage from vehicles
       where ${isOnSale} ${fits}
       order by ${ORDERS.recommended}, id desc limit :limit`,
      { ...wanted, lang: call.lang, limit },
    )
    .map((car) => ({ ...car, coverImage: pictureAddress(call)(car.coverImage) }))
}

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
  listFor(
    call,
    'recommended',
    `${isOnSale} and isRecommended = 1`,
    'vehicles.createdAt desc',
    query,
  )
