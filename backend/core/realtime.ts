import type { FastifyInstance } from 'fastify'
import type { RealtimeEvents } from '../../src/api/realtime'
import type { Backend } from './backend'
import { API, type WhoAsks } from './http'

/** Tells the open apps of a user of an event, once the change that caused it is stored. */
export function sendEvent<Type extends keyof RealtimeEvents>(
  { db, userSockets }: Backend,
  userId: number,
  type: Type,
  data: RealtimeEvents[Type],
): void {
  db.whenStored(() => userSockets.send(userId, { type, data }))
}

/** Has all windows of a user show what he has read, or whom he has blocked, in one of them. */
export const tellOwnWindows = (backend: Backend, userId: number): void =>
  sendEvent(backend, userId, 'new_message', undefined)

/** Whether any of these people has the app open: then the simulated ones keep out. */
export const isAnyoneThere = ({ userSockets }: Backend, userIds: number[]): boolean =>
  userIds.some((userId) => userSockets.isOnline(userId))

/** The socket on which signed-in users hear of events; they send nothing on it. */
export function serveEvents(server: FastifyInstance, backend: Backend, whoAsks: WhoAsks): void {
  server.get<{ Querystring: { token?: string } }>(
    `${API}/ws`,
    { websocket: true },
    (socket, request) => {
      const { user } = whoAsks(backend, String(request.query.token ?? ''))
      // Whose token has run out comes back with a new one.
      if (!user) return socket.close(4001, 'not signed in')
      const { id } = user
      backend.userSockets.add(id, socket)
      backend.db.ifPossible(() =>
        backend.domains.forEach((domain) => domain.userArrives?.(backend, id)),
      )
    },
  )
}
