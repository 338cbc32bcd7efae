import { reactive } from 'vue'
import { drawOver } from '@/platform/device/layers'
import MiniWindow from './trtc-mini-window.vue'

// The small window that stands for a call while the user goes on in the app.

export interface MiniContent {
  kind: string
  /** Place and size in px of the window. */
  x: number
  y: number
  w: number
  h: number
  durationText: string
  /** Who is on the phone, with the first character of the name, for when no picture comes. */
  peerName: string
  peerChar: string
  /** What a screen reader says of it. */
  label: string
}

let shown: { content: MiniContent; remove: () => void } | undefined
let wasTapped = false

export function velmorTrtcMiniShow(wanted: MiniContent): void {
  velmorTrtcMiniHide()
  const content = reactive({ ...wanted })
  const remove = drawOver(MiniWindow, { content, onTap: () => (wasTapped = true) })
  shown = { content, remove }
}

/** Not empty while the window is there. */
export const velmorTrtcMiniState = (): string => (shown ? 'shown' : '')

/** Whether the window that is there has been tapped. */
export const velmorTrtcMiniTapped = (): boolean => wasTapped

export function velmorTrtcMiniSetDuration(text: string): void {
  if (shown) shown.content.durationText = text
}

export function velmorTrtcMiniHide(): void {
  shown?.remove()
  shown = undefined
  wasTapped = false
}

/** Counts how often the phone has moved the window to another screen of its own; a browser never does. */
export const velmorTrtcMiniReanchorCount = (): number => 0

/** Puts the picture back after such a move. */
export function velmorTrtcReattachRemote(): void {}
