/*
 * Joins the endpoint tables of all areas into one type and makes from a route the function that
 * calls it. The types read the names out of the path and look up query, body and reply in the
 * table, which gives that function its arguments and result. At run time the same order counts:
 * path values are used up from the left, and what follows them is the data. Making a function also
 * registers its empty reply, so this happens when the module that defines it loads, before any
 * call.
 */
import type { AccountEndpoints } from './account'
import type { AddressEndpoints } from './addresses'
import type { AppLogEndpoints } from './app-log'
import type { ArticleEndpoints } from './articles'
import type { AuthEndpoints } from './auth'
import type { BlacklistEndpoints } from './blacklist'
import type { CartEndpoints } from './cart'
import type { CertificationEndpoints } from './certification'
import type { CheckoutEndpoints } from './checkout'
import type { ContractEndpoints, OrderDocumentType } from './contracts'
import type { ChatUploadResult, ConversationEndpoints } from './conversations'
import type { CurrencyEndpoints } from './currencies'
import type { DealerStatsEndpoints } from './dealer-stats'
import type { DealerVehicleEndpoints } from './dealer-vehicles'
import type { DealerEndpoints } from './dealers'
import type { DictionaryEndpoints } from './dictionaries'
import type { FavoriteEndpoints } from './favorites'
import type { ForumEndpoints } from './forum'
import type { HomeEndpoints } from './home'
import type { LicenceOcrResult } from './licence'
import type { LogisticsEndpoints } from './logistics'
import type { NewCarEndpoints } from './new-cars'
import type { NotificationEndpoints } from './notifications'
import type { OssObjectRef, StorageEndpoints } from './object-storage'
import type { OrderType } from './order-status'
import type { OrderEndpoints } from './orders'
import type { PartnerEndpoints } from './partners'
import type { PaymentEndpoints } from './payments'
import type { PlatformEndpoints } from './platform'
import type { PushDeviceEndpoints } from './push-device'
import type { SearchEndpoints } from './search'
import type { ServiceProductEndpoints } from './service-products'
import type { ShopEndpoints } from './shop'
import type { SubAccountEndpoints } from './sub-accounts'
import type { UsedCarEndpoints } from './used-cars'
import type { VehicleCommentEndpoints } from './vehicle-comments'
import type { VideoEndpoints } from './videos'
import type { VinEndpoints } from './vin'
import { emptyReplies } from './empty-replies'
import { sendRequest, type RequestOptions } from './http'
import { WRITE_EFFECTS } from './write-effects'

/**
 * Every call of the backend: its method and path, with its `query` or `body` and its `reply`.
 * The functions that call an endpoint and the backend that answers it are both typed by this table.
 */
export interface Endpoints
  extends
    AccountEndpoints,
    AddressEndpoints,
    AppLogEndpoints,
    ArticleEndpoints,
    AuthEndpoints,
    BlacklistEndpoints,
    CartEndpoints,
    CertificationEndpoints,
    CheckoutEndpoints,
    ContractEndpoints,
    ConversationEndpoints,
    CurrencyEndpoints,
    DealerEndpoints,
    DealerStatsEndpoints,
    DealerVehicleEndpoints,
    DictionaryEndpoints,
    FavoriteEndpoints,
    ForumEndpoints,
    HomeEndpoints,
    LogisticsEndpoints,
    NewCarEndpoints,
    NotificationEndpoints,
    OrderEndpoints,
    PartnerEndpoints,
    PaymentEndpoints,
    PlatformEndpoints,
    PushDeviceEndpoints,
    SearchEndpoints,
    ServiceProductEndpoints,
    ShopEndpoints,
    StorageEndpoints,
    SubAccountEndpoints,
    UsedCarEndpoints,
    VehicleCommentEndpoints,
    VideoEndpoints,
    VinEndpoints {}

/** The calls that carry one file, as multipart in the form field "file". */
export interface UploadEndpoints {
  'POST /common/oss/upload': { reply: OssObjectRef }
  'POST /common/upload/chat': { reply: ChatUploadResult }
  'POST /user/dealer/vehicle-license/recognize': { reply: LicenceOcrResult }
}

export type Endpoint = keyof Endpoints

