import { computed, watch } from 'vue'
import type { PartnerAddress } from '@/api/addresses'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { loadPortFreight } from './load-checkout'

/** The port of an address and what it costs to get there: a part of the sum, so it is read until there is an answer. */
export function usePortFreight(address: () => PartnerAddress | undefined) {
  const { record, loading, load, refresh } = useRecordLoader(
    async () => {
      const to = address()
      return to && loadPortFreight(to)
    },
    { needs: 'user', untilAnswered: true },
  )

  let reading: Promise<boolean> | undefined
  const isSamePort = (now?: PartnerAddress, before?: PartnerAddress) =>
    now?.portCode === before?.portCode
  watch(address, (now, before) => (reading = isSamePort(now, before) ? refresh() : load()), {
    flush: 'sync',
  })

  return {
    /** Null for one that is not served, undefined while that is unknown. */
    port: computed(() => (loading.value ? undefined : (record.value ?? null))),
    /** Ends with what the latest address has begun. */
    whenRead: () => reading,
  }
}
