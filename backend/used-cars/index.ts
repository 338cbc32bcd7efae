/*
 * Joins the tables, sample data, events and routes of used cars, favourites and comments into one
 * domain. The routes only pick the caller's needed standing, the readers of the input and the
 * handler; the work is done in the imported modules. Browsing cars and reading their comments is
 * open to anyone, while favourites, writing or deleting a comment and the list of one's own
 * comments need a signed-in user. Favourites are changed by a vehicleId in the body, comments by
 * ids in the path.
 */
import type { Domain } from '../core/backend'
import { paging, textUpTo, whole } from '../core/readers'
import { route } from '../core/route'
import { anyone, signedIn } from '../core/who'
import {
  addComment,
  commentsSchema,
  dealerAnswers,
  listComments,
  listMyComments,
  removeComment,
  removeCommentsOf,
} from './comments'
import { usedCarDetail } from './detail'
import { addFavorite, favoritesSchema, listFavorites, removeFavorite } from './favorites'
import { vehicleFilters } from './filters'
import { listBestValue, listRecommended, listUsedCars } from './lists'
import { sampleUsedCars } from './sample'
import { vehiclesSchema } from './schema'

/** The used cars on offer, and what buyers keep and say of them. */
export const usedCars: Domain = {
  schema: vehiclesSchema + favoritesSchema + commentsSchema,
  sample: sampleUsedCars,
  events: [dealerAnswers],
  // What a user leaves behind here has to be deleted by hand: `favoritesSchema` declares no
  // foreign key, so his rows would outlive him. A new table in this domain that holds user ids
  // needs its own step here. The counted views need none, as they are kept by car and day.
  forgetUser(backend, userId) {
    backend.db.run('delete from favorites where userId = :userId', { userId })
    removeCommentsOf(backend, userId)
  },
  routes: [
    route('GET /common/vehicles', anyone, vehicleFilters, (call) => listUsedCars(call, call.query)),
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
