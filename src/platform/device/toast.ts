import { h, render } from 'vue'
import { isWriting } from '../keyboard'
import SystemToast from './system-toast.vue'

export interface ToastOptions {
  /** In the middle when absent, but above the fields while the user writes: it may speak of the one being written in. */
  position?: 'top' | 'center' | 'bottom'
  /** Milliseconds; when absent, as long as the text takes to read. */
  duration?: number
}

const SHORTEST_MS = 2000
const READING_MS_PER_UNIT = 50

let host: HTMLElement | undefined
let frame = 0
let timer: ReturnType<typeof setTimeout> | undefined
/** What is told now, and where. */
let shown: Parameters<typeof draw> = ['', 'center']

/** Browsers draw an open dialog over all else but what has opened after it. */
function bringToFront(layer: HTMLElement) {
  layer.hidePopover?.()
  layer.showPopover?.()
}

function draw(text: string, position: NonNullable<ToastOptions['position']>) {
  shown = [text, position]
  render(h(SystemToast, { text, position }), host!)
}

function stopTimer() {
  cancelAnimationFrame(frame)
  clearTimeout(timer)
}

/** Shows a short message over everything. It outlives the page that shows it; a later one takes its place. */
export function showToast(
  text: string,
  {
    position = isWriting() ? 'top' : 'center',
    duration = Math.max(SHORTEST_MS, text.length * READING_MS_PER_UNIT),
  }: ToastOptions = {},
): void {
  host ??= document.body.appendChild(document.createElement('div'))
  stopTimer()
  draw(text, position)
  bringToFront(host.firstElementChild as HTMLElement)
  // A slow phone that is busy with a new page shows it late: its time begins in the picture that it comes with.
  frame = requestAnimationFrame(() => {
    timer = setTimeout(() => draw('', position), duration)
  })
}

/** Takes a message away before its time, unless another has taken its place. */
export function hideToast(text: string): void {
  const [shownText, position] = shown
  if (text !== shownText) return
  stopTimer()
  draw('', position)
}
