import { callDiag } from './call-diag'
import { pollCallSignals } from './incoming-calls'
import { callState } from './call-state'

const POLL_MS = 2000

/** Follows the signals of calls for the rest of the run, for when an event of the backend is missed. */
export function startSignalPollLoop(): void {
  setInterval(() => {
    if (callState.value !== 'idle') callDiag('signal-poll', `state=${callState.value}`)
    void pollCallSignals()
  }, POLL_MS)
}
