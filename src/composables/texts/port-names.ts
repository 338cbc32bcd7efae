import { shallowRef } from 'vue'
import { fetchPorts } from '@/api/dictionaries'
import { currentLocale } from '@/locale/locale'
import { oncePerLocale } from '@/locale/once-per-locale'

/** Those of the last language stay until the new ones are there. */
const names = shallowRef<ReadonlyMap<string, string>>(new Map())

/** Has the names of the ports there, once for each language. For whoever shows ports, with each record that has some. */
export const loadPortNames = oncePerLocale(async () => {
  const locale = currentLocale.value
  const { list } = await fetchPorts()
  if (locale !== currentLocale.value) return
  const named = list.filter(({ portCode, portName }) => portCode && portName)
  names.value = new Map(named.map(({ portCode, portName }) => [portCode, portName]))
})

/** What a port is called; its code until that is known. What is computed from it follows, as with `translate`. */
export const portNameOf = (portCode: string): string => names.value.get(portCode) ?? portCode
