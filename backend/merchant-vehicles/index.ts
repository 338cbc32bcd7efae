/*
 * Declares the requests a dealer can make about his own cars: who may send them, what they may
 * contain and which function answers. Publishing and editing read their body with the same form,
 * so a limit changed there holds for both. Reading asks only for a merchant, while each change
 * asks for a permission, and editing is open to holders of either of two. The list can be filtered
 * by four values of status, but a dealer can set only 0 and 1. The event of the review is
 * registered here too, beside the routes.
 */
import type { DealerVehicleForm } from '../../src/api/dealer-vehicles'
import type { VehicleImageCategory } from '../../src/api/vehicles'
import type { Domain } from '../core/backend'
import {
  filter,
  list,
  number,
  oneOf,
  optional,
  record,
  textUpTo,
  whole,
  type Fields,
} from '../core/readers'
import { route } from '../core/route'
import { may, merchant } from '../core/who'
import { fileOf } from '../files/keys'
import { vehicleFilters } from '../used-cars/filters'
import { dashboard } from './dashboard'
import { listOwn, readOwn } from './read'
import { listingIsReviewed } from './review'
import { edit, publish, remove, setStatus } from './write'

/**
 * One reader for codes, dates and the VIN alike, so the form does not tell a real date from
 * another short text.
 */
const word = textUpTo(60)
/** A category that is missing here does not compile. */
const IMAGE_CATEGORIES: Record<VehicleImageCategory, true> = {
  main: true,
  front45: true,
  side: true,
  rear: true,
  console: true,
  front_seat: true,
  rear_seat: true,
  dashboard_detail: true,
  inspection: true,
}

/**
 * The permitted categories are taken from the keys of the record above, because a type leaves no
 * values behind at run time.
 */
const image = record<DealerVehicleForm['images'][number]>({
  category: oneOf(...(Object.keys(IMAGE_CATEGORIES) as VehicleImageCategory[])),
  url: fileOf,
})

/**
 * Fields in optional may be missing from a request. The others are expected even where they have
 * nothing to say: a place without a district sends an empty districtCode. Mileage and power may
 * have a fraction, years and prices may not.
 */
const form: Fields<DealerVehicleForm> = {
  brandId: whole,
  seriesId: whole,
  modelId: whole,
  title: textUpTo(200),
  year: whole,
  mileage: number,
  price: whole,
  suggestedPrice: optional(whole),
  colorExterior: optional(word),
  colorInterior: optional(word),
  energyType: word,
  displacement: optional(word),
  powerHp: optional(number),
  gearboxType: word,
  emissionStandard: optional(word),
  driveType: optional(word),
  bodyStructure: optional(word),
  countryCode: word,
  provinceCode: word,
  cityCode: word,
  districtCode: word,
  vin: word,
  regDate: optional(word),
  manufactureDate: optional(word),
  transferCount: optional(number),
  keyCount: optional(number),
  insuranceDueDate: optional(word),
  description: optional(textUpTo(5000)),
  coverImage: fileOf,
  images: list(image, 30),
  tagIds: list(whole),
  highlightIds: list(whole),
  drivingLicenceUrl: optional(fileOf),
}

/** The cars that a dealer sells, from the first listing through the platform's review. */
export const merchantVehicles: Domain = {
  events: [listingIsReviewed],
  routes: [
    route('GET /user/dealer/dashboard', merchant, dashboard),
    route(
      'GET /user/dealer/vehicles',
      merchant,
      {
        ...vehicleFilters,
        status: filter(oneOf(0, 1, 2, 3)),
        auditStatus: filter(oneOf(1, 0, -1)),
      },
      (call) => listOwn(call, call.query),
    ),
    route('GET /user/dealer/vehicles/:id', merchant, (call) => readOwn(call, call.params.id)),
    route('POST /user/dealer/vehicles', may('publish'), form, (call) => publish(call, call.body)),
    route('PUT /user/dealer/vehicles/:id', may('edit', 'publish'), form, (call) =>
      edit(call, call.params.id, call.body),
    ),
    route('POST /user/dealer/vehicles/:id/status', may('edit'), { status: oneOf(0, 1) }, (call) =>
      setStatus(call, call.params.id, call.body),
    ),
    route('DELETE /user/dealer/vehicles/:id', may('edit'), (call) => remove(call, call.params.id)),
  ],
}
