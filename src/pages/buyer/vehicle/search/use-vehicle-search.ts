import { computed, ref, shallowRef, watch } from 'vue'
import { searchCatalog } from '@/api/search'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale } from '@/locale/locale'
import {
  buildSearchTabs,
  buildSectionHead,
  groupsWithHits,
  resolveActiveTab,
  SEARCH_KIND_ALL,
  searchTotalsOf,
  type SearchKind,
  type SearchSectionHead,
} from './search-groups'
import { searchRowsOf, type SearchRow } from './search-rows'
import { useSearchHistory } from './use-search-history'
import { useSearchSuggest } from './use-search-suggest'

const PAGE_SIZE = 20

export interface SearchSection extends SearchSectionHead {
  rows: readonly SearchRow[]
}

interface AskedSearch {
  keyword: string
  /** 0 for all brands. */
  brandId: number
  brandName: string
}

/**
 * One search of the whole catalogue: what is typed and suggested, an overview of all that was found, and each group of
 * hits page by page. Only what was asked for last counts, and whoever types anew asks for nothing yet.
 */
export function useVehicleSearch() {
  const keyword = ref('')
  const asked = shallowRef<AskedSearch>()
  const chosenTab = ref<SearchKind>(SEARCH_KIND_ALL)
  const history = useSearchHistory()
  const suggest = useSearchSuggest()

  const {
    record: found,
    loading,
    failed,
    load: loadOverview,
  } = useRecordLoader(async () => {
    if (!asked.value) return undefined
    const { keyword, brandId } = asked.value
    return searchCatalog({
      keyword,
      type: SEARCH_KIND_ALL,
      brandId: brandId || undefined,
      page: 1,
      pageSize: PAGE_SIZE,
    })
  })
  const totals = computed(() => searchTotalsOf(found.value))
  const activeTab = computed(() => resolveActiveTab(chosenTab.value, totals.value))
  /** With hits of one kind only there is nothing to switch to. */
  const tabs = computed(() => {
    const all = buildSearchTabs(totals.value)
    return all.length > 2 ? all : []
  })

  /** The hits of the active tab. */
  const hits = useListLoader({
    pageSize: PAGE_SIZE,
    query: () => ({ ...asked.value, type: activeTab.value }),
    async fetchPage(paging, { keyword = '', brandId, type }) {
      if (type === SEARCH_KIND_ALL) return { list: [] }
      const reply = await searchCatalog({
        keyword,
        type,
        brandId: brandId || undefined,
        ...paging,
      })
      return { list: searchRowsOf(reply, type), total: reply.groups?.[type]?.total }
    },
    keyOf: ({ key }) => key,
  })

  const sections = computed((): SearchSection[] => {
    const tab = activeTab.value
    if (!found.value) return []
    if (tab !== SEARCH_KIND_ALL) {
      const total = hits.loading.value ? totals.value[tab] : hits.total.value
      return [{ ...buildSectionHead(tab, total, false), rows: hits.rows.value }]
    }
    return groupsWithHits(totals.value).map(({ kind }) => ({
      ...buildSectionHead(kind, totals.value[kind], true),
      rows: searchRowsOf(found.value!, kind),
    }))
  })

  /** What the page shows. */
  const view = computed(() => {
    if (suggest.rows.value.length > 0) return 'suggestions'
    if (!asked.value) return 'idle'
    if (loading.value) return 'loading'
    if (failed.value || hits.failure.value) return 'failed'
    return sections.value.length > 0 ? 'results' : 'empty'
  })

  /** Searches for what is typed; without any word only the suggestions go. */
  async function submit(brandId = 0, brandName = ''): Promise<void> {
    suggest.clear()
    const word = keyword.value.trim()
    if (!word) return
    keyword.value = word
    history.add(word)
    const own = { keyword: word, brandId, brandName }
    asked.value = own
    chosenTab.value = SEARCH_KIND_ALL
    hits.clear()
    const isFound = await loadOverview()
    if (isFound && asked.value === own && activeTab.value !== SEARCH_KIND_ALL) await hits.load()
  }

  function onKeywordChange(text: string): void {
    keyword.value = text
    asked.value = undefined
    suggest.schedule(text)
  }

  function selectTab(tab: SearchKind): void {
    if (tab === activeTab.value || tabs.value.length === 0) return
    chosenTab.value = tab
    hits.clear()
    if (tab !== SEARCH_KIND_ALL) void hits.load()
  }

  watch(currentLocale, () => {
    if (asked.value) void submit(asked.value.brandId, asked.value.brandName)
  })

  return {
    keyword,
    view,
    suggestRows: suggest.rows,
    dismissSuggest: suggest.clear,
    asked,
    tabs,
    activeTab,
    sections,
    /** The brands among the vehicles found. */
    brands: computed(() => found.value?.brandAgg?.list ?? []),
    hits,
    onKeywordChange,
    submit,
    searchByKeyword(word: string): Promise<void> {
      keyword.value = word
      return submit()
    },
    /** Narrows the search to a brand, or widens it again. */
    selectBrand: (id: number, name: string): Promise<void> =>
      id === asked.value?.brandId ? submit() : submit(id, name),
    selectTab,
  }
}
