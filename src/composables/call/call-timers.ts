import { loopSound } from '@/platform/device/sound'
import { vibrate } from '@/platform/device/vibration'
import { backendNow } from '@/utils/backend-clock'
import { parseDateTime } from '@/utils/date-format'

/** So long a call rings at most, on both sides. */
export const RING_MS = 45_000
const TICK_MS = 1000
const VIBRATE_MS = 2000
const RING_TONE = '/static/audio/ring.wav'

/** Whether a call whose invitation is of that time may still ring, by the backend's clock. */
export const isRingTime = (invitedAt: string): boolean =>
  Math.abs(backendNow() - parseDateTime(invitedAt)) < RING_MS

let ringTimer: ReturnType<typeof setTimeout> | undefined
let tickTimer: ReturnType<typeof setInterval> | undefined
let vibrateTimer: ReturnType<typeof setInterval> | undefined
let stopTone: (() => void) | undefined

/** Vibrates, and starts the ring tone unless it sounds: its file may have been lost on the way. */
function ring() {
  vibrate()
  stopTone ??= loopSound(RING_TONE, (reason) => {
    console.warn('call ringtone play failed', reason)
    stopTone = undefined
  })
}

/** What runs while a call rings or goes on: each of them at most once. */
export const callTimers = {
  /** Calls back when nobody has answered for too long. */
  startRing(callback: () => void, leftMs = RING_MS): void {
    callTimers.stopRing()
    ringTimer = setTimeout(callback, leftMs)
  },
  stopRing(): void {
    clearTimeout(ringTimer)
    ringTimer = undefined
  },
  /** Whether the call still waits for an answer. */
  isRinging: () => ringTimer !== undefined,

  /** Calls back every second. */
  startTick(callback: () => void): void {
    callTimers.stopTick()
    tickTimer = setInterval(callback, TICK_MS)
  },
  stopTick: () => clearInterval(tickTimer),

  /** Vibrates and plays the ring tone. */
  startVibrate(): void {
    callTimers.stopVibrate()
    ring()
    vibrateTimer = setInterval(ring, VIBRATE_MS)
  },
  stopVibrate(): void {
    clearInterval(vibrateTimer)
    stopTone?.()
    stopTone = undefined
  },

  stopAll(): void {
    callTimers.stopRing()
    callTimers.stopTick()
    callTimers.stopVibrate()
  },
}
