import { onScopeDispose, readonly, ref, watch, type Ref } from 'vue'

/** So long it takes to see what has come, and to hold back a finger that is on its way. */
const UNSEEN_MS = 600

/**
 * Whether something has come by itself a moment ago, as a call or an answer that was waited for. Until it is seen, a tap is
 * meant for what was there before: bind it to `inert`.
 *
 * `<call-keys :inert="isUnseen" />` with `const isUnseen = useUnseen(() => props.state === 'ringing')`
 *
 * @param shown turns to another true value when something comes
 */
export function useUnseen(shown: () => unknown): Readonly<Ref<boolean>> {
  const isUnseen = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined
  watch(
    shown,
    (current) => {
      clearTimeout(timer)
      isUnseen.value = Boolean(current)
      if (isUnseen.value) timer = setTimeout(() => (isUnseen.value = false), UNSEEN_MS)
    },
    { immediate: true },
  )
  onScopeDispose(() => clearTimeout(timer))
  return readonly(isUnseen)
}
