import { currentLocale, translate } from '@/locale/locale'
import { velmorOpenUrl } from '@/native-modules/velmor-open-url'
import { showToast } from '@/platform/device/toast'
import { buildMapNavUrl } from '@/utils/map-nav-url'

interface MapPlace {
  latitude?: number | null
  longitude?: number | null
}

/** Shows the way to a firm in a map. Call it within the user's tap. */
export function openMapNav({ latitude, longitude }: MapPlace, name: string): void {
  const url = buildMapNavUrl(latitude ?? 0, longitude ?? 0, name, currentLocale.value)
  if (!velmorOpenUrl(url)) showToast(translate('common.navFailed'))
}
