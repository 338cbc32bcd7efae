import { computed, watch } from 'vue'
import { fetchDealerDetail } from '@/api/dealers'
import { useRecordLoader } from '@/composables/use-record-loader'
import { currentLocale } from '@/locale/locale'

/**
 * The shop that sells a thing; undefined until it has come.
 *
 * `const seller = useSeller(() => product.value?.dealerId)`
 */
export function useSeller(dealerId: () => number | undefined) {
  const { record, load } = useRecordLoader(
    async () => {
      const id = dealerId()
      return id ? (await fetchDealerDetail(id, { page: 1, pageSize: 1 })).dealer : undefined
    },
    { reloadOn: [currentLocale] },
  )
  watch(dealerId, (id) => id && void load(), { immediate: true })
  return computed(() => (record.value?.id === dealerId() ? record.value : undefined))
}
