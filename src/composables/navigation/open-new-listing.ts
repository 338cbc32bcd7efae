import { fetchDealerDashboard } from '@/api/dealer-stats'
import { quietly } from '@/api/error-toast'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { openPage } from '@/platform/pages/navigation'
import { PAGE_VEHICLE_PUBLISH } from '@/utils/page-paths'
import { sleep } from '@/utils/sleep'
import { tellWaiting } from '../loading/tell-waiting'
import { markPlace } from './mark-place'

/** Longer than that nobody waits for a form: the platform has the last word anyway. */
const LONGEST_WAIT_MS = 5000

/** The number of cars that the shop may publish a day when none is left for today, else 0. */
async function reachedLimit(): Promise<number> {
  const figures = await Promise.race([
    quietly(fetchDealerDashboard).catch(() => undefined),
    sleep(LONGEST_WAIT_MS),
  ])
  return figures && figures.dailyUsed >= figures.dailyLimit ? figures.dailyLimit : 0
}

/** Opens the form for another car. Whoever has none left for today reads so before he has filled it in. */
export async function openNewListing(): Promise<void> {
  const isStillHere = markPlace()
  const limit = await tellWaiting(reachedLimit())
  if (limit) return showToast(translate('merchantPublish.dailyLimit', [limit]))
  // After a second tap, or when the user has gone elsewhere meanwhile, no page may open on top.
  if (isStillHere()) await openPage(PAGE_VEHICLE_PUBLISH)
}
