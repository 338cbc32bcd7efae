import type { Backend } from '../core/backend'
import { randomKey, sign } from '../core/secrets'
import type { Texts } from '../core/texts'

export const pushSchema = `
  create table pushDevices (
    clientId text primary key, userId integer, signIn text, app text, platform text, voipToken text
  ) without rowid;
  create index pushDevices_user on pushDevices (userId);
`

/** What a tapped notification hands to the app, which finds the page by it. */
export interface PushPayload {
  v: 1
  t: string
  id: number
  /** The side that it is for; that of the device's user when it says none. */
  app?: 'buyer' | 'dealer'
  nid?: number
  cid?: number
  kind?: 'audio' | 'video'
  room?: number
}

export interface PushMessage {
  title: Texts
  body: Texts
  payload: PushPayload
}

/** The key with which an app registers at the push service. */
export const pushKey = (backend: Backend): string => sign(backend, 'push')

/** Nobody reads on more, but each app that was thrown away without signing out has left one. */
const MOST_DEVICES = 100

/** Leaves a user the devices of the latest sign-ins. */
export const forgetOldDevices = ({ db }: Backend, userId: number): void =>
  void db.run(
    `delete from pushDevices where userId = :userId and clientId not in (
       select clientId from pushDevices where userId = :userId
       order by (select max(id) from sessions where sessions.signIn = pushDevices.signIn) desc limit :most)`,
    { userId, most: MOST_DEVICES },
  )

/** Shows a notification on the devices of a user that are connected, in the user's language. */
export function pushTo(
  backend: Backend,
  userId: number,
  { title, body, payload }: PushMessage,
): void {
  const { db, pushSockets } = backend
  const devices = db.all<{ clientId: string; app: PushPayload['app']; lang: keyof Texts }>(
    `select clientId, app, lang from pushDevices join users on users.id = userId where userId = :userId
     limit :most`,
    { userId, most: MOST_DEVICES },
  )
  db.whenStored(() => {
    for (const { clientId, app, lang } of devices)
      pushSockets.send(clientId, {
        type: 'notification',
        id: randomKey(),
        title: title[lang],
        body: body[lang],
        payload: JSON.stringify({ ...payload, app: payload.app ?? app }),
      })
  })
}
