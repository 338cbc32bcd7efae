import { onMounted, ref } from 'vue'
import { whenQuiet } from '@/platform/idle'

/** Whether the first picture is there. What nobody sees yet waits for it. */
export function useSettled() {
  const isSettled = ref(false)
  onMounted(async () => {
    await whenQuiet()
    isSettled.value = true
  })
  return isSettled
}
