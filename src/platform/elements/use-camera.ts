import { onScopeDispose, shallowRef, watch } from 'vue'
import { createCapturer, type CaptureFailure, type CaptureWish } from '../device/capture'
import { useInSight } from '../pages/use-in-sight'

interface CameraEvents {
  allowed: () => void
  failed: (reason: CaptureFailure) => void
}

/** What a camera films, as long as its page is in sight: the camera is off at all other times. */
export function useCamera(wish: CaptureWish, { allowed, failed }: CameraEvents) {
  const stream = shallowRef<MediaStream>()
  const inSight = useInSight()
  const capturer = createCapturer(() => failed('failed'))

  function stop() {
    capturer.close()
    stream.value = undefined
  }

  async function start() {
    const { stream: opened, error } = await capturer.open(wish)
    if (error) failed(error)
    if (!opened) return
    stream.value = opened
    allowed()
  }

  watch(
    inSight,
    (seen) => {
      stop()
      if (seen) void start()
    },
    { immediate: true },
  )
  onScopeDispose(stop)
  return stream
}
