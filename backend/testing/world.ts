import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { onTestFinished } from 'vitest'
import type { AuthTokens } from '../../src/api/auth'
import type {
  Endpoint,
  EndpointBody,
  EndpointParams,
  EndpointQuery,
  EndpointReply,
} from '../../src/api/endpoints'
import { createTokens } from '../accounts/sessions'
import type { Backend } from '../core/backend'
import { standingClock } from '../core/clock'
import { API } from '../core/http'
import { passTime } from '../core/later'
import type { Lang } from '../core/texts'
import { STATE_FILE } from '../core/state'
import { createBackend, type RunningBackend } from '../server'

export const CAPTCHA = { captchaId: '', captchaCode: 'TEST' }

type ParamsArgument<E extends Endpoint> = keyof EndpointParams<E> extends never
  ? []
  : [params: EndpointParams<E>]

type DataArgument<E extends Endpoint> = [EndpointQuery<E>] extends [never]
  ? [EndpointBody<E>] extends [never]
    ? []
    : [body: EndpointBody<E>]
  : [query?: EndpointQuery<E>]

/** Calls the API as the app does: gives the data of the reply, or fails with its code and message. */
export type Client = <E extends Endpoint>(
  endpoint: E,
  ...args: [...ParamsArgument<E>, ...DataArgument<E>]
) => Promise<EndpointReply<E>>

export interface World extends RunningBackend {
  guest: Client
  /** A client for the account with this e-mail address or phone number. */
  signIn(contact: string, lang?: Lang): Client
  withToken(token: string, lang?: Lang): Client
  /** The tokens of a new sign-in to that account. */
  tokensOf(contact: string): AuthTokens
  /** Lets time go by, with all that happens in it. */
  pass(seconds: number): void
  /** The last code that was sent to an address or number. */
  lastCode(target: string): string
}

const newFolder = () => mkdtempSync(join(tmpdir(), 'velmor-test-'))

async function makeSampleState(now?: number): Promise<Buffer> {
  const { server, backend } = await createBackend({
    stateFolder: undefined,
    clock: standingClock(now),
  })
  const folder = newFolder()
  const file = join(folder, STATE_FILE)
  backend.db.copyTo(file)
  await server.close()
  const state = readFileSync(file)
  rmSync(folder, { recursive: true })
  return state
}

/** The sample data are made once and then copied. */
let sampleState: Promise<Buffer> | undefined

/** A backend of the test's own, with the sample data and a clock that stands still, at `now` for all tests of a file. */
export async function startWorld(now?: number): Promise<World> {
  const state = await (sampleState ??= makeSampleState(now))
  const stateFolder = newFolder()
  writeFileSync(join(stateFolder, STATE_FILE), state)
  const { server, backend } = await createBackend({
    stateFolder,
    clock: standingClock(now),
    captcha: CAPTCHA.captchaCode,
  })
  onTestFinished(async () => {
    await server.close()
    rmSync(stateFolder, { recursive: true })
  })

  const withToken =
    (token: string, lang: Lang = 'en'): Client =>
    async (endpoint, ...args) => {
      const [method, path] = endpoint.split(' ') as [string, string]
      const values = [...args] as Record<string, string>[]
      const params = path.includes(':') ? values.shift()! : {}
      const url = API + path.replace(/:(\w+)/g, (_, name: string) => String(params[name]))
      const [data] = values
      const isGet = method === 'GET'
      const reply = await server.inject({
        method: method as 'GET',
        url,
        query: { lang, ...(isGet ? data : {}) },
        headers: { authorization: `Bearer ${token}` },
        ...(!isGet && data && { payload: data }),
      })
      const { code, message, data: result } = reply.json()
      if (code === 0) return result
      throw { code, message, reason: reply.headers['x-auth-reason'] }
    }

  const tokensOf = (contact: string) => createTokens(backend, userBy(backend, contact))

  return {
    server,
    backend,
    withToken,
    tokensOf,
    guest: withToken(''),
    signIn: (contact, lang) => withToken(tokensOf(contact).token, lang),
    pass: (seconds) => passTime(backend, seconds),
    lastCode: (target) => lastCode(backend, target),
  }
}

function userBy({ db }: Backend, contact: string): number {
  const user = db.one<{ id: number }>('select id from users where :contact in (email, phone)', {
    contact,
  })
  if (!user) throw new Error(`Nobody has the contact ${contact}`)
  return user.id
}

function lastCode({ db }: Backend, target: string): string {
  const message = db.one<{ body: string }>(
    'select body from outbox where target = :target order by id desc',
    { target },
  )
  return /\d{6}/.exec(message?.body ?? '')?.[0] ?? ''
}
