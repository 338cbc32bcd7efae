import type { Backend } from '../core/backend'

/** The status of a listing whose car is paid. */
export const SOLD = 2

/** Holds a car for a buyer who orders it; false when it is no longer free. */
export const lockVehicle = ({ db }: Backend, vehicleId: number, buyerId: number): boolean =>
  db.run(
    `update vehicles set lockedBy = :buyerId
     where id = :vehicleId and status = 1 and auditStatus = 1 and lockedBy in (0, :buyerId)`,
    { vehicleId, buyerId },
  ).changes > 0

/** Gives a car free again whose order has come to nothing. */
export const releaseVehicle = ({ db }: Backend, vehicleId: number): void =>
  db.update('vehicles', vehicleId, { lockedBy: 0 })

export const markSold = ({ db }: Backend, vehicleId: number): void =>
  db.update('vehicles', vehicleId, { lockedBy: 0, status: SOLD })
