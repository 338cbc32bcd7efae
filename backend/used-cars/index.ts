import type { UsedCarListQuery } from '../../src/api/used-cars'
import type { Domain } from '../core/backend'
import {
  list,
  number,
  oneOf,
  optional,
  paging,
  text,
  textUpTo,
  whole,
  type Fields,
} from '../core/readers'
import { route } from '../core/route'
import { anyone, signedIn } from '../core/who'
import {
  addComment,
  commentsSchema,
  dealerAnswers,
  listComments,
  listMyComments,
  removeComment,
} from './comments'
import { usedCarDetail } from './detail'
import { addFavorite, favoritesSchema, listFavorites, removeFavorite } from './favorites'
import { listBestValue, listRecommended, listUsedCars } from './lists'
import { sampleUsedCars } from './sample'
import { vehiclesSchema } from './schema'

const filters: Fields<UsedCarListQuery> = {
  ...paging,
  brandId: optional(whole),
  seriesId: optional(whole),
  modelId: optional(whole),
  priceMin: optional(number),
  priceMax: optional(number),
  yearMin: optional(whole),
  yearMax: optional(whole),
  mileageMin: optional(number),
  mileageMax: optional(number),
  energyType: optional(text),
  gearboxType: optional(text),
  driveType: optional(text),
  bodyStructure: optional(text),
  emissionStandard: optional(text),
  displacement: optional(text),
  colorExterior: optional(text),
  dealerType: optional(text),
  countryCode: optional(text),
  provinceCode: optional(text),
  cityCode: optional(text),
  highlightIds: optional(list(whole)),
  keyword: optional(text),
  sort: optional(oneOf('price_asc', 'price_desc', 'mileage_asc', 'year_desc')),
}

/** The used cars on offer, and what buyers keep and say of them. */
export const usedCars: Domain = {
  schema: vehiclesSchema + favoritesSchema + commentsSchema,
  sample: sampleUsedCars,
  events: [dealerAnswers],
  forgetUser({ db }, userId) {
    db.run('delete from favorites where userId = :userId', { userId })
    db.run(
      `delete from comments
       where userId = :userId or parentId in (select id from comments where userId = :userId)`,
      { userId },
    )
  },
  routes: [
    route('GET /common/vehicles', anyone, filters, (call) => listUsedCars(call, call.query)),
    route('GET /common/vehicles/best-value', anyone, paging, (call) =>
      listBestValue(call, call.query),
    ),
    route('GET /common/vehicles/recommended', anyone, paging, (call) =>
      listRecommended(call, call.query),
    ),
    route('GET /common/vehicles/:id', anyone, (call) => usedCarDetail(call, call.params.id)),

    route('GET /common/vehicle-favorites', signedIn, paging, (call) =>
      listFavorites(call, call.query),
    ),
    route('POST /common/vehicle-favorites', signedIn, { vehicleId: whole }, (call) =>
      addFavorite(call, call.body.vehicleId),
    ),
    route('DELETE /common/vehicle-favorites', signedIn, { vehicleId: whole }, (call) =>
      removeFavorite(call, call.body.vehicleId),
    ),

    route('GET /common/vehicles/:id/comments', anyone, paging, (call) =>
      listComments(call, call.params.id, call.query),
    ),
    route(
      'POST /common/vehicles/:id/comments',
      signedIn,
      { parentId: whole, content: textUpTo(1000) },
      (call) => addComment(call, call.params.id, call.body),
    ),
    route('DELETE /common/vehicles/:id/comments/:commentId', signedIn, (call) =>
      removeComment(call, call.params.id, call.params.commentId),
    ),
    route('GET /user/comments', signedIn, paging, (call) => listMyComments(call, call.query)),
  ],
}
