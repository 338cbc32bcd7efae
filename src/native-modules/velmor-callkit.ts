import { requestNotifications } from '@/platform/device/permissions'

// A phone shows calls on a screen of its own, also while the app is closed. A browser has no such screen: nothing ever
// rings there, and its queue of events stays empty.

export interface CallkitOptions {
  /** Under which name calls are shown. */
  appName: string
  /** Seconds after which the screen gives up. */
  ringTimeout: number
}

/** Throws when the module cannot be used. */
export function callkitStart(_options: CallkitOptions): void {}

/** Token under which the phone's call screen is reached; "" while there is none. */
export const callkitVoipToken = (): string => ''

/** Asks whether calls may be announced, in a browser with the next tap. */
export const callkitRequestNotifyPermission = (): void => requestNotifications()

/** The oldest event of the call screen that was not taken yet; "" for none. */
export const callkitTakeEvent = (): string => ''

export function callkitStopRinging(): void {}

/** Closes the call screen of a room; `failed` when the call did not come about. */
export function callkitEndCall(_roomId: number, _failed: boolean): void {}

/** Whether the app is in front. */
export const callkitAppActive = (): boolean => true

/** Whether the call screen rings now. */
export const callkitRinging = (): boolean => false

/** Writes a line to the native log, in a browser to the console's details. */
export function callkitLog(line: string): void {
  console.debug(`[callkit] ${line}`)
}
