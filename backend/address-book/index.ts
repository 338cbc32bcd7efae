/*
 * Opens the address book to signed-in users through four routes. A body is read field by field by
 * `address`, then goes with the caller to the functions that keep the table. The domain also
 * brings its schema, its sample rows and the removal of a user's addresses.
 */
import type { AddressPayload } from '../../src/api/addresses'
import type { Domain } from '../core/backend'
import { flag, text, textUpTo, type Fields } from '../core/readers'
import { route } from '../core/route'
import { signedIn } from '../core/who'
import {
  addAddress,
  addressesSchema,
  changeAddress,
  listAddresses,
  removeAddress,
} from './addresses'
import { sampleAddresses } from './sample'

/**
 * The phone number shares this limit with the codes.
 */
const code = textUpTo(40)
const address: Fields<AddressPayload> = {
  countryCode: code,
  provinceCode: code,
  cityCode: code,
  districtCode: code,
  portCode: code,
  consignee: textUpTo(200),
  phone: code,
  address: textUpTo(500),
  companyName: textUpTo(255),
  email: textUpTo(254),
  // The form sets it no limit.
  remark: text,
  isDefault: flag,
}

/** Where users have their orders delivered. */
export const addressBook: Domain = {
  schema: addressesSchema,
  sample: sampleAddresses,
  // No new default has to be chosen, since the user's addresses go together.
  forgetUser: ({ db }, userId) =>
    void db.run('delete from addresses where userId = :userId', { userId }),
  routes: [
    route('GET /user/partner/addresses', signedIn, (call) => ({ list: listAddresses(call) })),
    route('POST /user/partner/addresses', signedIn, address, (call) => ({
      id: addAddress(call, call.user.id, call.body),
    })),
    route('PUT /user/partner/addresses/:id', signedIn, address, (call) =>
      changeAddress(call, call.params.id, call.body),
    ),
    route('DELETE /user/partner/addresses/:id', signedIn, (call) =>
      removeAddress(call, call.params.id),
    ),
  ],
}
