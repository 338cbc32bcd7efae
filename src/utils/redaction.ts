/** What every redacted value becomes. */
export const REDACTION_MASK = '***'

/** Query parameters whose values never leave the device. */
const REDACTED_QUERY_KEYS = [
  'token',
  'access_token',
  'refresh_token',
  'id_token',
  'accesstoken',
  'key',
  'apikey',
  'api_key',
  'secret',
  'client_secret',
  'password',
  'passwd',
  'pwd',
  'authorization',
  'sign',
  'signature',
  'session',
  'sessionid',
  'ticket',
]

/** A context entry whose key holds one of these is left out. */
const SENSITIVE_CONTEXT_KEYS = [
  'authorization',
  'cookie',
  'set-cookie',
  'password',
  'passwd',
  'pwd',
  'token',
  'access_token',
  'refresh_token',
  'secret',
  'session',
  'sessionid',
  'sign',
  'signature',
  'phone',
  'mobile',
  'email',
  'vin',
  'idcard',
  'id_card',
  'bankcard',
  'cvv',
  'address',
  'chat',
]

/** The run before the "@" is taken once and as a whole, so that long texts without one cost nothing. */
const EMAIL = /((?:[A-Za-z0-9._+-]|%(?!40))+)((?:@|%40)[A-Za-z0-9.-]+\.[A-Za-z]{2,})?/g
const RUSSIAN_PHONE = /(?:\+7|8)[ -]?\(?\d{3}\)?[ -]?\d{3}[ -]?\d{2}[ -]?\d{2}/g
const CHINESE_MOBILE = /1[3-9]\d{9}/g
const IDENTITY_CARD = /\d{17}[\dXx]|\d{15}/g
const VEHICLE_NUMBER = /[A-HJ-NPR-Z0-9]{17}/g
const LONG_TOKEN = /[A-Za-z0-9_-]{24,}/g

/** A number of any country after a "+", as people and addresses write it. */
const PHONE_WITH_PLUS = /(?:\+|%2B)\d(?:(?:[ ().-]|%20){0,3}\d){8,14}/gi
/** Russian numbers without it, and grouped Chinese ones. What stands before is matched too: Safari before 16.4 cannot look back. */
const WRITTEN_PHONE =
  /(^|\D)(?:7[ -]?\(?9\d{2}\)?[ -]?\d{3}[ -]?\d{2}[ -]?\d{2}|1[3-9]\d[ -]\d{4}[ -]\d{4})(?!\d)/g

/** Pairs such as `"password":"…"` or `Authorization: Bearer …`, in JSON inside a text too. */
const SECRET_PAIR =
  /((?:token|secret|password|passwd|pwd|signature|authorization|cookie|api[_-]?key)\\*["']?\s*[:=]\s*)(?:"(?:\\.|[^"\\\n])*"?|\\+"[^"\n]*"?|'[^'\n]*'?|(?:Bearer |Basic )?[^\s&,;"')}\]]+)/gi
const QUERY_PAIR = /([?&]([^?&=#\s]+)=)[^&#\s"')]+/g
const BEARER_TOKEN = /\b(Bearer )[\w.~+/=-]+/g
const SIGNED_TOKEN = /\beyJ[\w-]+\.[\w.-]+/g

export function isRedactedQueryKey(key: string): boolean {
  return REDACTED_QUERY_KEYS.includes(key.toLowerCase())
}

export function isSensitiveContextKey(key: string): boolean {
  const name = key.toLowerCase()
  return SENSITIVE_CONTEXT_KEYS.some((part) => name.includes(part))
}

/** The address up to its query or fragment. */
export function stripUrlQuery(url: string): string {
  return url.split(/[?#]/, 1)[0]!
}

/** The address with the values of secret query parameters masked. */
export function redactUrlQuery(url: string): string {
  const [, base = url, query, fragment = ''] = /^([^?]*)\?([^#]*)(#[^]*)?$/.exec(url) ?? []
  if (query === undefined) return url
  const pairs = query.split('&').filter(Boolean)
  const redacted = pairs.map((pair) => {
    const key = pair.slice(0, Math.max(0, pair.indexOf('=')))
    return isRedactedQueryKey(key) ? `${key}=${REDACTION_MASK}` : pair
  })
  return base + (redacted.length > 0 ? '?' : '') + redacted.join('&') + fragment
}

function maskNumbers(text: string, patterns: readonly RegExp[]): string {
  return [...patterns, PHONE_WITH_PLUS]
    .reduce((masked, pattern) => masked.replace(pattern, REDACTION_MASK), text)
    .replace(WRITTEN_PHONE, `$1${REDACTION_MASK}`)
}

function maskEmails(text: string): string {
  return text.replace(EMAIL, (match, _name, domain) => (domain ? REDACTION_MASK : match))
}

function maskCredentials(text: string): string {
  return text
    .replace(QUERY_PAIR, (pair, start, key) =>
      isRedactedQueryKey(key) ? start + REDACTION_MASK : pair,
    )
    .replace(SECRET_PAIR, `$1${REDACTION_MASK}`)
    .replace(BEARER_TOKEN, `$1${REDACTION_MASK}`)
    .replace(SIGNED_TOKEN, REDACTION_MASK)
}

/** A message without personal data and credentials. */
export function redactMessage(text: string): string {
  const numbers = [RUSSIAN_PHONE, CHINESE_MOBILE, IDENTITY_CARD, VEHICLE_NUMBER, LONG_TOKEN]
  return maskCredentials(maskNumbers(maskEmails(text), numbers))
}

/** A stack without personal data and credentials; long names of functions and files stay readable. */
export function redactStack(text: string): string {
  const numbers = [RUSSIAN_PHONE, CHINESE_MOBILE, VEHICLE_NUMBER]
  return maskCredentials(maskNumbers(maskEmails(text), numbers))
}
