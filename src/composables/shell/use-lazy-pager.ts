import { computed, onMounted, ref, shallowReactive, watch } from 'vue'
import type { PagerEvent } from '@/platform/elements/element-events'

/** Ms of one slide of a pager. */
export const PAGER_DURATION_MS = 300
/** How the tabs above a pager behave, see `u-tabs`. */
export const TABS_SLIDABLE_AUTO = 'auto'
export const TABS_ACTIVE_COLOR = '#FFFFFF'

/** What has been shown once is kept, so that it is found again as it was left. */
function useMountedKeys(keys: () => readonly string[], current: () => string) {
  const mounted = shallowReactive(new Set([current()]))
  return {
    isMounted: (key: string) => mounted.has(key),
    mount(key = '') {
      if (key && keys().includes(key)) mounted.add(key)
    },
  }
}

/**
 * Creates the panes of tabs when they are first shown.
 *
 * `<cart-tab v-if="isMounted('cart')" v-show="tab === 'cart'" />`
 */
export function useLazyTabMount(keys: () => readonly string[], current: () => string) {
  const { isMounted, mount } = useMountedKeys(keys, current)
  watch(current, mount)
  return { isMounted }
}

/**
 * Creates the pages of a pager when they come next to the current one. Show the pager once it is ready, so that it
 * starts on the right page. `onChange` is told the page that a finger has turned to.
 */
export function useLazyPager<Key extends string>(
  keys: () => readonly Key[],
  currentKey: () => Key,
  onChange: (key: Key) => void,
) {
  const { isMounted, mount } = useMountedKeys(keys, currentKey)
  const pagerIndex = computed(() => Math.max(0, keys().indexOf(currentKey())))
  const pagerReady = ref(false)

  function mountAround(index: number) {
    for (const near of [index - 1, index, index + 1]) mount(keys()[near])
  }

  function onPagerChange({ detail }: PagerEvent) {
    const key = keys()[detail.current]
    if (key !== undefined && key !== currentKey()) onChange(key)
  }

  onMounted(() => {
    mountAround(pagerIndex.value)
    pagerReady.value = true
  })
  watch(currentKey, () => mountAround(pagerIndex.value))

  return { pagerIndex, pagerReady, onPagerChange, isMounted }
}
