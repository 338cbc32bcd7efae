import { ref, type Ref } from 'vue'
import { onAppHide, onAppShow } from '@/platform/app-hooks'

const inFront = ref(true)

/** Whether the user can see the app: its tab is not hidden, the phone not locked. */
export const isAppInFront: Readonly<Ref<boolean>> = inFront

onAppShow(() => void (inFront.value = true))
onAppHide(() => void (inFront.value = false))
