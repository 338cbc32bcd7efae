/*
 * Holds the chosen country and port as codes and looks up their rows in two loaded lists. Picking
 * a country drops the port and loads that country's ports; everything else is computed from the
 * codes and lists, as the texts of the picker and the freight for the estimate. The countries come
 * only once loadCountries is called.
 */
import { computed, ref } from 'vue'
import { fetchCountryOptions, fetchPorts } from '@/api/dictionaries'
import { useListLoader } from '@/composables/use-list-loader'
import { translate } from '@/locale/locale'
import type { DropdownOption } from '../filter-dropdown/dropdown-option'

/** A port of arrival with the freight to it, in CNY. */
export interface PortOption extends DropdownOption {
  priceMin: number
  priceMax: number
}

/** Where a buyer wants a car to arrive: a country and one of its ports. A page has one and binds it to its picker. */
export function usePortPicker() {
  const countryCode = ref('')
  const portCode = ref('')

  const { rows: countries, load: loadCountries } = useListLoader({
    fetchPage: fetchCountryOptions,
    // Options without a code are dropped, since the empty code stands for no choice.
    toRows: (options) =>
      options
        .filter(({ code }) => code)
        .map(({ code, name }): DropdownOption => ({ value: code, label: name || code })),
    keyOf: ({ value }) => value,
  })
  const {
    rows: ports,
    load: loadPorts,
    clear: clearPorts,
  } = useListLoader({
    // Read from the ref, so the country must be set before the ports are loaded.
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
    startEmpty: true,
  })

  const country = computed(() => countries.value.find(({ value }) => value === countryCode.value))
  // Undefined while the list lacks the code, which gives the prompt as text and a freight of 0 to
  // 0 with hasPort false.
  const port = computed(() => ports.value.find(({ value }) => value === portCode.value))
  const portPrompt = computed(() =>
    translate(
      countryCode.value ? 'buyerVehicleDetail.selectPort' : 'buyerVehicleDetail.selectCountryFirst',
    ),
  )

  /** Clears the port; an empty code clears the country. */
  async function pickCountry(code: string): Promise<void> {
    countryCode.value = code
    // Cleared before the loading starts, so that a port of the former country is not kept as the
    // choice meanwhile.
    portCode.value = ''
    if (code) await loadPorts()
    else clearPorts()
  }

  function pickPort(code: string): void {
    // Taken without a check against the list: a code that is not in it counts as no port.
    portCode.value = code
  }

  return {
    loadCountries,
    pickCountry,
    pickPort,
    /** What `port-picker` shows. */
    fields: computed(() => ({
      countries: countries.value,
      ports: ports.value,
      countryCode: countryCode.value,
      portCode: portCode.value,
      countryText: country.value?.label ?? translate('common.pickCountry'),
      portText: port.value?.label ?? portPrompt.value,
      portDisabled: !countryCode.value,
    })),
    /** What `landed-estimate` counts. */
    freight: computed(() => ({
      hasPort: port.value !== undefined,
      portPriceMin: port.value?.priceMin ?? 0,
      portPriceMax: port.value?.priceMax ?? 0,
    })),
  }
}
