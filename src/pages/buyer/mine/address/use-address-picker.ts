import { computed } from 'vue'
import { fetchPorts, type GeoNode } from '@/api/dictionaries'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import type { LabeledValue } from '@/composables/texts/dict-labels'
import {
  loadCountryOptions,
  loadRegionChildren,
  REGION_TYPE_CITY,
  toRegionOptions,
} from '@/composables/texts/region-tree'
import { translate } from '@/locale/locale'
import { emptyFormValues, OTHER_TOWN, type AddressFormValues } from './address-values'
import { DIAL_CODES, dialCodeOf, isChineseMobile } from './phone-parts'

/** What is picked from lists: a region level by level, a port of its country, the dial code of a phone. */
export type PickMode = 'region' | 'port' | 'dial'

const REGION_LEVELS = ['country', 'province', 'city', 'district'] as const
type Level = (typeof REGION_LEVELS)[number] | 'port' | 'dial'

/** What no longer fits once another place was picked. */
const LEVELS_BELOW: Partial<Record<Level, readonly Level[]>> = {
  country: ['province', 'city', 'district', 'port'],
  province: ['city', 'district'],
  city: ['district'],
}

interface PickStep {
  level: Level
  options: readonly LabeledValue[]
}

/** A country has provinces, or cities right below it, or some of each. */
async function regionsOfCountry(code: string, type: 'provinces' | 'cities') {
  const regions = await loadRegionChildren(code)
  return regions.filter((region) => (region.type === REGION_TYPE_CITY) === (type === 'cities'))
}

function withOtherTown(cities: readonly GeoNode[]): LabeledValue[] {
  const otherTown = { value: OTHER_TOWN, label: translate('buyerMineAddress.otherTown') }
  return cities.length > 0 ? [...toRegionOptions(cities), otherTown] : []
}

async function portOptions(countryCode: string): Promise<LabeledValue[]> {
  if (!countryCode) return []
  const { list } = await fetchPorts({ countryCode })
  return toRegionOptions(list.map(({ portCode, portName }) => ({ code: portCode, name: portName })))
}

/** The codes speak for themselves until the names of the countries are there. */
function dialOptions(countries: readonly LabeledValue[] = []): LabeledValue[] {
  const nameOf = (code: string) => countries.find(({ value }) => value === code)?.label ?? ''
  return [
    ...DIAL_CODES.map(({ dial, country }) => {
      return { value: dial, label: `${dial} ${nameOf(country)}`.trim() }
    }),
    { value: '', label: translate('buyerMineAddress.dialOther') },
  ]
}

async function optionsOf(level: Level, address: AddressFormValues): Promise<LabeledValue[]> {
  const { countryCode, provinceCode, cityCode } = address
  switch (level) {
    case 'country':
      return loadCountryOptions()
    case 'province':
      return toRegionOptions(await regionsOfCountry(countryCode, 'provinces'))
    case 'city':
      return withOtherTown(
        await (provinceCode
          ? loadRegionChildren(provinceCode)
          : regionsOfCountry(countryCode, 'cities')),
      )
    case 'district':
      return cityCode && cityCode !== OTHER_TOWN
        ? toRegionOptions(await loadRegionChildren(cityCode))
        : []
    case 'port':
      return portOptions(countryCode)
    case 'dial':
      return dialOptions()
  }
}

/** What a pick changes. */
export type AddressChange = Partial<AddressFormValues>

const fieldsOf = (level: Level, { value, label }: LabeledValue): AddressChange =>
  level === 'dial' ? { dialCode: value } : { [`${level}Code`]: value, [`${level}Name`]: label }

/**
 * Leads through the lists of one mode. Levels without options are passed over; after the last one it is done.
 *
 * @param address with all that was picked so far
 */
export function useAddressPicker(
  mode: PickMode,
  address: () => AddressFormValues,
  { change, done }: { change: (fields: AddressChange) => void; done: () => void },
) {
  const first: Level = mode === 'region' ? 'country' : mode
  /** The next one with options is shown; the first one also without. */
  let levels: readonly Level[] = [first]

  const step = useRecordLoader<PickStep>(async () => {
    for (const level of levels) {
      const options = await optionsOf(level, address())
      if (options.length > 0 || level === first) return { level, options }
    }
  })

  async function load() {
    if ((await step.load()) && !step.record.value) done()
  }
  void load()

  const countries = useRecordLoader(loadCountryOptions, { untilAnswered: true })
  if (mode === 'dial') void countries.load()

  const level = computed(() => step.record.value?.level ?? first)
  const value = computed(() =>
    level.value === 'dial' ? address().dialCode : address()[`${level.value}Code`],
  )
  const depth = computed(() => REGION_LEVELS.findIndex((region) => region === level.value))

  function pick(code: string, label: string) {
    const isOther = code !== value.value
    const { countryCode, dialCode, phoneNo } = address()
    const below = isOther ? (LEVELS_BELOW[level.value] ?? []) : []
    // A new form begins with the code of China, whatever number is typed beside it.
    const isOpen =
      !countryCode && dialCode === emptyFormValues().dialCode && !isChineseMobile(phoneNo)
    // Whoever has yet to type a number will have one from there.
    const callsFrom = isOther && level.value === 'country' && (!phoneNo || isOpen)
    change({
      ...Object.assign({}, ...below.map((other) => fieldsOf(other, { value: '', label: '' }))),
      ...fieldsOf(level.value, { value: code, label: code === OTHER_TOWN ? '' : label }),
      ...(callsFrom && { dialCode: dialCodeOf(code) }),
    })
    levels = depth.value < 0 ? [] : REGION_LEVELS.slice(depth.value + 1)
    if (levels.length > 0) void load()
    else done()
  }

  return {
    options: computed(() =>
      mode === 'dial' ? dialOptions(countries.record.value) : (step.record.value?.options ?? []),
    ),
    loading: step.loading,
    failed: step.failed,
    load,
    value,
    pick,
    /** The regions around those shown, and what these are. */
    path: computed(() =>
      REGION_LEVELS.slice(0, Math.max(depth.value, 0))
        .map((region) => address()[`${region}Name`])
        .filter(Boolean),
    ),
    levelName: computed(() => {
      const region = REGION_LEVELS[depth.value]
      return region ? translate(`buyerMineAddress.${region}`) : ''
    }),
  }
}
