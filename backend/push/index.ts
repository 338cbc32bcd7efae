import type { FastifyInstance } from 'fastify'
import type { Backend, Domain } from '../core/backend'
import { API } from '../core/http'
import { oneOf, text } from '../core/readers'
import { route } from '../core/route'
import { isSame, randomKey } from '../core/secrets'
import { onFrame, type OpenSocket } from '../core/sockets'
import { signedIn } from '../core/who'
import { createUserSig } from '../messaging/user-sig'
import { forgetOldDevices, pushKey, pushSchema } from './deliver'

/** The app's id at the messaging and push services that this backend stands in for. */
export const APP_ID = 1600024001

/** Registers a device under the id it has kept, or under its first; undefined when app id or key are wrong. */
function register(
  backend: Backend,
  socket: OpenSocket,
  { appId, key, clientId }: Record<string, unknown>,
): string | undefined {
  if (appId !== APP_ID || !isSame(String(key), pushKey(backend))) {
    socket.send(JSON.stringify({ type: 'refused', code: 403, message: 'Wrong app id or key' }))
    return undefined
  }
  const isKept = typeof clientId === 'string' && /^[\w-]{20,64}$/.test(clientId)
  const id = isKept ? clientId : randomKey()
  backend.pushSockets.add(id, socket)
  socket.send(JSON.stringify({ type: 'registered', clientId: id }))
  return id
}

/**
 * The push service. Devices keep a socket to it: they send {type: "register", appId, key, clientId} and get
 * {type: "registered", clientId}, then {type: "notification", id, title, body, payload} for each notification, until
 * they send {type: "unregister"}.
 */
function servePush(server: FastifyInstance, backend: Backend): void {
  server.get(`${API}/push`, { websocket: true }, (socket) => {
    let clientId: string | undefined
    onFrame(socket, (frame: Record<string, unknown>) => {
      if (frame.type === 'register') clientId ??= register(backend, socket, frame)
      if (frame.type !== 'unregister' || !clientId) return
      backend.db.run('delete from pushDevices where clientId = :clientId', { clientId })
      socket.close()
    })
  })
}

/** Push notifications, and the credentials for them and for instant messaging. */
export const push: Domain = {
  schema: pushSchema,
  pages: servePush,
  // Whoever signs in again brings the device along.
  shutOut: ({ db }, userId, signIn) =>
    void db.run(
      'delete from pushDevices where userId = :userId and (:signIn is null or signIn = :signIn)',
      { userId, signIn },
    ),
  routes: [
    route('GET /common/im/user-sig', signedIn, (call) => ({
      sdkAppId: APP_ID,
      userId: String(call.user.id),
      userSig: createUserSig(call, call.user.id),
      pushClientKey: pushKey(call),
    })),
    // A device belongs to whoever has signed in on it last.
    route(
      'POST /user/push-device',
      signedIn,
      { clientId: text, voipToken: text, platform: text, app: oneOf('buyer', 'dealer') },
      (call) => {
        const { body, db, user } = call
        db.run(
          'replace into pushDevices values (:clientId, :userId, :signIn, :app, :platform, :voipToken)',
          { ...body, userId: user.id, signIn: user.signIn },
        )
        forgetOldDevices(call, user.id)
      },
    ),
    route('DELETE /user/push-device', signedIn, { clientId: text }, ({ body, db, user }) => {
      db.run('delete from pushDevices where clientId = :clientId and userId = :userId', {
        ...body,
        userId: user.id,
      })
    }),
  ],
}