/** The names that stand for values in paths, each as the argument that fills it. */
interface PathArguments {
  /**
   * The labels inside the tuples become the parameter names that editors show for the finished
   * functions.
   */
  id: [id: number]
  brandId: [brandId: number]
  seriesId: [seriesId: number]
  spuId: [spuId: number]
  commentId: [commentId: number]
  userId: [userId: number]
  itemType: [itemType: OrderType]
  itemId: [itemId: number]
  documentType: [documentType: OrderDocumentType]
}

type PathName = keyof PathArguments

/**
 * Collects the names from left to right: `GET /common/brands/:brandId/series` gives `['brandId']`.
 * The form with a slash has to be tried first, as the second one would take `brandId/series` for a
 * name.
 */
type NamesIn<Path> = Path extends `${string}:${infer Name}/${infer Rest}`
  ? [Name, ...NamesIn<Rest>]
  : Path extends `${string}:${infer Name}`
    ? [Name]
    : []

/**
 * A name that `PathArguments` lacks ends the list there, so its argument and those after it vanish
 * from the signature. Add new names to `PathArguments` first.
 */
type ArgumentsOf<Names> = Names extends [infer Name extends PathName, ...infer Rest]
  ? [...PathArguments[Name], ...ArgumentsOf<Rest>]
  : []

/**
 * The path values by name instead of by position, such as `{ brandId: number }` for the series of
 * a brand.
 */
export type EndpointParams<E extends Endpoint> = {
  [Name in NamesIn<E>[number] & PathName]: PathArguments[Name][0]
}
export type EndpointQuery<E extends Endpoint> = Endpoints[E] extends { query: infer Q } ? Q : never
export type EndpointBody<E extends Endpoint> = Endpoints[E] extends { body: infer B } ? B : never
/**
 * A route without `reply` counts as `void`, which also decides the arguments of `endpoint` below.
 */
export type EndpointReply<E extends Endpoint> = Endpoints[E] extends { reply: infer R } ? R : void

/**
 * `Partial<Q> extends Q` holds only when no field of the query is required. So `fetchPorts()` may
 * be called bare, while `fetchCategories` insists on its `type`. A route with both query and body
 * would get the query alone.
 */
type DataArgument<E extends Endpoint> = Endpoints[E] extends { query: infer Q }
  ? Partial<Q> extends Q
    ? [query?: Q]
    : [query: Q]
  : Endpoints[E] extends { body: infer B }
    ? [body: B]
    : []

/**
 * Left out are the options that `endpoint` works out itself.
 */
type Flags = Omit<RequestOptions, 'url' | 'method' | 'data' | 'emptyReply' | 'effect'>

/**
 * The brackets keep a union reply in one piece, where a bare `Reply extends void` would be decided
 * for each member. Without a reply, flags still come second, after an `undefined`.
 */
type ReplyArguments<Reply> = [Reply] extends [void]
  ? [emptyReply?: undefined, flags?: Flags]
  : [emptyReply: Reply, flags?: Flags]

/**
 * The function that calls an endpoint, given what stands in its path and then its query or body:
 * `endpoint('GET /common/brands', PlainList(CatalogBrand))`.
 *
 * @param emptyReply what the reply is without its data; holes are filled from it
 */
export function endpoint<E extends Endpoint>(
  route: E,
  ...[emptyReply, flags]: ReplyArguments<EndpointReply<E>>
): (...args: [...ArgumentsOf<NamesIn<E>>, ...DataArgument<E>]) => Promise<EndpointReply<E>> {
  // The key is the route as written, with `:id` unfilled, so one entry covers all ids.
  emptyReplies.set(route, emptyReply)
  // Relies on a single space in the route: `GET /common/brands` becomes `GET` and
  // `/common/brands`.
  const [method, path] = route.split(' ') as [RequestOptions['method'], string]
  const effect = WRITE_EFFECTS[route]
  return (...args) => {
    const values: unknown[] = [...args]
    // Each placeholder takes the next value off the front, so `'service', 12, { qty: 3 }` fills
    // two places and leaves the body first in `values`. The data must therefore be read after this
    // step.
    const url = path.replace(/:\w+/g, () => String(values.shift()))
    // `ids.map(fetchOrder)` hands over an index as well, which is no data.
    const data = typeof values[0] === 'object' ? values[0] : undefined
    // The flags are spread first so that they cannot replace the fields set here.
    return sendRequest({ ...flags, url, method, data, emptyReply, effect })
  }
}
