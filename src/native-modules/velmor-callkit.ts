// A phone shows calls on a screen of its own, also while the app is closed. A browser has no such screen.

/** Token under which the phone's call screen is reached; "" while there is none. */
export const callkitVoipToken = (): string => ''

/** Writes a line to the native log, in a browser to the console's details. */
export function callkitLog(line: string): void {
  console.debug(`[callkit] ${line}`)
}
