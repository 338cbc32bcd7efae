/*
 * Assembles what the page of one used car tells, and supplies the lookup of a public listing that
 * saving a favourite relies on too. A request first fetches the row; without one it ends in null,
 * and no view is counted. Otherwise the view is counted, and the row's ids lead to the dealer, the
 * model's configuration and the caller's own order.
 */
import type { UsedCarDetail, VehicleDealer } from '../../src/api/used-cars'
import { findModel } from '../catalogue/catalogue'
import { configurationOf } from '../catalogue/configuration'
import { dayInChina } from '../core/clock'
import type { Call } from '../core/route'
import { tagsOf } from '../dictionaries/tags'
import { pictureAddress } from '../files/keys'
import { factsOf, isLocked, isPublic, selectVehicles, type VehicleRow } from './records'
import { SOLD } from './trade'

/** A listing that buyers may see. */
export const findVehicle = (call: Call, id: number): VehicleRow | undefined =>
  call.db.one(`${selectVehicles} where vehicles.id = :id and ${isPublic}`, {
    id,
    lang: call.lang,
    userId: call.user?.id ?? 0,
  })

function dealerOf(call: Call, id: number): VehicleDealer {
  const address = pictureAddress(call)
  // The row must exist: `isPublic` has already compared the `auditStatus` of this dealer, and a
  // missing dealer fails that test.
  const dealer = call.db.one<VehicleDealer>(
    `select id, enterpriseName ->> :lang as enterpriseName, logo, avatar, contactName, contactPhone, contactWechat,
       contactWhatsapp, contactTelegram, contactInstagram, contactEmail, companyAddress ->> :lang as companyAddress,
       dealerType, tier
     from dealers where id = :id`,
    { id, lang: call.lang },
  )!
  return { ...dealer, logo: address(dealer.logo), avatar: address(dealer.avatar) }
}

const countView = (call: Call, vehicleId: number) =>
  call.db.ifPossible(() =>
    call.db.run(
      `insert into vehicleViews values (:vehicleId, :day, 1) on conflict do update set count = count + 1`,
      { vehicleId, day: dayInChina(call) },
    ),
  )

/** The caller's order that holds the car or has bought it: what he sees of the car leads there. */
function ownOrderOf({ db, user }: Call, { id, lockedBy, status }: VehicleRow): number {
  // Spares the query where it is not needed: for user 7, a car on sale with lockedBy 9 gives 0 at
  // once, while lockedBy 7 or a sold car goes on to the orders.
  if (!user || (lockedBy !== user.id && status !== SOLD)) return 0
  const order = db.one<{ id: number }>(
    `select id from orders where vehicleId = :id and buyerId = :userId and status <> 'CANCELLED'
     order by id desc limit 1`,
    { id, userId: user.id },
  )
  return order?.id ?? 0
}

export function usedCarDetail(call: Call, id: number): UsedCarDetail | null {
  const { lang } = call
  const row = findVehicle(call, id)
  if (!row) return null
  countView(call, id)
  const model = findModel(row.modelId)
  // `locked` must follow the facts: with lockedBy 7, `factsOf` says true to everybody, but user 7
  // himself has to get false.
  return {
    ...factsOf(row, lang, pictureAddress(call)),
    locked: isLocked(row, call),
    isRecommended: row.isRecommended === 1,
    videos: [],
    tags: tagsOf(lang, JSON.parse(row.tagIds)),
    highlights: tagsOf(lang, JSON.parse(row.highlightIds)),
    dealer: dealerOf(call, row.dealerId),
    configs: model ? configurationOf(model, lang) : [],
    favorite: row.favorite,
    ownOrderId: ownOrderOf(call, row),
  }
}
