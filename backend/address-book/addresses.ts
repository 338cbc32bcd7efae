/*
 * Stores the delivery addresses of users and keeps one of them the default as long as a user has
 * any. Adding and changing both check the port, write the row and then let `keepOneDefault` settle
 * the flag over the user's rows. Removing passes the flag on only when the default itself goes. An
 * address is looked up by id and user together, so that somebody else's counts as not found.
 */
import type { AddressPayload, OrderAddress, PartnerAddress } from '../../src/api/addresses'
import type { Backend } from '../core/backend'
import { notFound, refusal } from '../core/failures'
import { MOST_ROWS } from '../core/paging'
import type { Call } from '../core/route'
import type { Lang } from '../core/texts'
import type { User } from '../core/who'
import { isPort, portName } from '../regions/ports'
import { withNames } from '../regions/regions'

/**
 * With `autoincrement` an id is not given out again after a removal, so a higher id always means a
 * later address.
 */
export const addressesSchema = `
  create table addresses (
    id integer primary key autoincrement,
    userId integer references users,
    countryCode text,
    provinceCode text,
    cityCode text,
    districtCode text,
    portCode text,
    consignee text,
    phone text,
    address text,
    companyName text,
    email text,
    remark text,
    isDefault integer
  );
  create index addresses_user on addresses (userId);
`

export type AddressRow = Omit<AddressPayload, 'isDefault'> & { id: number; isDefault: number }

/** An address with the names of its places, as an order keeps and shows it. */
export const orderAddress = (row: Omit<AddressRow, 'id'>, lang: Lang): OrderAddress => ({
  ...withNames(row, lang),
  portCode: row.portCode,
  portName: portName(row.portCode, lang),
  consignee: row.consignee,
  phone: row.phone,
  address: row.address,
  companyName: row.companyName,
  email: row.email,
})

export const findAddress = ({ db }: Backend, userId: number, id: number): AddressRow | undefined =>
  db.one('select * from addresses where id = :id and userId = :userId', { id, userId })

export const listAddresses = ({ db, lang, user }: Call<User>): PartnerAddress[] =>
  db
    .all<AddressRow>(
      'select * from addresses where userId = :userId order by isDefault desc, id desc limit :most',
      { userId: user.id, most: MOST_ROWS },
    )
    .map((row) => ({
      ...orderAddress(row, lang),
      id: row.id,
      remark: row.remark,
      isDefault: row.isDefault === 1,
    }))

/** Leaves a user with one default: the address just saved when it says so, else the one there was, else any other. */
function keepOneDefault({ db }: Backend, userId: number, saved: AddressPayload & { id: number }) {
  // The saved row scores 2 if it asks to be the default, else 0; the others score the 0 or 1 they
  // hold. On a tie the saved row comes last and the lowest id wins: if 7 gives up the default
  // beside 3 and 5, 3 gets it. A lone address wins even with 0.
  const { id } = db.one<{ id: number }>(
    `select id from addresses where userId = :userId
     order by case id when :id then :isDefault * 2 else isDefault end desc, id = :id, id limit 1`,
    { userId, id: saved.id, isDefault: saved.isDefault },
  )!
  db.run('update addresses set isDefault = (id = :id) where userId = :userId', { userId, id })
}

/** What a car's freight costs follows from the port. */
function refuseUnknownPort({ portCode }: AddressPayload): void {
  if (!isPort(portCode))
    throw refusal(
      '请选择国家和目的港',
      'Please select a country and an arrival port',
      'Выберите страну и порт назначения',
    )
}

export function addAddress(backend: Backend, userId: number, address: AddressPayload): number {
  refuseUnknownPort(address)
  const id = backend.db.insert('addresses', { ...address, userId })
  // Comes after the insert, as the choice is made among the rows in the table.
  keepOneDefault(backend, userId, { ...address, id })
  return id
}

export function changeAddress(call: Call<User>, id: number, address: AddressPayload): void {
  // Goes before the port check, so an id that isn't the caller's is not found whatever the port.
  if (!findAddress(call, call.user.id, id)) throw notFound()
  refuseUnknownPort(address)
  call.db.update('addresses', id, { ...address })
  keepOneDefault(call, call.user.id, { ...address, id })
}

export function removeAddress(call: Call<User>, id: number): void {
  const { db, user } = call
  const address = findAddress(call, user.id, id)
  if (!address) throw notFound()
  db.run('delete from addresses where id = :id', { id })
  // Read before the row was deleted. The newest address takes over; if none is left, `max(id)` is
  // null and nothing changes.
  if (address.isDefault)
    db.run(
      `update addresses set isDefault = 1
       where id = (select max(id) from addresses where userId = :userId)`,
      { userId: user.id },
    )
}
