import type { ServiceProductRequest } from '../../src/api/service-products'
import type { Domain } from '../core/backend'
import {
  filter,
  list,
  number,
  oneOf,
  paging,
  keyword,
  textUpTo,
  whole,
  type Fields,
} from '../core/readers'
import { route } from '../core/route'
import { may, merchant } from '../core/who'
import { fileOf } from '../files/keys'
import {
  addProduct,
  changeProduct,
  listProducts,
  removeProduct,
  setProductStatus,
} from './products'

const form: Fields<ServiceProductRequest> = {
  categoryId: whole,
  title: textUpTo(255),
  description: textUpTo(5000),
  price: number,
  externalUrl: textUpTo(2000),
  coverImage: fileOf,
  // Two colleagues may each have filled the nine places of a form.
  images: list(fileOf, 18),
  sortOrder: number,
}

/** The services that a dealer sells. They need no review. */
export const merchantServices: Domain = {
  routes: [
    // Everybody in the shop can send a service in a chat.
    route(
      'GET /user/dealer/v2/service-products',
      merchant,
      { ...paging, status: filter(whole), keyword: filter(keyword) },
      (call) => listProducts(call, call.query),
    ),
    route('POST /user/dealer/v2/service-products', may('service_product'), form, (call) =>
      addProduct(call, call.body),
    ),
    route('PUT /user/dealer/v2/service-products/:id', may('service_product'), form, (call) =>
      changeProduct(call, call.params.id, call.body),
    ),
    route(
      'POST /user/dealer/v2/service-products/:id/status',
      may('service_product'),
      { status: oneOf(0, 1) },
      (call) => setProductStatus(call, call.params.id, call.body),
    ),
    route('DELETE /user/dealer/v2/service-products/:id', may('service_product'), (call) =>
      removeProduct(call, call.params.id),
    ),
  ],
}
