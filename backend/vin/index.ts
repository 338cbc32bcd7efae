import { buffer } from 'node:stream/consumers'
import type { Domain } from '../core/backend'
import { textUpTo } from '../core/readers'
import { route, uploadRoute } from '../core/route'
import { may } from '../core/who'
import { decodeVin } from './decode'
import { recognizeLicence } from './licence'

/** Whoever fills the form of a listing. */
const listsCars = may('publish', 'edit')

/** What helps a merchant to describe a car: its VIN, and the photo of its licence. */
export const vin: Domain = {
  routes: [
    route('GET /user/dealer/vin/index', listsCars, { vin: textUpTo(60) }, (call) =>
      decodeVin(call, call.query.vin.trim().toUpperCase()),
    ),
    uploadRoute(
      'POST /user/dealer/vehicle-license/recognize',
      listsCars,
      async (call, { content }) => recognizeLicence(await buffer(content), call.lang),
    ),
  ],
}
