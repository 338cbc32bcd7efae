import { onScopeDispose, shallowRef, watch } from 'vue'
import { closeCapture, openCapture, type CaptureFailure, type CaptureWish } from '../device/capture'
import { useInSight } from '../pages/use-in-sight'

interface CameraEvents {
  allowed: () => void
  failed: (reason: CaptureFailure) => void
}

/** What a camera films, as long as its page is in sight: the camera is off at all other times. */
export function useCamera(wish: () => CaptureWish, { allowed, failed }: CameraEvents) {
  const stream = shallowRef<MediaStream>()
  const inSight = useInSight()
  let isWanted = {}

  function stop() {
    isWanted = {}
    closeCapture(stream.value)
    stream.value = undefined
  }

  async function start() {
    const wanted = (isWanted = {})
    const { stream: opened, error } = await openCapture(wish())
    // The user has left before the camera was there.
    if (wanted !== isWanted) return closeCapture(opened)
    if (!opened) return failed(error!)
    opened.getVideoTracks()[0]!.onended = () => failed('failed')
    stream.value = opened
    allowed()
  }

  watch(
    [inSight, () => wish().camera],
    ([seen]) => {
      stop()
      if (seen) void start()
    },
    { immediate: true },
  )
  onScopeDispose(stop)
  return stream
}
