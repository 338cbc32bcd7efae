import { resolve } from 'node:path'
import fastifyStatic from '@fastify/static'
import type { Page } from 'playwright'
import { vi } from 'vitest'
import type { AuthTokens } from '../../src/api/auth'
import { startWorld, type World } from '../../backend/testing/world'
import { PHONE, visit } from './visit'

// The backend's own tests get by with less.
vi.setConfig({ testTimeout: 120_000 })

const APP_FOLDER = resolve(import.meta.dirname, '../../dist/app')

/** What the app keeps of somebody who has been here before. */
const AGREED = {
  'velmor.privacyConsent': 'agreed',
  'velmor.privacyConsentVersion': '2026-10',
  'velmor.locale': 'en',
}

/** What it keeps of somebody who is signed in. */
const sessionOf = ({ token, refreshToken, accessExpiresAt }: AuthTokens) => ({
  velmor_token: token,
  velmor_refresh_token: refreshToken,
  velmor_access_expires_at: String(accessExpiresAt),
  velmor_session_id: 'test',
})

export interface App extends World {
  url: string
  /** A new phone at a page of the app; `kept` is what an earlier visit has left in its storage. */
  open(path?: string, kept?: Record<string, string>): Promise<Page>
  /** The same with the account of this e-mail address or phone number signed in. */
  openAs(contact: string, path?: string, kept?: Record<string, string>): Promise<Page>
}

/** The built app with a backend of the test's own, whose clock begins with the browser's and then stands still. */
export async function startApp(): Promise<App> {
  const world = await startWorld()
  world.backend.clock.moveTo?.(Date.now())
  await world.server.register(fastifyStatic, { root: APP_FOLDER, preCompressed: true })
  const url = await world.server.listen({ port: 0, host: 'localhost' })

  const open = (path = '', kept: Record<string, string> = AGREED) => {
    const localStorage = Object.entries(kept).map(([name, value]) => ({ name, value }))
    const storageState = { cookies: [], origins: [{ origin: url, localStorage }] }
    return visit(`${url}/#${path}`, { ...PHONE, storageState })
  }
  const openAs: App['openAs'] = (contact, path, kept = AGREED) =>
    open(path, { ...kept, ...sessionOf(world.tokensOf(contact)) })
  return { ...world, url, open, openAs }
}
