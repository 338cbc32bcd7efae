import { computed, watch } from 'vue'
import { fetchCountryOptions, fetchPorts } from '@/api/dictionaries'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { toRegionOptions } from '@/composables/texts/region-tree'
import { currentLocale, translate } from '@/locale/locale'
import { arrival, chooseArrival } from '@/stores/arrival'
import type { DropdownOption } from '../filter-dropdown/dropdown-option'

/** A port of arrival with the freight to it, in CNY. */
export interface PortOption extends DropdownOption {
  priceMin: number
  priceMax: number
}

/** Where a buyer wants cars to arrive: a country and one of its ports. A page has one and binds it to its picker. */
export function usePortPicker() {
  const countryCode = computed(() => arrival.value.countryCode)
  const portCode = computed(() => arrival.value.portCode)

  const {
    rows: countries,
    failure: countriesFailure,
    load: loadCountries,
  } = useListLoader({
    // All at once: asked for by the page, a backend would give the first ones.
    fetchPage: () => fetchCountryOptions(),
    toRows: toRegionOptions,
    keyOf: ({ value }) => value,
    reloadOn: [currentLocale],
  })
  const {
    rows: ports,
    failure: portsFailure,
    load: loadPorts,
    clear: clearPorts,
  } = useListLoader({
    query: () => ({ countryCode: countryCode.value }),
    fetchPage: (_paging, query) => fetchPorts(query),
    toRows: (options) =>
      options
        .filter((port) => port.portCode)
        .map(({ portCode, portName, minPrice, price }): PortOption => {
          return {
            value: portCode,
            label: portName || portCode,
            priceMin: minPrice,
            priceMax: price,
          }
        }),
    keyOf: ({ value }) => value,
    reloadOn: [currentLocale],
  })

  const country = computed(() => countries.value.find(({ value }) => value === countryCode.value))
  const port = computed(() => ports.value.find(({ value }) => value === portCode.value))
  const countryPromptKey = computed(() =>
    countriesFailure.value ? 'common.reload' : 'common.pickCountry',
  )
  const portPromptKey = computed(() => {
    if (portsFailure.value) return 'common.reload'
    return countryCode.value
      ? 'buyerVehicleDetail.selectPort'
      : 'buyerVehicleDetail.selectCountryFirst'
  })

  watch(countryCode, (code) => {
    clearPorts()
    if (code) void loadPorts()
  })

  /** Loads what is missing, also after a failure. */
  function load(): void {
    if (!countries.value.length) void loadCountries()
    if (countryCode.value && !ports.value.length) void loadPorts()
  }

  return {
    /** What `port-picker` tells. */
    listeners: {
      country: (code: string) => chooseArrival(code),
      port: (code: string) => chooseArrival(countryCode.value, code),
      load,
    },
    /** What `port-picker` shows. */
    fields: computed(() => ({
      countries: countries.value,
      ports: ports.value,
      countryCode: countryCode.value,
      portCode: portCode.value,
      countryText: country.value?.label ?? translate(countryPromptKey.value),
      portText: port.value?.label ?? translate(portPromptKey.value),
      countryDisabled: !countries.value.length && !countriesFailure.value,
      portDisabled: !ports.value.length && !portsFailure.value,
    })),
    /** What `landed-estimate` counts. */
    freight: computed(() => ({
      countryCode: countryCode.value,
      hasPort: port.value !== undefined,
      portPriceMin: port.value?.priceMin ?? 0,
      portPriceMax: port.value?.priceMax ?? 0,
    })),
  }
}
