import { currentLocale, translate } from '@/locale/locale'
import { readJsonRecord } from '@/utils/json-record'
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
  /** The answer is that to an earlier version of what was sent: the one that counts. */
  earlier?: boolean
}

/** Reads the envelope around every reply; a body that holds none, as an HTML page, is thrown as an `ApiError`. */
export function readEnvelope(body: string): Envelope {
  const reply = readJsonRecord<Envelope>(body)
  if (!reply) throw new ApiError(NETWORK_ERROR_CODE, translate('common.emptyResponse'))
  const { code, message, data, earlier } = reply
  return {
    code: typeof code === 'number' ? code : NETWORK_ERROR_CODE,
    message: typeof message === 'string' ? message : '',
    data,
    earlier: earlier === true,
  }
}
