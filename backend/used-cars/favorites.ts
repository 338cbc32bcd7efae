/*
 * Keeps which user saved which car and when, and pages through a user's saved cars. Counting and
 * listing share one condition, so the number agrees with the list. Saving is stricter, since it
 * goes through `findVehicle`: a car whose status has become 3 stays in the list of those who have
 * it, but cannot be added any more. Rows leave when the user removes a car or when
 * `forgetFavorites` is called for the vehicle.
 */
import type { FavoriteVehicle } from '../../src/api/favorites'
import type { PageQuery, PageResult } from '../../src/api/paging'
import type { Backend } from '../core/backend'
import { DAY, timeFromNow } from '../core/clock'
import { notFound } from '../core/failures'
import { selectPage } from '../core/paging'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { tagsOf } from '../dictionaries/tags'
import { findVehicle } from './detail'
import { listItem, selectVehicles, type VehicleRow } from './records'

/**
 * The primary key allows one row for a user and a car, which `insert or ignore` in `addFavorite`
 * counts on. It begins with userId, so finding rows by vehicleId alone needs the second index.
 */
export const favoritesSchema = `
  create table favorites (
    userId integer, vehicleId integer, createdAt text, primary key (userId, vehicleId)
  ) without rowid;
  create index favorites_vehicle on favorites (vehicleId);
`

/** Also cars that are sold by now, but none that was taken back for review. */
const isListed = 'cars.auditStatus = 1 and cars.dealerId is not null'

/** As many as the list has. */
export const countFavorites = ({ db }: Backend, userId: number): number =>
  db.one<{ count: number }>(
    `select count(*) as count from favorites join vehicles as cars on cars.id = vehicleId
     where userId = :userId and ${isListed}`,
    { userId },
  )!.count

export function listFavorites(call: Call<User>, query: PageQuery): PageResult<FavoriteVehicle> {
  const { lang, user } = call
  // `isListed` names its columns by the alias `cars`, so the joined query has to keep that alias.
  // Cars saved at the same moment are ordered by id, which keeps the pages stable.
  const page = selectPage<VehicleRow & { addedAt: string }>(
    call,
    // Out of the inner query the title comes in all languages.
    `select cars.*, cars.title ->> :lang as title, favorites.createdAt as addedAt from favorites
       join (${selectVehicles}) as cars on cars.id = favorites.vehicleId
     where favorites.userId = :userId and ${isListed}
     order by favorites.createdAt desc, cars.id desc`,
    { lang, userId: user.id },
    query,
  )
  // The fields after `listItem` must stay there: its `createdAt` is that of the listing, and here
  // the time of saving replaces it.
  return {
    ...page,
    list: page.list.map((row) => ({
      ...listItem(call, row),
      vehicleId: row.id,
      displacement: row.displacement,
      status: row.status,
      tags: tagsOf(lang, JSON.parse(row.tagIds)),
      highlights: tagsOf(lang, JSON.parse(row.highlightIds)),
      createdAt: row.addedAt,
    })),
  }
}

export function addFavorite(call: Call<User>, vehicleId: number): void {
  if (!findVehicle(call, vehicleId)) throw notFound()
  // Saving a car again changes nothing, so it keeps its first time and its place in the list. The
  // values go in by position and must follow the column order of `favoritesSchema`.
  call.db.run('insert or ignore into favorites values (:userId, :vehicleId, :now)', {
    userId: call.user.id,
    vehicleId,
    now: timeFromNow(call),
  })
}

/**
 * With 4.1 days between them, the first car is saved 2 days ago and the 45th 2 + 44 * 4.1 = 182.4
 * days ago.
 */
const SAMPLE_FAVORITES = 45

/** Lets the first buyer find cars that were saved over half a year; some have been sold since. */
export const sampleFavorites = (backend: Backend): void =>
  backend.db
    .all<{ id: number }>(
      `select vehicles.id from vehicles
       where auditStatus = 1 and id > 1005 and id % 5 <> 2 order by id limit :count`,
      { count: SAMPLE_FAVORITES },
    )
    .forEach(({ id }, index) =>
      backend.db.run(
        `insert into favorites select id, :vehicleId, :savedAt from users where email = 'alexey@example.com'`,
        { vehicleId: id, savedAt: timeFromNow(backend, -(2 + index * 4.1) * DAY) },
      ),
    )

/**
 * Removing a car that was not saved matches no row and passes quietly.
 */
export const removeFavorite = ({ db, user }: Call<User>, vehicleId: number): void =>
  void db.run('delete from favorites where userId = :userId and vehicleId = :vehicleId', {
    userId: user.id,
    vehicleId,
  })

/** Nobody keeps a car whose listing was deleted. */
export const forgetFavorites = ({ db }: Backend, vehicleId: number): void =>
  void db.run('delete from favorites where vehicleId = :vehicleId', { vehicleId })
