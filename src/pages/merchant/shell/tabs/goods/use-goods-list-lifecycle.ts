import { onMounted, watch } from 'vue'
import { onTabActivated } from '@/composables/shell/shell-tabs'
import { onShopNews } from '../../on-shop-news'

interface GoodsListHooks {
  /** Whether the list is the one in sight. */
  current: () => boolean
  keyword: () => string
  load: () => unknown
  /** Reads anew what is shown. */
  refresh: () => unknown
  /** The same, with failures told. */
  comeBack: () => unknown
}

/** When a list of goods is loaded: at first, for each search that is meant for it, and whenever one comes back to it. */
export function useGoodsListLifecycle({
  current,
  keyword,
  load,
  refresh,
  comeBack,
}: GoodsListHooks): void {
  let loadedKeyword: string | undefined

  function loadIfNeeded() {
    if (loadedKeyword === keyword()) return
    loadedKeyword = keyword()
    void load()
  }

  onMounted(loadIfNeeded)
  // One that goes out of sight forgets its search.
  watch([current, keyword], ([isCurrent], [wasCurrent]) => {
    if (isCurrent || wasCurrent) loadIfNeeded()
  })
  onTabActivated('merchant', 'goods', () => void comeBack())
  // The platform may let a car on sale while its merchant looks.
  onShopNews('goods', ['notification'], () => current() && refresh())
}
