import { onMounted, ref } from 'vue'
import { afterNextPaint } from './idle'

/** Whether what the component drew first is on the screen, so that the rest may follow. */
export function useDrawn() {
  const isDrawn = ref(false)
  onMounted(() => afterNextPaint(() => (isDrawn.value = true)))
  return isDrawn
}
