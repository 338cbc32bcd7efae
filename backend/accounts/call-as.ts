import type {
  Endpoint,
  EndpointBody,
  EndpointParams,
  EndpointQuery,
  EndpointReply,
} from '../../src/api/endpoints'
import type { Backend } from '../core/backend'
import { findUser } from './users'

interface Input<E extends Endpoint> {
  params?: EndpointParams<E>
  query?: EndpointQuery<E>
  body?: EndpointBody<E>
}

function callRoute<E extends Endpoint>(
  backend: Backend,
  userId: number,
  endpoint: E,
  input: Input<E>,
  isSimulated: boolean,
): EndpointReply<E> {
  const user = findUser(backend, userId)
  const route = backend.routes.get(endpoint)
  if (!route) throw new Error(`Nothing answers ${endpoint}`)
  const { port } = backend.settings
  const call = {
    ...backend,
    user,
    lang: user?.lang ?? 'zh',
    origin: `http://localhost:${port}`,
    ip: '',
    isSimulated,
  }
  return route.answer(call, { query: {}, ...input }) as EndpointReply<E>
}

/**
 * Lets a simulated person call the API: through the same route as a real one, with its checks and rights. A call that
 * is refused throws its `Failure`.
 */
export const callAs = <E extends Endpoint>(
  backend: Backend,
  userId: number,
  endpoint: E,
  input: Input<E> = {},
): EndpointReply<E> => callRoute(backend, userId, endpoint, input, true)

/** The same in the name of a real user, for what the user's app has begun and may be unable to finish. */
export const callFor = <E extends Endpoint>(
  backend: Backend,
  userId: number,
  endpoint: E,
  input: Input<E>,
): EndpointReply<E> => callRoute(backend, userId, endpoint, input, false)
