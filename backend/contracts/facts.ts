import type { Backend } from '../core/backend'
import type { Texts } from '../core/texts'
import type { Order } from '../orders/order'

export interface Party {
  name: Texts
  address: Texts
  contact: string
}

/** What the documents of an order say of its dealer, and what tells its car from others. */
export interface Facts {
  dealer: Party
  vehicle: { vin: string; year: number; mileage: number }
  /** The clauses as somebody has read them: a signature or seal makes the PDF anew, and our wording may have changed. */
  clauses?: Texts[]
}

/** As the shop and the listing have them now. */
export function factsOf({ db }: Backend, { dealerId, vehicleId }: Order): Facts {
  const dealer = db.one<Record<keyof Party, string>>(
    `select enterpriseName as name, companyAddress as address, contactName || ' ' || contactPhone as contact
     from dealers where id = :dealerId`,
    { dealerId },
  )!
  return {
    dealer: {
      name: JSON.parse(dealer.name),
      address: JSON.parse(dealer.address),
      contact: dealer.contact,
    },
    vehicle: db.one<Facts['vehicle']>(
      'select vin, year, mileage from vehicles where id = :vehicleId',
      { vehicleId },
    )!,
  }
}
