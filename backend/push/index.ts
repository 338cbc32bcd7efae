import type { FastifyInstance } from 'fastify'
import type { Backend, Domain } from '../core/backend'
import { API } from '../core/http'
import { oneOf, text } from '../core/readers'
import { route } from '../core/route'
import { isSame, randomKey, sign } from '../core/secrets'
import type { OpenSocket } from '../core/sockets'
import { signedIn } from '../core/who'
import { pushKey, pushSchema } from './deliver'

/** The app's id at the messaging and push services that this backend stands in for. */
const APP_ID = 1600024001

interface Registration {
  appId?: unknown
  key?: unknown
  clientId?: unknown
}

function readRegistration(frame: Buffer): Registration {
  try {
    return (JSON.parse(frame.toString()) as Registration | null) ?? {}
  } catch {
    return {}
  }
}

/** A device registers with {appId, key, clientId} and gets {clientId}: the one it has kept, or its first. */
function register(backend: Backend, socket: OpenSocket, frame: Buffer): void {
  const { appId, key, clientId } = readRegistration(frame)
  if (appId !== APP_ID || !isSame(String(key), pushKey(backend)))
    return socket.close(4003, 'wrong app id or key')
  const isKept = typeof clientId === 'string' && /^[\w-]{20,64}$/.test(clientId)
  const id = isKept ? clientId : randomKey()
  backend.pushSockets.add(id, socket)
  socket.send(JSON.stringify({ clientId: id }))
}

/** The push service: devices keep a socket to it, on which each frame {title, body, payload} is a notification. */
function servePush(server: FastifyInstance, backend: Backend): void {
  server.get(`${API}/push`, { websocket: true }, (socket) => {
    let isRegistered = false
    socket.on('message', (frame: Buffer) => {
      if (isRegistered) return
      isRegistered = true
      register(backend, socket, frame)
    })
  })
}

/** Push notifications, and the credentials for them and for instant messaging. */
export const push: Domain = {
  schema: pushSchema,
  pages: servePush,
  forgetUser: ({ db }, userId) =>
    void db.run('delete from pushDevices where userId = :userId', { userId }),
  routes: [
    route('GET /common/im/user-sig', signedIn, (call) => ({
      sdkAppId: APP_ID,
      userId: String(call.user.id),
      userSig: sign(call, 'im', call.user.id),
      pushClientKey: pushKey(call),
    })),
    // A device belongs to whoever has signed in on it last.
    route(
      'POST /user/push-device',
      signedIn,
      { clientId: text, voipToken: text, platform: text, app: oneOf('buyer', 'dealer') },
      ({ body, db, user }) => {
        db.run(
          'replace into pushDevices values (:clientId, :userId, :app, :platform, :voipToken)',
          { ...body, userId: user.id },
        )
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
