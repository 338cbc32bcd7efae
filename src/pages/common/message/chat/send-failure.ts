import { ApiError } from '@/api/api-error'
import { isImConfigConflict } from '@/composables/chat/im-login'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'

/** How the service's texts begin when it does not take a message for this user: trying again would never help. */
const REFUSAL = /^20\d{3}\b/

/** Whether the messaging service has refused a message. The backend then takes it, or has a reason for the user. */
export const isRefusedByIm = (error: unknown): boolean =>
  !(error instanceof ApiError) && REFUSAL.test((error as Error).message)

/** Tells why a message was not sent, where the user can do something about it. Failed calls have told it already. */
export function tellSendFailure(error: unknown): void {
  if (error instanceof ApiError) return
  const text = error instanceof Error ? error.message : String(error)
  console.error(`[IM] 发送失败: ${text}`)
  if (isImConfigConflict(text)) showToast(translate('commonMessageChat.imConfigConflict'))
}
