import type { Backend } from '../core/backend'

/** The status of a listing whose car is paid. */
export const SOLD = 2

/** Holds a car for a buyer who orders it; false when it is no longer free. */
export function lockVehicle({ db }: Backend, vehicleId: number, buyerId: number): boolean {
  const { changes } = db.run(
    `update vehicles set lockedBy = :buyerId
     where id = :vehicleId and status = 1 and auditStatus = 1 and lockedBy in (0, :buyerId)`,
    { vehicleId, buyerId },
  )
  if (!changes) return false
  // The buyer relies on what its photos have shown.
  db.run(
    `update files set isHandedOver = 1 where key in (
       select coverImage from vehicles where id = :vehicleId
       union select value ->> 'url' from vehicles, json_each(images) where vehicles.id = :vehicleId)`,
    { vehicleId },
  )
  return true
}

/** Gives a car free again whose order has come to nothing. */
export const releaseVehicle = ({ db }: Backend, vehicleId: number): void =>
  db.update('vehicles', vehicleId, { lockedBy: 0 })

export const markSold = ({ db }: Backend, vehicleId: number): void =>
  db.update('vehicles', vehicleId, { lockedBy: 0, status: SOLD })
