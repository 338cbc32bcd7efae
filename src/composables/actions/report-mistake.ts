import { ApiError } from '@/api/api-error'

/**
 * For what catches whatever goes wrong: the user has been told of a failed call; anything else is a mistake in the code,
 * which goes the way of every uncaught error, into the app log. True for a mistake.
 */
export function reportMistake(error: unknown): boolean {
  if (error instanceof ApiError) return false
  reportError(error)
  return true
}
