import { resolve } from 'node:path'
import fastifyStatic from '@fastify/static'
import type { Page } from 'playwright'
import { expect } from 'vitest'
import { carKey, drawPicture } from '../../backend/pictures'
import { startWorld, type World } from '../../backend/testing/world'
import { AGREED, sessionOf } from '../../scripts/lib/kept-storage.mjs'
import { PHONE, visit } from './visit'

export { AGREED }

const APP_FOLDER = resolve(import.meta.dirname, '../../dist/app')

export interface App extends Omit<World, 'lastCode'> {
  /** Where the first phone finds the app; the others come by 127.0.0.1, as a tester's second window does. */
  url: string
  /** A new phone at a page of the app; `kept` is what an earlier visit has left in its storage. */
  open(path?: string, kept?: Record<string, string>): Promise<Page>
  /** The same with the account of this e-mail address or phone number signed in. */
  openAs(contact: string, path?: string, kept?: Record<string, string>): Promise<Page>
  /** The code that comes next to an address or phone number: each is read once, so that none is taken for a later one. */
  nextCode(contact: string): Promise<string>
}

const someCar = drawPicture(carKey({ body: 'suv', colour: 'e4e7ea', seed: 1 }))!

/** Shows one car wherever there are cars: no journey looks at them, and drawing each takes longer than all else. */
function showOneCar({ server }: World) {
  server.addHook('onRequest', async (request, reply) => {
    if (!request.url.startsWith('/files/drawn/car/')) return
    const { type, bytes } = await someCar
    return reply.type(type).header('Cache-Control', 'max-age=3600').send(bytes)
  })
}

/** Has answers tell the time that the backend lives in, by which the app reads its records. */
function tellTime({ server, backend }: World) {
  server.addHook('onSend', async (_request, reply) => {
    reply.header('Date', new Date(backend.clock.now()).toUTCString())
  })
}

/** The built app with a backend of the test's own, whose clock begins with the browser's and then stands still. */
export async function startApp(): Promise<App> {
  const world = await startWorld(Date.now())
  showOneCar(world)
  tellTime(world)
  await world.server.register(fastifyStatic, { root: APP_FOLDER, preCompressed: true })
  const url = await world.server.listen({ port: 0, host: 'localhost' })

  let phones = 0
  const open = (path = '', kept: Record<string, string> = AGREED) => {
    const origin = phones++ ? url.replace('localhost', '127.0.0.1') : url
    const localStorage = Object.entries(kept).map(([name, value]) => ({ name, value }))
    const storageState = { cookies: [], origins: [{ origin, localStorage }] }
    return visit(`${origin}/#${path}`, { ...PHONE, storageState })
  }
  const openAs: App['openAs'] = (contact, path, kept = AGREED) =>
    open(path, { ...kept, ...sessionOf(world.tokensOf(contact)) })

  const { lastCode, ...rest } = world
  const codesRead = ['']
  const nextCode = async (contact: string) => {
    await expect.poll(() => codesRead.includes(lastCode(contact))).toBe(false)
    const code = lastCode(contact)
    codesRead.push(code)
    return code
  }
  return { ...rest, url, open, openAs, nextCode }
}
