import { translate } from '@/locale/locale'
import { exitApp } from '@/platform/app-hooks'
import { showToast } from '@/platform/device/toast'
import { msSince } from '@/utils/ms-since'

const EXIT_WINDOW_MS = 2000

let lastBackPressAt = -Infinity

/** Leaves the app at the second of two quick Back presses on the last page; the first says so. */
export function exitOnSecondBack(): void {
  const isSecond = msSince(lastBackPressAt) < EXIT_WINDOW_MS
  lastBackPressAt = Date.now()
  if (isSecond) exitApp()
  else
    showToast(translate('app.pressAgainToExit'), { position: 'bottom', duration: EXIT_WINDOW_MS })
}
