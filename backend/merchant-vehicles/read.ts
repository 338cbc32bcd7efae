import type {
  DealerVehicle,
  DealerVehicleListItem,
  DealerVehicleQuery,
} from '../../src/api/dealer-vehicles'
import type { PageResult } from '../../src/api/paging'
import type { AuditStatus } from '../../src/api/vehicles'
import { notFound } from '../core/failures'
import { selectPage } from '../core/paging'
import type { Call } from '../core/route'
import { isFound } from '../core/text-index'
import type { User } from '../core/who'
import { tagsOf } from '../dictionaries/tags'
import { pictureAddress } from '../files/keys'
import { carFilters, vehicleConditions } from '../used-cars/filters'
import { factsOf, selectVehicles, type VehicleRow } from '../used-cars/records'

interface OwnRow extends VehicleRow {
  auditStatus: AuditStatus
  publisherId: number
  drivingLicenceUrl: string
}

/** What the list and the page of a merchant's own listing have in common. */
function ownFacts(call: Call, row: OwnRow) {
  const { lang } = call
  const namesOf = (ids: string) => tagsOf(lang, JSON.parse(ids)).map(({ name }) => name)
  return {
    ...factsOf(row, lang, pictureAddress(call)),
    // What was never given stands as 0 in the form.
    transferCount: row.transferCount ?? 0,
    keyCount: row.keyCount ?? 0,
    auditStatus: row.auditStatus,
    publisherId: row.publisherId,
    // What merchants write is shown as it is, in every language.
    translateStatus: 0,
    tags: namesOf(row.tagIds),
    highlights: namesOf(row.highlightIds),
  }
}

const ownConditions = {
  ...vehicleConditions,
  // Dealers tell their cars apart by the end of the VIN.
  found: `(${isFound('vehicles')} or substr(vin, -4) = :lastFour)`,
  status: 'status = :status',
  auditStatus: 'auditStatus = :auditStatus',
}

/** The listings of the caller's shop in every state, newest first. */
export function listOwn(
  call: Call<User>,
  query: DealerVehicleQuery,
): PageResult<DealerVehicleListItem> {
  const { lang, user } = call
  const { fits, wanted } = carFilters(call, query, ownConditions)
  const page = selectPage<OwnRow>(
    call,
    `${selectVehicles} where dealerId = :dealerId ${fits}
     order by vehicles.createdAt desc, vehicles.id desc`,
    {
      ...wanted,
      lastFour: query.keyword?.trim().toUpperCase(),
      dealerId: user.dealerId,
      lang,
      userId: user.id,
    },
    query,
  )
  return {
    ...page,
    list: page.list.map((row) => ({
      ...ownFacts(call, row),
      isRecommended: row.isRecommended === 1,
      // An order holds a car until it ends.
      lockUntil: '',
    })),
  }
}

export function readOwn(call: Call<User>, id: number): DealerVehicle {
  const { db, lang, user } = call
  const row = db.one<OwnRow>(`${selectVehicles} where vehicles.id = :id and dealerId = :dealerId`, {
    id,
    dealerId: user.dealerId,
    lang,
    userId: user.id,
  })
  if (!row) throw notFound()
  return {
    ...ownFacts(call, row),
    tagIds: JSON.parse(row.tagIds),
    highlightIds: JSON.parse(row.highlightIds),
    videos: [],
    drivingLicenceUrl: pictureAddress(call)(row.drivingLicenceUrl),
  }
}
