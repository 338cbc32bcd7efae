/** Writes a step of a call to the console, with its time. */
export function callDiag(event: string, detail = ''): void {
  console.warn(`[call-diag] t=${Date.now()} ${event}${detail && ` ${detail}`}`)
}
