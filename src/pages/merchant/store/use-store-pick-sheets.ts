/*
 * Offers brands and markets to choose from, and writes the choice to the form values. Both sheets
 * come from one inner function, which loads its options at once and derives the rest from them and
 * from the values. The values hold bare ids or codes, so labels are looked up in the loaded
 * options and change with them.
 */
import { computed, ref } from 'vue'
import { fetchBrands, fetchCountryOptions } from '@/api/dictionaries'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale } from '@/locale/locale'
import type { StorePickOption } from './pick-options'
import type { StoreValues } from './store-values'

export const MAX_BRANDS = 20
const HOME_COUNTRY = 'CHN000000'

const brandOptions = async (): Promise<StorePickOption[]> =>
  (await fetchBrands()).list.map(({ id, name, logo, firstLetter }) => {
    // Ids become text, as the form values hold strings. A brand without a first letter goes under
    // "#".
    return { value: String(id), label: name, logo, letter: firstLetter || '#' }
  })

const marketOptions = async (): Promise<StorePickOption[]> =>
  (await fetchCountryOptions()).list.map(({ code, name, nameEn }) => {
    return { value: code, label: name, sub: nameEn === name ? '' : nameEn }
  })

/** The brands and the markets of a shop, which are chosen from long lists. */
export function useStorePickSheets(values: Pick<StoreValues, 'mainBrands' | 'exportMarkets'>) {
  function usePicks(
    field: keyof typeof values,
    read: () => Promise<StorePickOption[]>,
    max = Infinity,
  ) {
    const loader = useRecordLoader(read, { reloadOn: [currentLocale], untilAnswered: true })
    void loader.load()
    const show = ref(false)
    const all = computed(() => loader.record.value ?? [])

    return {
      show,
      // Nobody exports to where the cars are; a shop that has said so can take it back.
      options: computed(() =>
        all.value.filter(({ value }) => value !== HOME_COUNTRY || values[field].includes(value)),
      ),
      loading: loader.loading,
      chosen: computed(() =>
        values[field].map((value) => {
          // Until the options are there, or when they lack a stored value, the value stays chosen
          // with an empty label.
          const option = all.value.find((other) => other.value === value)
          return { value, label: option?.label ?? '' }
        }),
      ),
      open() {
        // Opening the sheet again is the retry after a failed load.
        if (loader.failed.value) void loader.load()
        show.value = true
      },
      confirm(picked: readonly string[]) {
        // Of 25 picked brands the first 20 stay; markets have no limit, as max is Infinity.
        values[field] = picked.filter(Boolean).slice(0, max)
        show.value = false
      },
    }
  }

  return {
    brands: usePicks('mainBrands', brandOptions, MAX_BRANDS),
    markets: usePicks('exportMarkets', marketOptions),
  }
}
