import { onScopeDispose, ref } from 'vue'
import type { MessageKey } from '@/locale/locale'
import type { CaptureFailure } from '@/platform/device/capture'

/** So long a camera may take once the user has allowed it. */
const START_MS = 2500

const REASONS: Readonly<Record<CaptureFailure, MessageKey>> = {
  denied: 'merchantLicence.cameraErrorDenied',
  nodevice: 'merchantLicence.cameraErrorNoDevice',
  failed: 'merchantLicence.cameraErrorFailed',
}

/** Why there is no picture: `cameraError` is "" while there is one, or may still come. */
export function useCameraErrors() {
  const cameraError = ref<MessageKey>('')
  let watchdog: ReturnType<typeof setTimeout> | undefined

  function show(error: MessageKey) {
    clearTimeout(watchdog)
    cameraError.value = error
  }
  onScopeDispose(() => clearTimeout(watchdog))

  return {
    cameraError,
    markAllowed(): void {
      show('')
      watchdog = setTimeout(() => show('merchantLicence.cameraErrorNotStarted'), START_MS)
    },
    markReady: () => show(''),
    markError: (reason: CaptureFailure) => show(REASONS[reason]),
  }
}
