import { randomBytes } from 'node:crypto'
import multipart from '@fastify/multipart'
import type { FastifyError, FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import type { Endpoint } from '../../src/api/endpoints'
import { createAnswers, type RepeatableCall } from './answers'
import type { Backend, Call, Route } from './backend'
import { fitToLine } from './compress'
import { Failure, malformed, notSignedIn, type EndReason } from './failures'
import { envelopeOf } from './keep'
import { asLang, type Lang } from './texts'
import { LARGEST_UPLOAD_BYTES, readUpload } from './uploads'
import type { User } from './who'

export const API = '/api'

export interface TokenHolder {
  user?: User
  /** Why the session of the token is over. */
  endReason?: EndReason
  /** The token has run out, and its session goes on with a new one. */
  needsRefresh?: boolean
}

/** Who holds an access token. Where a language is given, it is the one that the user speaks from now on. */
export type WhoAsks = (backend: Backend, token: string, lang?: Lang) => TokenHolder

/** What a window also sends by itself, read marks and the end of a call that nobody has taken among it. */
const SENT_UNASKED = new Set<string>([
  'POST /common/app-log',
  'POST /common/auth/refresh',
  'POST /common/auth/refresh-bootstrap',
  'POST /user/push-device',
  'POST /user/buyer/v2/checkout/preview',
  'POST /user/conversations/:id/messages',
  'PUT /user/messages/read',
  'PUT /user/notifications/:id/read',
  'PUT /user/notifications/read-all',
] satisfies Endpoint[])

/** Whether it is the user who acts, and not a window that he has forgotten in another language. */
const isUsersAct = ({ method, path }: Route) =>
  method !== 'GET' && !SENT_UNASKED.has(`${method} ${path}`)

const processId = randomBytes(5).toString('hex')
let requests = 0

/**
 * Starts one request in each round of the event loop. A round also accepts one new connection, so that under load
 * newcomers wait for one request each and not for everybody who is already there. Senders take turns, too: who sends many
 * at once has only his own wait for each other.
 */
function createTurns(): (sender: string, start: () => void) => void {
  const waiting = new Map<string, (() => void)[]>()
  function startNext() {
    const [sender, starts] = waiting.entries().next().value!
    const start = starts.shift()!
    waiting.delete(sender)
    if (starts.length) waiting.set(sender, starts)
    if (waiting.size) setImmediate(startNext)
    start()
  }
  return (sender, start) => {
    if (!waiting.size) setImmediate(startNext)
    const starts = waiting.get(sender) ?? []
    starts.push(start)
    waiting.set(sender, starts)
  }
}

export const newRequestId = () => `${processId}-${(++requests).toString(36)}`

function jsonOf(body: unknown): string | undefined {
  try {
    return JSON.stringify(body)
  } catch {
    throw malformed('The body is nested too deeply')
  }
}

/**
 * A call that comes with an id of its own. Signing in or setting a password changes who asks, so a call that is open to
 * guests belongs to whoever knows its id and all that it said.
 */
function repeatable(
  request: FastifyRequest,
  route: Route,
  user?: User,
): RepeatableCall | undefined {
  const id = request.headers['idempotency-key']
  if (typeof id !== 'string' || !id || route.method === 'GET' || route.upload) return undefined
  const endpoint = `${request.method} ${request.url.split('?')[0]}`
  const body = jsonOf(request.body)
  return {
    id,
    sender: route.open ? `anyone with ${body}` : `user ${user?.id}`,
    endpoint,
    request: `${endpoint} ${body}`,
  }
}

/** Serves the domains' routes under "/api", each reply in its envelope. */
export async function serveApi(
  server: FastifyInstance,
  backend: Backend,
  whoAsks: WhoAsks,
): Promise<void> {
  await server.register(multipart, { limits: { files: 1, fileSize: LARGEST_UPLOAD_BYTES } })

  // Every call says it sends JSON, also when it sends nothing.
  server.removeContentTypeParser('application/json')
  server.addContentTypeParser('application/json', { parseAs: 'string' }, (_request, body, done) => {
    try {
      done(null, body ? JSON.parse(body as string) : undefined)
    } catch {
      done(malformed('The body is no JSON'))
    }
  })

  const takeTurn = createTurns()
  server.addHook('onRequest', (request, reply, next) => {
    void reply.header('X-Request-Id', request.id)
    next()
  })
  // Once its body is there, or all that have come meanwhile would be dealt with in one round.
  server.addHook('preHandler', ({ headers }, _reply, next) => {
    const { authorization, 'x-forwarded-for': address } = headers
    takeTurn(`${authorization} ${address}`, next)
  })
  // A browser sends a refused file to its end, and its next call comes on the same connection.
  server.addHook('onResponse', ({ raw }, _reply, next) => {
    raw.unpipe().resume()
    next()
  })

  const answerOnce = createAnswers(backend)
  const answer = (route: Route) => async (request: FastifyRequest, reply: FastifyReply) => {
    const lang = asLang((request.query as { lang?: string }).lang)
    const token = request.headers.authorization?.replace(/^Bearer\s*/i, '')
    const { user, endReason, needsRefresh } = token
      ? whoAsks(backend, token, isUsersAct(route) ? lang : undefined)
      : {}
    // The calls that get new tokens carry the old one, too.
    if (needsRefresh && !route.path.startsWith('/common/auth/')) throw notSignedIn()
    const { params, query, body, ip } = request
    const origin = `${request.protocol}://${request.host}`
    const call: Call = { ...backend, user, lang, origin, ip }
    const file = route.upload ? await readUpload(request) : undefined
    const work = () => route.answer(call, { params, query, body, file })
    const repeated = repeatable(request, route, user)
    try {
      const { data, isEarlier } = repeated
        ? await answerOnce(repeated, work)
        : { data: await work(), isEarlier: false }
      void reply.type('application/json; charset=utf-8')
      return await fitToLine(request, reply, envelopeOf(data, isEarlier))
    } catch (error) {
      throw endReason && error instanceof Failure && error.code === 401
        ? notSignedIn(endReason)
        : error
    }
  }

  server.setNotFoundHandler((request, reply) => {
    void reply.code(404)
    return request.url.startsWith(`${API}/`)
      ? { code: 404, message: `No such call: ${request.url}`, data: null }
      : 'Not found'
  })

  await server.register(
    async (api) => {
      api.setErrorHandler((error: FastifyError | Failure, request, reply) => {
        const lang = asLang((request.query as { lang?: string }).lang)
        if (error instanceof Failure) {
          if (error.endReason) void reply.header('X-Auth-Reason', error.endReason)
          const message = typeof error.texts === 'string' ? error.texts : error.texts[lang]
          return { code: error.code, message, data: null }
        }
        const status = error.statusCode ?? 500
        if (status >= 500) console.error(`[${request.id}] ${request.method} ${request.url}`, error)
        const message = status >= 500 ? `Internal error ${request.id}` : error.message
        return reply.code(status).send({ code: status, message, data: null })
      })
      for (const route of backend.routes.values())
        api.route({ method: route.method, url: route.path, handler: answer(route) })
    },
    { prefix: API },
  )
}
