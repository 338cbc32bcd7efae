import type { Domain } from '../core/backend'
import { commentsSchema } from './comments'
import { favoritesSchema } from './favorites'

/** The used cars on offer, and what buyers keep and say of them. */
export const usedCars: Domain = {
  schema: favoritesSchema + commentsSchema,
}
