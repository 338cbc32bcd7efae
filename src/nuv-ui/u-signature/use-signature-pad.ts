import { computed, shallowRef } from 'vue'
import { canvasToPng, openCanvas, type CanvasSurface } from '@/platform/elements/canvas-control'
import { drawSegment, leavesInk, redrawSignature } from './draw-signature'
import { appendPenPoint, scaleStroke, type PenStroke } from './pen-stroke'

export interface SignaturePadProps {
  penColor?: string
  /** Width of the pen without `pressure`. */
  lineWidth: number
  /** A slow pen writes broad, a quick one thin. */
  pressure?: boolean
  minWidth: number
  maxWidth: number
  /** Px a ms up to which the pen writes as broad as it can. */
  minSpeed: number
  /** Without one the picture is clear behind the strokes. */
  backgroundColor?: string
  /** Makes the picture larger than what the screen shows. */
  exportScale: number
  disabled?: boolean
  /** Strokes that one undo takes. */
  step: number
}

/** The drawing as a picture in a data URL; without success there is none. */
export interface SignatureExport {
  readonly tempFilePath: string
  readonly success: boolean
  readonly width: number
  readonly height: number
}

export interface SignaturePadEmits {
  start: []
  signing: []
  end: []
  clear: []
  confirm: [picture: SignatureExport]
}

type Emit = <E extends keyof SignaturePadEmits>(name: E, ...payload: SignaturePadEmits[E]) => void

const NO_PICTURE: SignatureExport = { tempFilePath: '', success: false, width: 0, height: 0 }

/** The pen, the strokes and their history on the canvas with this id. */
export function useSignaturePad(canvasId: string, props: SignaturePadProps, emit: Emit) {
  const lines = shallowRef<readonly PenStroke[]>([])
  /** What each undo took, so that a redo brings back the same. */
  const undone = shallowRef<readonly (readonly PenStroke[])[]>([])
  /** What each finger that is down writes: a hand that comes to rest on the sheet must not take the pen away. */
  const current = new Map<number, PenStroke>()
  let surface: CanvasSurface | undefined
  let corner = { left: 0, top: 0 }

  const redraw = () =>
    surface &&
    redrawSignature(surface, [...lines.value, ...current.values()], props.backgroundColor)

  /** Makes the canvas ready once it has a size, and again when forced, as after a change of its size. */
  function init(force = false) {
    if (surface && !force) return
    const before = surface?.width ?? 0
    surface = openCanvas(canvasId) ?? surface
    // On a phone that was turned, the signature must not reach over the edge.
    const part = surface && before ? surface.width / before : 1
    if (part < 1) {
      lines.value = lines.value.map((line) => scaleStroke(line, part))
      undone.value = undone.value.map((group) => group.map((line) => scaleStroke(line, part)))
    }
    redraw()
  }

  const touchToCanvasPoint = ({ clientX, clientY }: Touch) => ({
    x: clientX - corner.left,
    y: clientY - corner.top,
  })

  function start(event: TouchEvent) {
    if (props.disabled || !surface) return
    event.preventDefault()
    corner = (event.currentTarget as Element).getBoundingClientRect()
    emit('start')
    const { pressure = false, lineWidth, minWidth, maxWidth, penColor } = props
    for (const touch of event.changedTouches)
      current.set(touch.identifier, {
        points: [{ ...touchToCanvasPoint(touch), t: event.timeStamp, speed: 0, lineWidth: 0 }],
        color: penColor || '#000',
        width: pressure ? (maxWidth + minWidth) / 2 : lineWidth,
        isPressure: pressure,
      })
    undone.value = []
  }

  function move(event: TouchEvent) {
    if (props.disabled || !surface) return
    event.preventDefault()
    const settings = { ...props, minSpeed: props.minSpeed > 0 ? props.minSpeed : 1.5 }
    for (const touch of event.changedTouches) {
      const stroke = current.get(touch.identifier)
      if (!stroke || !appendPenPoint(stroke, touchToCanvasPoint(touch), event.timeStamp, settings))
        continue
      drawSegment(surface, stroke, stroke.points.length - 1)
      emit('signing')
    }
  }

  function end(event: TouchEvent) {
    for (const { identifier } of event.changedTouches) {
      const stroke = current.get(identifier)
      if (stroke) lines.value = [...lines.value, stroke]
      current.delete(identifier)
    }
    emit('end')
  }

  function clear() {
    lines.value = []
    undone.value = []
    redraw()
    emit('clear')
  }

  function revoke() {
    if (!lines.value.length) return
    const kept = Math.max(0, lines.value.length - props.step)
    undone.value = [...undone.value, lines.value.slice(kept)]
    lines.value = lines.value.slice(0, kept)
    redraw()
  }

  function restore() {
    lines.value = [...lines.value, ...(undone.value.at(-1) ?? [])]
    undone.value = undone.value.slice(0, -1)
    redraw()
  }

  function exportSignatureImage(): SignatureExport {
    // A contract is never signed with an empty sheet.
    if (!surface || !lines.value.some(leavesInk)) return NO_PICTURE
    const scale = props.exportScale > 0 ? props.exportScale : 1
    const picture = scale === 1 ? surface : openCanvas(canvasId, scale)
    if (!picture) return NO_PICTURE
    if (picture !== surface) redrawSignature(picture, lines.value, props.backgroundColor)
    const { width, height } = picture.canvas
    const tempFilePath = canvasToPng(picture)
    if (picture !== surface) init(true)
    return { tempFilePath, success: tempFilePath !== '', width, height }
  }

  return {
    currentStep: computed(() => lines.value.length),
    canUndo: computed(() => lines.value.length > 0),
    canRedo: computed(() => undone.value.length > 0),
    init,
    start,
    move,
    end,
    clear,
    revoke,
    restore,
    confirm: () => emit('confirm', exportSignatureImage()),
  }
}
