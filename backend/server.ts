import { randomUUID } from 'node:crypto'
import { rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import fastifyStatic from '@fastify/static'
import websocket from '@fastify/websocket'
import Fastify, { type FastifyInstance } from 'fastify'
import { whoAsks } from './accounts/sessions'
import { answersSchema } from './core/answers'
import type { Backend } from './core/backend'
import { systemClock, type Clock } from './core/clock'
import { newRequestId, serveApi } from './core/http'
import { laterSchema, startLater } from './core/later'
import { serveEvents } from './core/realtime'
import { createSockets, keepAlive, LARGEST_FRAME_BYTES } from './core/sockets'
import { FILES_FOLDER, openState } from './core/state'
import { domains } from './domains'
import { mendEarlierStates } from './mend-earlier-states'
import { DEFAULT_SETTINGS, type Settings } from './settings'

export interface BackendOptions extends Partial<Settings> {
  /** A standing clock gives a test the say over when things happen. */
  clock?: Clock
  /** Folder of the built app, served beside the API. */
  appFolder?: string
}

export interface RunningBackend {
  server: FastifyInstance
  backend: Backend
}

/** Opens the state and puts the domains' parts together. */
function openBackend(settings: Settings, clock: Clock): Backend {
  const { stateFolder } = settings
  const schema = [laterSchema, answersSchema, ...domains.map((domain) => domain.schema ?? '')].join(
    '\n',
  )
  const { db, secret, fillWhenNew } = openState(schema, stateFolder)
  const routes = domains.flatMap((domain) => domain.routes ?? [])
  const events = domains.flatMap((domain) => domain.events ?? [])
  const backend: Backend = {
    settings,
    db,
    clock,
    secret,
    filesFolder: stateFolder
      ? join(stateFolder, FILES_FOLDER)
      : join(tmpdir(), `velmor-${randomUUID()}`),
    domains,
    routes: new Map(routes.map((route) => [`${route.method} ${route.path}`, route])),
    events: new Map(events.map((event) => [event.name, event])),
    wakeLater: () => {},
    userSockets: createSockets(),
    imSockets: createSockets(),
    pushSockets: createSockets(),
  }
  fillWhenNew(() => domains.forEach((domain) => domain.sample?.(backend)))
  mendEarlierStates(backend)
  return backend
}

/** Serves the built app. Its assets carry a fingerprint in their names, so a browser never asks for one twice. */
const serveApp = (server: FastifyInstance, root: string) =>
  server.register(fastifyStatic, {
    root,
    preCompressed: true,
    cacheControl: false,
    setHeaders: (reply, path) =>
      reply.setHeader(
        'Cache-Control',
        path.startsWith(join(root, 'assets')) ? 'public, max-age=31536000, immutable' : 'no-cache',
      ),
  })

export async function createBackend({
  appFolder,
  clock = systemClock,
  ...options
}: BackendOptions = {}): Promise<RunningBackend> {
  const settings = { ...DEFAULT_SETTINGS, ...options }
  const backend = openBackend(settings, clock)
  const server = Fastify({
    forceCloseConnections: true,
    genReqId: newRequestId,
    // A proxy on this machine tells by which address it was reached, and who asks.
    trustProxy: 'loopback',
  })
  // Between the frames of one socket everybody else gets a turn.
  const sockets = { maxPayload: LARGEST_FRAME_BYTES, allowSynchronousEvents: false }
  await server.register(websocket, { options: sockets })
  // A standing clock keeps no time with the apps.
  if (!clock.moveTo) server.websocketServer.on('connection', keepAlive)
  await serveApi(server, backend, whoAsks)
  serveEvents(server, backend, whoAsks)
  for (const { pages } of domains)
    if (pages) await server.register(async (scope) => pages(scope, backend))
  if (appFolder) await serveApp(server, appFolder)

  const later = startLater(backend)
  backend.wakeLater = later.wake
  later.wake()
  server.addHook('onClose', () => {
    later.stop()
    backend.db.close()
    if (!settings.stateFolder) rmSync(backend.filesFolder, { recursive: true, force: true })
  })
  return { server, backend }
}
