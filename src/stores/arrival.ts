import { computed, effectScope, shallowRef } from 'vue'
import { fetchPartnerAddresses, type PartnerAddress } from '@/api/addresses'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { logoutHooks } from './auth-hooks'

/** Both are "" until they are known. */
type Arrival = Pick<PartnerAddress, 'countryCode' | 'portCode'>

/** The address that a checkout takes: the buyer's default one, else the first. */
export async function loadCheckoutAddress(): Promise<PartnerAddress | undefined> {
  const { list } = await fetchPartnerAddresses()
  return list.find(({ isDefault }) => isDefault) ?? list[0]
}

const home = effectScope(true).run(() =>
  useRecordLoader(loadCheckoutAddress, { needs: 'user', untilAnswered: true }),
)!
const chosen = shallowRef<Arrival>()
// Those of the next user may go elsewhere.
logoutHooks.push(() => void (chosen.value = undefined))

/** Where cars are to go, as the buyer has said on the page of one; until then to where he lives. */
export const arrival = computed(
  (): Arrival => chosen.value ?? home.record.value ?? { countryCode: '', portCode: '' },
)

export function chooseArrival(countryCode: string, portCode = ''): void {
  chosen.value = { countryCode, portCode }
}

/** For each page that tells of it, whenever it is shown: the address may have changed on the page above. */
export const refreshArrival = home.refresh
