import { resolve } from 'node:path'

export interface Settings {
  port: number
  /** Who can reach the backend: this machine only, unless told otherwise. */
  host: string
  /** Where the state is kept; without one it lives in memory and ends with the process. */
  stateFolder?: string
  /** How long the simulated world takes for its steps: 1 suits a person, 0 is at once. */
  pace: number
  /** The answer of every captcha, for a browser test that cannot read pictures. */
  captcha?: string
  /** Seconds for which an access token holds, and the refresh token beside it. */
  accessSeconds: number
  refreshSeconds: number
  /** STUN and TURN servers, by which the apps of a call find each other from different networks. */
  iceServers: readonly IceServer[]
}

interface IceServer {
  urls: string | string[]
  username?: string
  credential?: string
}

const DAY = 24 * 60 * 60

export const DEFAULT_SETTINGS: Settings = {
  port: 5180,
  host: 'localhost',
  stateFolder: resolve('data'),
  pace: 1,
  accessSeconds: 7 * DAY,
  refreshSeconds: 60 * DAY,
  iceServers: [],
}

/** Whether browsers take it: with one that they refuse, no call would have a sound. */
const isIceServer = (server: Partial<IceServer> | null): boolean =>
  [server?.urls ?? '']
    .flat()
    .every(
      (url) =>
        /^stuns?:/.test(url) || (/^turns?:/.test(url) && !!server?.username && !!server.credential),
    )

function readIceServers(text = '[]'): IceServer[] {
  try {
    const servers: unknown = JSON.parse(text)
    if (Array.isArray(servers) && servers.every(isIceServer)) return servers
  } catch {
    // It is refused below.
  }
  // The value itself holds a password.
  throw new Error(
    'VELMOR_ICE_SERVERS must be a list in [ ], as [{"urls":"stun:…"},{"urls":"turn:…","username":"…","credential":"…"}]',
  )
}

/** Settings from the environment: PORT, and VELMOR_HOST, VELMOR_STATE, VELMOR_PACE … */
export function readSettings(env: NodeJS.ProcessEnv = process.env): Settings {
  const number = (name: string, fallback: number) => {
    const value = Number(env[name] || fallback)
    if (!(value >= 0)) throw new Error(`${name} must be a number, not "${env[name]}"`)
    return value
  }
  const defaults = DEFAULT_SETTINGS
  return {
    port: number('PORT', defaults.port),
    host: env.VELMOR_HOST || defaults.host,
    stateFolder: env.VELMOR_STATE ? resolve(env.VELMOR_STATE) : defaults.stateFolder,
    pace: number('VELMOR_PACE', defaults.pace),
    captcha: env.VELMOR_CAPTCHA || undefined,
    accessSeconds: number('VELMOR_ACCESS_SECONDS', defaults.accessSeconds),
    refreshSeconds: number('VELMOR_REFRESH_SECONDS', defaults.refreshSeconds),
    iceServers: readIceServers(env.VELMOR_ICE_SERVERS || undefined),
  }
}
