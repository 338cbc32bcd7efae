import { translate, type MessageKey } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { apiErrorCode, apiErrorMessage, pickByNetworkError } from './api-error'
import type { RequestOptions } from './http'
import { isServedFromCache } from './response-cache'

/** Failures that the user has no use for. */
const NO_TOAST_URLS = [
  '/common/auth/logout',
  '/common/auth/refresh',
  '/common/auth/refresh-bootstrap',
]

/** What to say when the backend has ended the session, by the reason it gives. */
const SESSION_END_TEXTS = new Map<string, MessageKey>([
  ['frozen', 'common.sessionFrozen'],
  ['password', 'common.sessionPasswordChanged'],
  ['cancel', 'common.sessionCancelled'],
  ['security', 'common.sessionSecurity'],
])

/** Shows a failure for a moment; a text that is empty becomes a general one. */
export function showErrorToast(text: string): void {
  showToast(text || translate('common.networkError'))
}

/** Shows why a call has failed. */
export function showFailure(failure: unknown): void {
  const fallback = pickByNetworkError(failure, 'common.networkUnreachable', 'common.networkError')
  showErrorToast(apiErrorMessage(failure, translate(fallback)))
}

let isQuiet = false

/**
 * Begins calls that the user has not asked for and is not told of when they fail: what they would bring up to date stays
 * in sight. Only the end of the session is told all the same.
 */
export function quietly<T>(begin: () => T): T {
  isQuiet = true
  try {
    return begin()
  } finally {
    isQuiet = false
  }
}

/** Whether the call that is being sent has been begun by `quietly`. */
export const isBegunQuietly = () => isQuiet

/** Tells the user of a failed call, unless the caller does or its screen shows kept content. */
export function toastRequestError(
  failure: unknown,
  { url, data, silent }: RequestOptions,
  authReason: string,
  quiet: boolean,
): void {
  if (silent || NO_TOAST_URLS.includes(url)) return
  const reasonText = apiErrorCode(failure) === 401 && SESSION_END_TEXTS.get(authReason)
  if (reasonText) return showErrorToast(translate(reasonText))
  if (!quiet && !isServedFromCache(url, data)) showFailure(failure)
}
