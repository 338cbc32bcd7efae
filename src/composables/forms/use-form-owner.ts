import { watch } from 'vue'
import { onPageShow } from '@/platform/pages/page-hooks'
import { isGuest, sessionUserId } from '@/stores/session'
import { useLeavePage } from '../actions/use-leave-page'
import { useNoBanners } from '../push/push-banners'
import { useFormExit } from './use-form-exit'

interface FormOwnerOptions {
  load?: () => unknown
  /** Whether leaving the page would lose something. */
  isUnsaved?: () => boolean
}

/**
 * Loads a long form for whoever is signed in, and gives the way out of it. When the session ends meanwhile, what was typed
 * is still there for the same user; for somebody else the page closes. No notification comes over it.
 */
export function useFormOwner({ load, isUnsaved = () => false }: FormOwnerOptions = {}) {
  useNoBanners()
  const leavePage = useLeavePage()
  let isLoaded = false
  let owner = 0

  function check() {
    if (isGuest.value) return
    if (!isLoaded) void load?.()
    isLoaded = true
    owner ||= sessionUserId.value
    if (sessionUserId.value && sessionUserId.value !== owner) void leavePage()
  }
  watch([isGuest, sessionUserId], check, { immediate: true })
  onPageShow(check)
  return useFormExit(isUnsaved)
}
