import type { Domain } from '../core/backend'
import { takeTime } from '../core/later'
import { textUpTo } from '../core/readers'
import { route, uploadRoute } from '../core/route'
import { may } from '../core/who'
import { decodeVin } from './decode'
import { readPhoto, recognizeLicence } from './licence'

const SECONDS_TO_READ = 1.5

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
      async (call, { name, content }) => {
        const photo = await readPhoto(content)
        await takeTime(call, SECONDS_TO_READ)
        return recognizeLicence(name, photo, call.lang)
      },
    ),
  ],
}
