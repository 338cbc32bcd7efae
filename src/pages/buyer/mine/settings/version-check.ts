import { computed } from 'vue'
import { translate } from '@/locale/locale'
import { appInfo } from '@/platform/device/app-info'
import {
  appUpdateStatus,
  checkAppUpdate,
  pendingAppUpdate,
  UPDATE_STATUS_CHECKING,
  UPDATE_STATUS_IDLE,
  UPDATE_STATUS_LATEST,
  UPDATE_STATUS_NEW,
} from '@/stores/app-update'

/** So long the outcome of a check stands in place of the version. */
const OUTCOME_MS = 2000

const versionOf = (version: string) => translate('buyerMineSettings.versionValue', [version])

/** The installed version, or how the check for a newer one stands. */
export const versionText = computed(() => {
  const installed = versionOf(appInfo().version)
  switch (appUpdateStatus.value) {
    case UPDATE_STATUS_CHECKING:
      return translate('buyerMineSettings.versionChecking')
    case UPDATE_STATUS_LATEST:
      return `${installed} · ${translate('buyerMineSettings.versionLatest')}`
    case UPDATE_STATUS_NEW: {
      const offer = pendingAppUpdate.value
      const offered = offer ? versionOf(offer.latestVersion) : installed
      return translate('buyerMineSettings.versionNew', [offered])
    }
    default:
      return installed
  }
})

let outcomeTimer: ReturnType<typeof setTimeout> | undefined

/** Looks for a newer version; what comes of it is told for a moment, also when the page was left meanwhile. */
export async function checkUpdate(): Promise<void> {
  clearTimeout(outcomeTimer)
  await checkAppUpdate(true)
  clearTimeout(outcomeTimer)
  outcomeTimer = setTimeout(() => {
    if (appUpdateStatus.value !== UPDATE_STATUS_CHECKING) appUpdateStatus.value = UPDATE_STATUS_IDLE
  }, OUTCOME_MS)
}
