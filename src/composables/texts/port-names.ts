import { shallowRef } from 'vue'
import { fetchPorts } from '@/api/dictionaries'
import { currentLocale } from '@/locale/locale'
import { oncePerLocale } from '@/locale/once-per-locale'
import { useRecordLoader } from '../loading/use-record-loader'

/** Those of the last language stay until the new ones are there. */
const portNameCache = shallowRef<ReadonlyMap<string, string>>()

const loadPortNames = oncePerLocale(async () => {
  const locale = currentLocale.value
  const { list } = await fetchPorts()
  if (locale !== currentLocale.value) return
  const named = list.filter(({ portCode, portName }) => portCode && portName)
  portNameCache.value = new Map(named.map(({ portCode, portName }) => [portCode, portName]))
})

/** Has the names of the ports there, once for each language. For whoever shows ports, with the record that has some. */
export const usePortNames = () =>
  useRecordLoader(loadPortNames, { reloadOn: [currentLocale], untilAnswered: true })

/**
 * What a port is called; "" until that is known, and its code when it has no name. What is computed from it follows, as
 * with `translate`.
 */
export const portNameOf = (portCode: string): string =>
  portNameCache.value ? (portNameCache.value.get(portCode) ?? portCode) : ''
