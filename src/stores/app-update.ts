import { shallowRef } from 'vue'
import { fetchAppVersion, type AppVersionInfo } from '@/api/platform'
import { appInfo } from '@/platform/device/app-info'
import { readText, removeText, writeText } from '@/platform/storage'
import { msSince } from '@/utils/ms-since'
import { PAGE_APP_UPDATE } from '@/utils/page-paths'
import { APP_KEY } from '@/utils/settings'
import { createSingleDialog } from '@/utils/single-dialog'

/** When the last check began. */
export const STORAGE_KEY_APP_UPDATE_CHECKED_AT = 'velmor.appUpdateCheckedAt'
/** The version that the user does not want to be offered again. */
export const STORAGE_KEY_APP_UPDATE_SKIPPED = 'velmor.appUpdateSkipped'

export const UPDATE_STATUS_IDLE = ''
export const UPDATE_STATUS_CHECKING = 'checking'
export const UPDATE_STATUS_LATEST = 'latest'
export const UPDATE_STATUS_NEW = 'new'

type UpdateStatus =
  | typeof UPDATE_STATUS_IDLE
  | typeof UPDATE_STATUS_CHECKING
  | typeof UPDATE_STATUS_LATEST
  | typeof UPDATE_STATUS_NEW

export type AppUpdateOffer = Pick<
  AppVersionInfo,
  'latestVersion' | 'latestVersionCode' | 'forceUpdate' | 'updateLog' | 'updateUrl'
>

const CHECK_INTERVAL_MS = 3000

/** How a check that the user asked for stands. */
export const appUpdateStatus = shallowRef<UpdateStatus>(UPDATE_STATUS_IDLE)
/** The newer version that is being offered. */
export const pendingAppUpdate = shallowRef<AppUpdateOffer | null>(null)

const updateDialog = createSingleDialog(PAGE_APP_UPDATE, { retries: 2, retryMs: 800 })
export const openAppUpdateDialog = updateDialog.open

let autoUpdateCheckRunning = false

/** Whether the last check is long enough ago. */
const isUpdateCheckDue = () => {
  const checkedAt = Number(readText(STORAGE_KEY_APP_UPDATE_CHECKED_AT)) || 0
  return msSince(checkedAt) >= CHECK_INTERVAL_MS
}

async function fetchOffer(manual: boolean): Promise<AppVersionInfo | undefined> {
  const { version, versionCode } = appInfo()
  const query = { appKey: APP_KEY, platform: 'android', currentVersion: version, versionCode }
  const info = await fetchAppVersion(query, !manual)
  return info.updateUrl && info.updateType !== 'none' ? info : undefined
}

async function findUpdate(manual: boolean): Promise<UpdateStatus> {
  const offer = await fetchOffer(manual)
  if (!offer) return UPDATE_STATUS_LATEST
  const isSkipped = readText(STORAGE_KEY_APP_UPDATE_SKIPPED) === offer.latestVersionCode
  if (manual || offer.forceUpdate || !isSkipped) {
    pendingAppUpdate.value = offer
    openAppUpdateDialog()
  }
  // Else a quick restart would get round the update.
  if (offer.forceUpdate) removeText(STORAGE_KEY_APP_UPDATE_CHECKED_AT)
  return UPDATE_STATUS_NEW
}

/** Asks the backend for a newer version and offers it; `manual` when the user wants to know. Never rejects. */
export async function checkAppUpdate(manual: boolean): Promise<void> {
  const { versionCode } = appInfo()
  // A build without a version has nothing to compare.
  if (!versionCode || versionCode === '0') return
  if (manual) appUpdateStatus.value = UPDATE_STATUS_CHECKING
  writeText(STORAGE_KEY_APP_UPDATE_CHECKED_AT, String(Date.now()))
  const status = await findUpdate(manual).catch((): UpdateStatus => UPDATE_STATUS_IDLE)
  appUpdateStatus.value = manual ? status : UPDATE_STATUS_IDLE
}

/** The check at launch and at each return to the front; a forced offer needs no new one to be shown again. */
export async function checkAppUpdateWhenDue(): Promise<void> {
  if (pendingAppUpdate.value?.forceUpdate) return openAppUpdateDialog()
  if (autoUpdateCheckRunning || !isUpdateCheckDue()) return
  autoUpdateCheckRunning = true
  await checkAppUpdate(false)
  autoUpdateCheckRunning = false
}

/** Ends the offer; an optional one is not made again by itself. */
export function dismissAppUpdate(): void {
  const offer = pendingAppUpdate.value
  if (offer && !offer.forceUpdate) {
    writeText(STORAGE_KEY_APP_UPDATE_SKIPPED, offer.latestVersionCode)
  }
  pendingAppUpdate.value = null
  appUpdateStatus.value = UPDATE_STATUS_IDLE
  updateDialog.close()
}
