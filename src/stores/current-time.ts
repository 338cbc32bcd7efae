import { shallowRef } from 'vue'
import { backendNow } from '@/utils/backend-clock'

const renewals = shallowRef(0)

/** Has texts such as "2 hours ago" told anew. */
export const renewTimeTexts = (): void => void renewals.value++

/** The present moment, for such texts. */
export function currentTime(): number {
  void renewals.value
  return backendNow()
}
