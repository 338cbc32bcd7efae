import { clearBreadcrumbs } from '@/composables/app-log/breadcrumbs'
import { clearNetworkLog } from '@/composables/app-log/network-log'
import { crashClearBreadcrumbs, crashTakeDump } from '@/utils/native-crash'
import { dropCrashFiles } from './crash-files'
import { clearReportLimit } from './report-limit'

/** Forgets and deletes what the device has kept of crashes and of the way to them. */
export function clearCrashState(): void {
  clearReportLimit()
  clearBreadcrumbs()
  clearNetworkLog()
  crashTakeDump()
  crashClearBreadcrumbs()
  dropCrashFiles()
}
