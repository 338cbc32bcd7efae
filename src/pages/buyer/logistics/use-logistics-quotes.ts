import { computed, ref, shallowRef } from 'vue'
import {
  fetchLogisticsDestinations,
  fetchLogisticsOrigins,
  fetchLogisticsQuotes,
} from '@/api/logistics'
import { useActions } from '@/composables/actions/use-actions'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { useListOptions } from '@/composables/loading/use-list-options'
import { currentLocale } from '@/locale/locale'
import { isGuest } from '@/stores/session'
import { buildRouteMenu, countDistinct, type RoutePlaces } from './quote-view'

const NO_PLACES: RoutePlaces = { origins: [], dests: [] }

/** What carriers ask for a car, at first on all routes, then on the one that was searched for. */
export function useLogisticsQuotes() {
  const originValue = ref('')
  const destValue = ref('')
  /** What the menus said when "Search" was tapped. */
  const asked = shallowRef({ originCode: '', destCode: '' })

  const { options, needOptions } = useListOptions(async (): Promise<RoutePlaces> => {
    const [origins, dests] = await Promise.all([
      fetchLogisticsOrigins(),
      fetchLogisticsDestinations(),
    ])
    return { origins: origins.list, dests: dests.list }
  })
  const places = computed(() => options.value ?? NO_PLACES)

  async function needPlaces() {
    const isFirst = !options.value
    await needOptions()
    if (isFirst) originValue.value ||= places.value.origins[0]?.code ?? ''
  }

  const quotes = useListLoader({
    // Guests get a digit for a price, which must not be read as the price after the sign-in.
    query: () => ({ codes: asked.value, isGuest: isGuest.value }),
    async fetchPage(paging, { codes }) {
      const [page] = await Promise.all([
        fetchLogisticsQuotes({ ...codes, ...paging }),
        needPlaces(),
      ])
      return page
    },
    keyOf: ({ routeId, companyId }) => `${routeId} ${companyId}`,
    reloadOn: [currentLocale, isGuest],
  })
  const { rows } = quotes

  const { busy: searching, search } = useActions({
    async search() {
      asked.value = { originCode: originValue.value, destCode: destValue.value }
      return quotes.load()
    },
  })

  return {
    quotes,
    places,
    originValue,
    destValue,
    originMenu: computed(() =>
      buildRouteMenu(originValue.value, places.value.origins, 'buyerLogistics.originBox'),
    ),
    destMenu: computed(() =>
      buildRouteMenu(destValue.value, places.value.dests, 'buyerLogistics.destBox'),
    ),
    /** Among the quotes that have been read. */
    destCount: computed(() => countDistinct(rows.value.map(({ destCode }) => destCode))),
    carrierCount: computed(() => countDistinct(rows.value.map(({ companyName }) => companyName))),
    searching,
    search,
  }
}
