/*
 * Fills the address book for the sample buyers. A seed names its buyer and a single region code,
 * which `regionCodes` turns into the separate codes of a payload, and `addAddress` writes it with
 * the same port check as a request. The accounts must exist before this runs.
 */
import type { Backend } from '../core/backend'
import { regionCodes } from '../regions/regions'
import { addAddress } from './addresses'

type Seed = [
  /** E-mail address, or the name of a buyer who has none. */
  user: string,
  region: string,
  portCode: string,
  consignee: string,
  phone: string,
  address: string,
  companyName: string,
  remark?: string,
]

// prettier-ignore
/** The first address of a buyer is the default. */
const ADDRESSES: Seed[] = [
  ['alexey@example.com', 'RU-PRI-VVO-1', 'RUVVO', 'Алексей Соколов', '+7 9241234567', 'ул. Светланская, 83, офис 12', 'ООО «Восток Авто»', 'Звонить за час до приезда'],
  ['alexey@example.com', 'RU-MOW-MOW-S', 'RUVRS', 'Алексей Соколов', '+7 9241234567', 'Варшавское шоссе, 170Г', 'ООО «Восток Авто»'],
  ['marina@example.com', 'KZ-ALA-ALA-M', 'KZALA', 'Марина Ким', '+7 7017654321', 'пр. Достык, 210, кв. 45', ''],
  ['timur@example.com', 'KZ-AST-AST-E', 'KZKHG', 'Timur Akhmetov', '+7 7021112233', '12 Mangilik El Avenue, office 7', 'Akhmetov Motors'],
  ['omar@example.com', 'AE-DU-DXB-J', 'AEJEA', 'Omar Haddad', '+971 501234567', 'Jebel Ali Free Zone South, gate 4', 'Haddad Auto Trading LLC'],
  ['Азамат Рустамов', 'UZ-TK-TAS-Y', 'UZTAS', 'Азамат Рустамов', '+998 901234567', 'ул. Амира Темура, 107', ''],
  ['Khalid Al Mansoori', 'AE-DU-DXB-J', 'AEJEA', 'Khalid Al Mansoori', '+971 551234567', 'Al Quoz 3, warehouse 18', 'Mansoori Motors'],
  ['Сергей Власов', 'RU-SVE-SVX-V', 'RUVRS', 'Сергей Власов', '+7 9121234567', 'ул. Малышева, 51', ''],
  ['liwei@example.com', 'RU-PRI-USS', 'RUVVO', '李伟', '+86 13900001234', 'ул. Краснознамённая, 54', ''],
]

export function sampleAddresses(backend: Backend): void {
  for (const [
    buyer,
    region,
    portCode,
    consignee,
    phone,
    address,
    companyName,
    remark,
  ] of ADDRESSES) {
    // Finds the buyer by e-mail or by nickname. A name that matches nobody gives no row, and
    // taking it apart throws.
    const { id, email } = backend.db.one<{ id: number; email: string }>(
      'select id, email from users where :buyer in (email, nickname)',
      { buyer },
    )!
    // No seed asks to be the default. A buyer's first row gets it for want of another, and a
    // second one scores 0 against its 1, so the order of the seeds matters.
    addAddress(backend, id, {
      ...regionCodes(region),
      portCode,
      consignee,
      phone,
      address,
      companyName,
      email,
      remark: remark ?? '',
      isDefault: false,
    })
  }
}
