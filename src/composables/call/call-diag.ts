import { msSince } from '@/utils/ms-since'

/** Writes a step of a call to the console, with its time. */
export function callDiag(event: string, detail = ''): void {
  console.warn(`[call-diag] t=${Date.now()} ${event}${detail && ` ${detail}`}`)
}

/** The same with the milliseconds that the step has taken. */
export function callDiagSince(event: string, startedAt: number, extra = ''): void {
  callDiag(event, `dt=${msSince(startedAt)}${extra && ` ${extra}`}`)
}

export const yesNo = (value: boolean) => (value ? 'y' : 'n')
