import { ApiError } from '@/api/api-error'
import { isImConfigConflict } from '@/composables/chat/im-login'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'

/** Tells why a message was not sent, where the user can do something about it. Failed calls have told it already. */
export function tellSendFailure(error: unknown): void {
  if (error instanceof ApiError) return
  const text = error instanceof Error ? error.message : String(error)
  console.error(`[IM] 发送失败: ${text}`)
  if (isImConfigConflict(text)) showToast(translate('commonMessageChat.imConfigConflict'))
}
