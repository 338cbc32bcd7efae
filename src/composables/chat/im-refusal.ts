import { ApiError } from '@/api/api-error'

/** How the service's texts begin when it does not take a message for this user: trying again would never help. */
const REFUSAL = /^20\d{3}\b/

/** Whether the messaging service has refused a message. The backend then takes it, or has a reason for the user. */
export const isRefusedByIm = (error: unknown): boolean =>
  !(error instanceof ApiError) && REFUSAL.test((error as Error).message)
