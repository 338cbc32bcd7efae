import { defineComponent, h, onScopeDispose, shallowRef, type Component } from 'vue'
import { loadAhead } from '@/platform/idle'
import { onNetworkReturn } from '@/platform/network/network-return'
import PlainPage from './plain-page.vue'

/** A part of a shell whose code does not hold up the first picture: it comes soon after, or when the part is shown. */
export function lazyPart(load: () => Promise<{ default: Component }>) {
  loadAhead(load)
  return defineComponent(() => {
    const part = shallowRef<Component>()
    const failed = shallowRef(false)

    async function fetchPart() {
      failed.value = false
      try {
        part.value = (await load()).default
      } catch {
        failed.value = true
      }
    }

    void fetchPart()
    onScopeDispose(onNetworkReturn(() => failed.value && void fetchPart()))
    return () => {
      if (part.value) return h(part.value)
      const isFailed = failed.value
      return h(PlainPage, { part: true, failed: isFailed, loading: !isFailed, onRetry: fetchPart })
    }
  })
}
