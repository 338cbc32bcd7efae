/*
 * Covers the services that dealers sell: the dealer's own calls to list, create, change and delete
 * them, and the public calls that read them. The public shape is the base; the dealer's shape and
 * the request are derived from it, so a field added there reaches all three. Creation takes write
 * flags first, while the other calls are ready to use.
 */
import { optional } from '@/utils/record'
import { CreatedRecord } from './create-once'
import { endpoint } from './endpoints'
import type { WriteFlags } from './http'
import { type PageQuery, PageResult, PlainList } from './paging'

/** What buyers read of a service that a dealer sells. */
export const PublicServiceProduct = {
  id: 0,
  dealerId: 0,
  categoryId: 0,
  title: '',
  description: '',
  /** CNY; negotiable when 0. */
  price: 0,
  /** Link to an external inspection report, '' when none. */
  externalUrl: '',
  coverImage: '',
  images: [''],
}
export type PublicServiceProduct = typeof PublicServiceProduct

/**
 * Adds what the public shape lacks: translations, the sale status and the place in the order.
 */
export const ServiceProduct = {
  ...PublicServiceProduct,
  categoryName: '',
  titleEn: '',
  titleRu: '',
  descriptionEn: '',
  descriptionRu: '',
  /** 1 on sale, 0 off sale. */
  status: 0,
  /** Smaller comes first. */
  sortOrder: 0,
  createdAt: '',
  updatedAt: '',
}
export type ServiceProduct = typeof ServiceProduct

export interface ServiceProductQuery extends PageQuery {
  status?: number
  keyword?: string
}

/**
 * The two ids are left out of the body; an update names its product in the path. Apart from those,
 * all fields are required, so an update sends the unchanged ones as well. The sale status is not
 * among them and has its own call.
 */
export interface ServiceProductRequest extends Omit<PublicServiceProduct, 'id' | 'dealerId'> {
  sortOrder: number
}

export interface ServiceProductStatusRequest {
  /** 1 puts the product on sale, 0 takes it off. */
  status: 0 | 1
}

/**
 * An unknown id is thus no failed call: the reply arrives without `item`, which the caller has to
 * check.
 */
export const ServiceProductReply = optional({
  /** Missing when there is no such product. */
  item: PublicServiceProduct,
})
export type ServiceProductReply = typeof ServiceProductReply

export interface ServiceProductEndpoints {
  'GET /user/dealer/v2/service-products': {
    query: ServiceProductQuery
    reply: PageResult<ServiceProduct>
  }
  'POST /user/dealer/v2/service-products': { body: ServiceProductRequest; reply: CreatedRecord }
  'PUT /user/dealer/v2/service-products/:id': { body: ServiceProductRequest }
  'POST /user/dealer/v2/service-products/:id/status': { body: ServiceProductStatusRequest }
  'DELETE /user/dealer/v2/service-products/:id': { reply: void }
  'GET /common/v2/service-products/:id': { reply: ServiceProductReply }
  'GET /common/v2/dealers/:id/service-products': { reply: PlainList<PublicServiceProduct> }
}

/**
 * Comes in pages, with `total` over all of them, and can be narrowed by status and keyword.
 */
export const fetchDealerServiceProducts = endpoint(
  'GET /user/dealer/v2/service-products',
  PageResult(ServiceProduct),
)
/** For `createOnce`. */
export const createServiceProduct = (flags: WriteFlags) =>
  endpoint('POST /user/dealer/v2/service-products', CreatedRecord, flags)
export const updateServiceProduct = endpoint('PUT /user/dealer/v2/service-products/:id')
export const setServiceProductStatus = endpoint('POST /user/dealer/v2/service-products/:id/status')
export const deleteServiceProduct = endpoint('DELETE /user/dealer/v2/service-products/:id')
export const fetchServiceProduct = endpoint(
  'GET /common/v2/service-products/:id',
  ServiceProductReply,
)
/**
 * Unlike the dealer's own list this one comes whole, without pages or a total, and its rows carry
 * no status.
 */
export const fetchPublicDealerServiceProducts = endpoint(
  'GET /common/v2/dealers/:id/service-products',
  PlainList(PublicServiceProduct),
)
