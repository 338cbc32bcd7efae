/*
 * Keeps the filters of the partner list, and loads the list and the filter options. The two
 * dropdown values and the keyword flow into one computed query, and a change of it or of the
 * locale reloads the list. The typed text is kept apart from the keyword, so typing alone asks for
 * nothing until search() takes it over. The options come along with a page of partners and feed
 * both dropdowns.
 */
import { computed, ref, watch } from 'vue'
import { fetchCountryOptions, fetchServiceTypes } from '@/api/dictionaries'
import { fetchForeignPartners } from '@/api/partners'
import type { DropdownOption } from '@/components/filter-dropdown/dropdown-option'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { useListOptions } from '@/composables/loading/use-list-options'
import { currentLocale, translate } from '@/locale/locale'
import { serviceTypeName } from './service-types'

/** The option that filters nothing; "" stands for no choice yet. */
const ALL = 'all'
/**
 * Both "all" and "" end up as "", which the query turns into undefined.
 */
const chosen = (value: string) => (value === ALL ? '' : value)

/**
 * An option without a label, such as a service type not named in this language, is left out.
 */
const withAll = (options: readonly DropdownOption[]): DropdownOption[] => [
  { value: ALL, label: translate('common.filter.all') },
  ...options.filter(({ label }) => label),
]

/** The firms abroad that serve exported cars, by what they do, their country and their name. */
export function usePartnerList() {
  const serviceValue = ref('')
  const countryValue = ref('')
  const searchText = ref('')
  /** What was last searched for. */
  const keyword = ref('')
  // Emptying the field ends the search at once; any other text waits for search().
  watch(searchText, (text) => {
    if (!text) keyword.value = ''
  })

  const query = computed(() => {
    const serviceType = chosen(serviceValue.value)
    return {
      countryCode: chosen(countryValue.value) || undefined,
      serviceTypes: serviceType ? [serviceType] : undefined,
      keyword: keyword.value || undefined,
    }
  })

  const { options, needOptions } = useListOptions(async () => {
    const [countries, types] = await Promise.all([fetchCountryOptions(), fetchServiceTypes()])
    return { countries: countries.list, serviceTypes: types.list }
  })

  const partners = useListLoader({
    query: () => query.value,
    // Pages are fetched by cursor; of the paging only the size is used. The page is handed over
    // once needOptions() has resolved too.
    async fetchPage({ pageSize }, asked, cursor) {
      const [page] = await Promise.all([
        fetchForeignPartners({ ...asked, cursor, limit: pageSize }),
        needOptions(),
      ])
      return page
    },
    keyOf: ({ id }) => id,
    reloadOn: [currentLocale, query],
  })

  const serviceTypes = computed(() => options.value?.serviceTypes ?? [])

  return {
    partners,
    serviceTypes,
    serviceValue,
    countryValue,
    searchText,
    serviceOptions: computed(() =>
      withAll(
        serviceTypes.value.map((type) => {
          // Reading currentLocale here renames the options when the language changes.
          return { value: type.code, label: serviceTypeName(type, currentLocale.value) }
        }),
      ),
    ),
    countryOptions: computed(() =>
      withAll(
        (options.value?.countries ?? []).map(({ code, name }) => ({ value: code, label: name })),
      ),
    ),
    hasActiveFilter: computed(() => !!(serviceValue.value || countryValue.value || keyword.value)),
    search() {
      keyword.value = searchText.value.trim()
    },
    reset() {
      // The keyword is cleared here as well, since the watcher of searchText would do so only
      // later.
      serviceValue.value = countryValue.value = searchText.value = keyword.value = ''
    },
  }
}
