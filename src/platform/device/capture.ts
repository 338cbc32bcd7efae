export type CaptureFailure =
  /** The user or the browser does not allow it. */
  | 'denied'
  /** There is no such device. */
  | 'nodevice'
  /** Anything else: another app may have it. */
  | 'failed'

export interface CaptureWish {
  /** The side of the phone; a device with one camera gives that. */
  camera?: 'back' | 'front'
  /** Px of the camera's picture; it gives what comes nearest. */
  width?: number
  microphone?: boolean
}

export interface Capture {
  stream?: MediaStream
  /** Why there is no stream. */
  error?: CaptureFailure
}

const FAILURES: Record<string, CaptureFailure> = {
  NotAllowedError: 'denied',
  SecurityError: 'denied',
  NotFoundError: 'nodevice',
}

/** Turns camera and microphone on; the first time the browser asks the user. Only https and localhost have them. */
export async function openCapture({
  camera,
  width = 1280,
  microphone = false,
}: CaptureWish): Promise<Capture> {
  if (!navigator.mediaDevices) return { error: 'nodevice' }
  const video = camera && {
    facingMode: camera === 'back' ? 'environment' : 'user',
    width: { ideal: width },
    height: { ideal: (width * 3) / 4 },
  }
  try {
    return { stream: await navigator.mediaDevices.getUserMedia({ video, audio: microphone }) }
  } catch (error) {
    return { error: FAILURES[(error as DOMException).name] ?? 'failed' }
  }
}

/** Turns off what a stream comes from. */
function closeCapture(stream: MediaStream | undefined): void {
  for (const track of stream?.getTracks() ?? []) track.stop()
}

/** Turns camera and microphone on for a moment, as `openCapture` does, and gives why they cannot be had. */
export async function tryCapture(wish: CaptureWish): Promise<CaptureFailure | undefined> {
  const { stream, error } = await openCapture(wish)
  closeCapture(stream)
  return error
}

/**
 * Holds what one wish at a time has turned on: a later wish ends the earlier one, also while the user is still being
 * asked. Nothing stays on that nobody waits for any more. `onEnd` runs when a device goes by itself, as one that is
 * unplugged.
 */
export function createCapturer(onEnd = () => {}) {
  let stream: MediaStream | undefined
  let current = {}

  function close(): void {
    current = {}
    closeCapture(stream)
    stream = undefined
  }

  /** Gives neither a stream nor an error when it was closed meanwhile. */
  async function open(wish: CaptureWish): Promise<Capture> {
    close()
    const own = current
    const capture = await openCapture(wish)
    if (own === current) {
      stream = capture.stream
      for (const track of stream?.getTracks() ?? [])
        track.onended = () => own === current && onEnd()
      return capture
    }
    closeCapture(capture.stream)
    return {}
  }

  return { open, close }
}
