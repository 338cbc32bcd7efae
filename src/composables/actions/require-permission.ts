import type { PermissionCode } from '@/api/auth'
import { quietly } from '@/api/error-toast'
import { showToast } from '@/platform/device/toast'
import { hasPermission, loadSession } from '@/stores/session'
import { tellWaiting } from '../loading/tell-waiting'
import { missingPermissionText } from '../texts/permission-text'

/** Whether the user holds a permission. One that seems to be missing may have been granted since: the profile tells. */
export async function holdsPermission(code: PermissionCode): Promise<boolean> {
  if (!hasPermission(code)) await quietly(loadSession)
  return hasPermission(code)
}

/**
 * For a tap that leads to a form: true when the user may send it. Else he is told what he lacks, before he has filled it in.
 *
 * `if (await requirePermission(PERMISSION_EDIT)) void openPage(…)`
 */
export async function requirePermission(code: PermissionCode): Promise<boolean> {
  if (await tellWaiting(holdsPermission(code))) return true
  showToast(missingPermissionText(code))
  return false
}
