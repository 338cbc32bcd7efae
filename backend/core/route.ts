import type {
  Endpoint,
  EndpointBody,
  EndpointParams,
  EndpointQuery,
  EndpointReply,
  Endpoints,
  UploadEndpoints,
} from '../../src/api/endpoints'
import type { Call, Route } from './backend'
import { malformed } from './failures'
import { oneOf, record, whole, type Fields, type Reader } from './readers'
import type { UploadedFile } from './uploads'
import { anyone, type Right } from './who'

export type { Call }

export interface RouteCall<E extends Endpoint, Who> extends Call<Who> {
  params: EndpointParams<E>
  query: EndpointQuery<E>
  body: EndpointBody<E>
}

type Sent<E extends Endpoint> = Endpoints[E] extends { query: infer Q }
  ? Q
  : Endpoints[E] extends { body: infer B }
    ? B
    : Record<string, never>

/** The readers of what is sent; none where nothing is. */
type FieldsArgument<E extends Endpoint> = string extends keyof Sent<E> ? [] : [Fields<Sent<E>>]

type Reply<E extends Endpoint> = EndpointReply<E> | Promise<EndpointReply<E>>

/** What stands in a path is the number of a record, but for these code words. */
const WORDS_IN_PATHS: Record<string, Reader<string>> = {
  itemType: oneOf('new_car', 'used_car', 'service'),
  documentType: oneOf('CONTRACT', 'INVOICE', 'DEALER_CONTRACT'),
}

function readParams(params: unknown): Record<string, string | number> {
  return Object.fromEntries(
    Object.entries(params ?? {}).map(([name, value]) => {
      const read = (WORDS_IN_PATHS[name] ?? whole)(value, name)
      if (typeof read === 'number' && read < 0) throw malformed(`${name}: not below 0`)
      return [name, read]
    }),
  )
}

/** Names a call of the API with who may make it, how its query or body is read, and what answers it. */
export function route<E extends Endpoint, Who>(
  endpoint: E,
  right: Right<Who>,
  ...rest: [...FieldsArgument<E>, (call: RouteCall<E, Who>) => Reply<E>]
): Route {
  const [method, path] = endpoint.split(' ') as [Route['method'], string]
  const handler = rest.at(-1) as (call: RouteCall<E, Who>) => Reply<E>
  const read = rest.length > 1 ? record(rest[0] as Fields<object>) : undefined

  return {
    method,
    path,
    upload: false,
    open: (right as unknown) === anyone,
    answer(call, { params, query, body }) {
      const user = right(call.user)
      const sent =
        method === 'GET' ? { query: read?.(query, 'query') } : { body: read?.(body, 'body') }
      const routeCall = { ...call, user, params: readParams(params), ...sent } as unknown
      const work = () => handler(routeCall as RouteCall<E, Who>)
      // What a handler writes is stored whole or not at all. One that awaits something must see to that itself.
      return method === 'GET' ? work() : call.db.transaction(work)
    },
  }
}

/** A call that brings one file. */
export function uploadRoute<E extends keyof UploadEndpoints, Who>(
  endpoint: E,
  right: Right<Who>,
  handler: (
    call: Call<Who>,
    file: UploadedFile,
  ) => UploadEndpoints[E]['reply'] | Promise<UploadEndpoints[E]['reply']>,
): Route {
  return {
    method: 'POST',
    path: endpoint.slice('POST '.length),
    upload: true,
    open: false,
    answer(call, { file }) {
      const user = right(call.user)
      if (!file) throw malformed('file: a file is expected')
      return handler({ ...call, user }, file)
    },
  }
}
