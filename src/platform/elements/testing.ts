import { createApp, type Component } from 'vue'
import { cdp } from 'vitest/browser'
/* eslint-disable velmor/layers -- What a test shows has the look of the app. */
import '../../base.css'
import '../../tokens.css'
/* eslint-enable velmor/layers */

/** Shows a component, or what a function draws, alone on the screen; `clearScreen` takes it away. */
export function show(component: Component): HTMLElement {
  const host = document.createElement('div')
  host.style.cssText = 'position:fixed;inset:0;overflow:hidden'
  document.body.append(host)
  const app = createApp(component)
  app.mount(host)
  screens.push(() => {
    app.unmount()
    host.remove()
  })
  return host
}

const screens: (() => void)[] = []

export function clearScreen() {
  screens.splice(0).forEach((remove) => remove())
}

const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/** Ms between two pictures of a quiet machine. */
const PICTURE_MS = 17

/** Waits so long, and on a crowded machine until it has drawn what a quiet one draws meanwhile. */
export async function wait(ms: number) {
  const isOver = sleep(ms)
  for (let left = ms; left >= PICTURE_MS; left -= PICTURE_MS)
    await new Promise(requestAnimationFrame)
  await isOver
}

type Point = readonly [x: number, y: number]

/** A command of the browser's own tools: input that no script can tell from a person's. */
export const send = (method: string, params: object) =>
  (cdp() as unknown as { send(method: string, params: object): Promise<void> }).send(method, params)

/** The tests run in a frame; input goes to the window around it. */
function inOuterWindow([x, y]: Point) {
  const frame = window.frameElement!.getBoundingClientRect()
  const scale = frame.width / window.innerWidth
  return { x: frame.left + x * scale, y: frame.top + y * scale }
}

function between([x0, y0]: Point, [x1, y1]: Point, steps: number): Point[] {
  return Array.from({ length: steps }, (_, i) => {
    const part = (i + 1) / steps
    return [x0 + (x1 - x0) * part, y0 + (y1 - y0) * part]
  })
}

interface DragOptions {
  steps?: number
  /** Ms before the finger or the button is lifted. */
  rest?: number
  /** Runs while it is still down. */
  whileDown?: () => unknown
  /** Another finger lies here from before, as the thumb of the hand that holds the phone. */
  thumb?: Point
}

/** Ms between two steps of a drag. */
const STEP_MS = 16

/**
 * Moves a finger over the screen as a person would: the browser decides what it means. The events bear the times of a
 * steady hand, so that a busy machine makes no slower finger.
 */
export async function dragFinger(
  from: Point,
  to: Point,
  { steps = 10, rest = 0, whileDown, thumb }: DragOptions = {},
) {
  let time = Date.now()
  const still = thumb ? [thumb] : []
  const touch = (type: string, ...points: Point[]) =>
    send('Input.dispatchTouchEvent', {
      type,
      timestamp: time / 1000,
      touchPoints: points.map((point, id) => ({ ...inOuterWindow(point), id })),
    })
  if (thumb) await touch('touchStart', thumb)
  await touch('touchStart', ...still, from)
  for (const point of between(from, to, steps)) {
    time += STEP_MS
    await touch('touchMove', ...still, point)
    // The browser makes one move of all that come between two pictures.
    await wait(PICTURE_MS)
  }
  await sleep(rest)
  await whileDown?.()
  time += rest
  await touch('touchEnd')
}

/** The same with the mouse. */
export async function dragMouse(
  from: Point,
  to: Point,
  { steps = 10, rest = 0, whileDown }: DragOptions = {},
) {
  const mouse = (type: string, point: Point, buttons: number) =>
    send('Input.dispatchMouseEvent', {
      type,
      buttons,
      button: 'left',
      clickCount: 1,
      ...inOuterWindow(point),
    })
  await mouse('mouseMoved', from, 0)
  await mouse('mousePressed', from, 1)
  for (const point of between(from, to, steps)) {
    await mouse('mouseMoved', point, 1)
    await sleep(STEP_MS)
  }
  await sleep(rest)
  await whileDown?.()
  await mouse('mouseReleased', to, 0)
}

/** Ms between two taps of a hurried finger, and until a busy phone tells of the second one. */
const HURRIED_MS = 200
const BUSY_MS = 700

/** Taps twice at the same place. The second tap meets what is there by the time at which it is told. */
export async function doubleTap(target: Element) {
  const { left, top, width, height } = target.getBoundingClientRect()
  const place = inOuterWindow([left + width / 2, top + height / 2])
  const start = Date.now()
  for (const time of [start, start + HURRIED_MS]) {
    for (const type of ['mousePressed', 'mouseReleased'])
      await send('Input.dispatchMouseEvent', {
        ...{ type, button: 'left', clickCount: 1, timestamp: time / 1000 },
        ...place,
      })
    await wait(BUSY_MS)
  }
}
