import { shallowRef, type ShallowRef } from 'vue'

export type CallState = 'idle' | 'calling' | 'ringing' | 'active'

const state = shallowRef<CallState>('idle')

/** Where the user's call stands; "idle" without one. */
export const callState: Readonly<ShallowRef<CallState>> = state
