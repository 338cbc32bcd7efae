/** The code of a failure without a readable reply. */
export const NETWORK_ERROR_CODE = -1
export const UNAUTHORISED_CODE = 401
const FORBIDDEN_CODE = 403
const NOT_FOUND_CODE = 65
/** No network, or a backend that is busy or out of order; above 499 all are of this kind. */
const PASSING_CODES = [NETWORK_ERROR_CODE, 50, 51, 429]

/** Why a call failed: -1 when no readable reply came, else the code of the backend's envelope. */
export class ApiError extends Error {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message)
    this.name = 'ApiError'
  }
}

/** The code of any failure value, 0 when it has none. */
export function apiErrorCode(error: unknown): number {
  const code = (error as Partial<ApiError> | undefined | null)?.code
  return typeof code === 'number' ? code : 0
}

export const isNetworkError = (error: unknown) => apiErrorCode(error) === NETWORK_ERROR_CODE

/** Whether the same call may succeed in a while. Every other failure is an answer. */
export function mayPass(error: unknown): boolean {
  const code = apiErrorCode(error)
  return code >= 500 || PASSING_CODES.includes(code)
}

/** What was asked for is not there: callers show their empty state. */
export const isNotFoundError = (error: unknown) => apiErrorCode(error) === NOT_FOUND_CODE

/** The first value for a network failure, else the second. */
export function pickByNetworkError<T>(error: unknown, network: T, other: T): T {
  return isNetworkError(error) ? network : other
}

/** The user may not see it, or not any more. */
export const isForbiddenError = (error: unknown) => apiErrorCode(error) === FORBIDDEN_CODE

/** The first value when the user lacks the permission, else the second. */
export function pickByForbidden<T>(error: unknown, forbidden: T, other: T): T {
  return isForbiddenError(error) ? forbidden : other
}

/** The failure's own message, the fallback when it has none. */
export function apiErrorMessage(error: unknown, fallback: string): string {
  const message = (error as Partial<ApiError> | undefined | null)?.message
  return typeof message === 'string' && message ? message : fallback
}

/** The detail under a list's error title: nothing for a network failure, whose title says it all. */
export function loadErrorMessage(error: unknown, fallback: string): string {
  return isNetworkError(error) ? '' : apiErrorMessage(error, fallback)
}
