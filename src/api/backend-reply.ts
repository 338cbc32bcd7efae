import { currentLocale, translate } from '@/locale/locale'
import { API_BASE_URL } from '@/utils/settings'
import { ApiError, NETWORK_ERROR_CODE } from './api-error'
import { getAccessToken } from './tokens'

/** The address of an API path, with the language that the answer is to be in. */
export function buildApiUrl(path: string): string {
  return `${API_BASE_URL}${path}${path.includes('?') ? '&' : '?'}lang=${currentLocale.value}`
}

/** The header that says who is calling; empty for a guest. */
export function authHeader({ anonymous = false } = {}): { Authorization: string } {
  const token = anonymous ? '' : getAccessToken()
  return { Authorization: token && `Bearer ${token}` }
}

/** The headers of a call with a JSON body. */
export const jsonHeaders = ({ anonymous = false } = {}) => ({
  'Content-Type': 'application/json',
  ...authHeader({ anonymous }),
  'X-Client-Platform': 'app',
})

export interface Envelope {
  /** 0 for success. */
  code: number
  /** Meant for the user; "" when there is none. */
  message: string
  data?: unknown
}

/** The JSON object in a reply's body; undefined when it holds none, as an HTML page or an empty body. */
function parseJsonBody(body: string): object | undefined {
  try {
    const reply: unknown = JSON.parse(body)
    return typeof reply === 'object' && reply && !Array.isArray(reply) ? reply : undefined
  } catch {
    return undefined
  }
}

/** Reads the envelope around every reply; a body that holds none is thrown as an `ApiError` with its text. */
export function readEnvelope(body: string): Envelope {
  const reply: Partial<Envelope> | undefined = parseJsonBody(body)
  if (!reply) throw new ApiError(NETWORK_ERROR_CODE, translate('common.emptyResponse'))
  const { code, message, data } = reply
  return {
    code: typeof code === 'number' ? code : NETWORK_ERROR_CODE,
    message: typeof message === 'string' ? message : '',
    data,
  }
}
