import { watch } from 'vue'
import { onPageShow } from '@/platform/pages/page-hooks'
import { isGuest, sessionUserId } from '@/stores/session'
import { useLeavePage } from '../actions/use-leave-page'
import { useNoBanners } from '../push/push-banners'

/**
 * Loads a long form for whoever is signed in. When the session ends meanwhile, what was typed is still there for the
 * same user; for somebody else the page closes. No notification comes over it.
 */
export function useFormOwner(load: () => unknown = () => {}): void {
  useNoBanners()
  const leavePage = useLeavePage()
  let isLoaded = false
  let owner = 0

  function check() {
    if (isGuest.value) return
    if (!isLoaded) void load()
    isLoaded = true
    owner ||= sessionUserId.value
    if (sessionUserId.value && sessionUserId.value !== owner) void leavePage()
  }
  watch([isGuest, sessionUserId], check, { immediate: true })
  onPageShow(check)
}
