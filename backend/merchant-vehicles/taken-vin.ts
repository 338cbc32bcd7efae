import type { DealerVehicleForm, VinTakenCode } from '../../src/api/dealer-vehicles'
import { Failure } from '../core/failures'
import type { Call } from '../core/route'
import { texts, type Texts } from '../core/texts'
import type { User } from '../core/who'
import { SOLD } from '../used-cars/trade'

const VIN_TAKEN: VinTakenCode = 422

const IN_ORDER = texts(
  '该车架号的车辆在贵店未完成的订单中',
  'The car with this VIN is in an open order of your shop',
  'Автомобиль с этим VIN — в незавершённом заказе вашего магазина',
)
const LISTED = texts(
  '贵店已有使用该车架号的车源',
  'Your shop already has a listing with this VIN',
  'В вашем магазине уже есть объявление с этим VIN',
)

export const storedVin = ({ vin }: DealerVehicleForm): string => vin.trim().toUpperCase()

/**
 * Refuses the VIN of a car that the shop has sold or listed already, or two buyers would pay for one car. An order holds
 * it to its end, also when the listing is gone.
 *
 * @param id of the listing that is written, 0 for a new one
 */
export function checkVin({ db, user }: Call<User>, form: DealerVehicleForm, id = 0): void {
  const taken = (from: string) =>
    db.one(`select 1 from ${from}`, { vin: storedVin(form), dealerId: user.dealerId, id, SOLD })
  const refuse = (why: Texts) => new Failure(VIN_TAKEN, why)
  if (
    taken(`orders join vehicles on vehicles.id = orders.vehicleId
      where orders.dealerId = :dealerId and orders.status not in ('CANCELLED', 'COMPLETED')
        and vehicles.vin = :vin`)
  )
    throw refuse(IN_ORDER)
  if (
    taken(`vehicles where dealerId = :dealerId and vin = :vin and id <> :id
      and status <> :SOLD and auditStatus <> -1`)
  )
    throw refuse(LISTED)
}
