import { currentLocale, translate } from '@/locale/locale'
import { getAccessToken } from '@/stores/tokens'
import { API_BASE_URL } from '@/utils/settings'
import { ApiError, NETWORK_ERROR_CODE } from './api-error'

/** The address of an API path, with the language that the answer is to be in. */
export function buildApiUrl(path: string): string {
  return `${API_BASE_URL}${path}${path.includes('?') ? '&' : '?'}lang=${currentLocale.value}`
}

/** The header that says who is calling; empty for a guest. */
export function authHeader({ anonymous = false } = {}): { Authorization: string } {
  const token = anonymous ? '' : getAccessToken()
  return { Authorization: token && `Bearer ${token}` }
}

export interface Envelope {
  /** 0 for success. */
  code: number
  /** Meant for the user; "" when there is none. */
  message: string
  data?: unknown
}

/** Reads the envelope around every reply; a body that holds none is thrown as an `ApiError` with its text. */
export function readEnvelope(body: string): Envelope {
  let reply: unknown
  try {
    reply = JSON.parse(body)
  } catch {
    // Told below: an HTML page is as unreadable as an empty body.
  }
  if (typeof reply !== 'object' || reply === null || Array.isArray(reply)) {
    throw new ApiError(NETWORK_ERROR_CODE, translate('common.emptyResponse'))
  }
  const { code, message, data } = reply as Partial<Envelope>
  return {
    code: typeof code === 'number' ? code : NETWORK_ERROR_CODE,
    message: typeof message === 'string' ? message : '',
    data,
  }
}
