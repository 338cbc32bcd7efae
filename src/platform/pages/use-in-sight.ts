import { computed, onScopeDispose, ref } from 'vue'
import { hostWindow } from '../host'
import { onPageHide, onPageShow, onPageUnload, usePage } from './page-hooks'

/** Whether the user can see the component's page: it lies on top, and the app is in front. Elsewhere, the latter. */
export function useInSight() {
  const page = usePage()
  const onTop = ref(page?.shown ?? true)
  onPageShow(() => (onTop.value = true))
  onPageHide(() => (onTop.value = false))
  onPageUnload(() => (onTop.value = false))

  // Composables are tested without a window.
  const document = hostWindow?.document
  const inFront = ref(!document?.hidden)
  const follow = () => (inFront.value = !document.hidden)
  document?.addEventListener('visibilitychange', follow)
  onScopeDispose(() => document?.removeEventListener('visibilitychange', follow))

  return computed(() => onTop.value && inFront.value)
}
