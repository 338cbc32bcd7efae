import type { Backend } from '../core/backend'
import { regionCodes } from '../regions/regions'
import { addAddress } from './addresses'

type Seed = [
  email: string,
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
  ['liwei@example.com', 'RU-PRI-USS', 'RUVVO', '李伟', '+86 13900001234', 'ул. Краснознамённая, 54', ''],
]

export function sampleAddresses(backend: Backend): void {
  for (const [
    email,
    region,
    portCode,
    consignee,
    phone,
    address,
    companyName,
    remark,
  ] of ADDRESSES) {
    const user = backend.db.one<{ id: number }>('select id from users where email = :email', {
      email,
    })!
    addAddress(backend, user.id, {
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
