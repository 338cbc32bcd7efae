import type { CanvasSurface } from '@/platform/elements/canvas-control'
import type { CanvasPoint, PenStroke } from './pen-stroke'

/** Empties the pad and fills it; without a colour, or with a transparent one, it stays clear. */
export function paintSignatureBackground({ context, width, height }: CanvasSurface, color = '') {
  context.clearRect(0, 0, width, height)
  // What is no colour leaves this one.
  context.fillStyle = 'transparent'
  context.fillStyle = color
  context.fillRect(0, 0, width, height)
}

/**
 * Draws what the point with this index adds to a stroke. With pressure that is the corner at the point before it and
 * the straight part that leads there, so that the first segment shows nothing until the pen goes on.
 */
export function drawSegment({ context }: CanvasSurface, stroke: PenStroke, index: number) {
  const { points, color, width, isPressure } = stroke
  const [before, to] = [points[index - 1]!, points[index]!]
  Object.assign(context, {
    strokeStyle: color,
    lineCap: 'round',
    lineJoin: 'round',
    lineWidth: to.lineWidth || width,
  })
  const at = ({ x, y }: CanvasPoint) => [x, y] as const

  context.beginPath()
  if (!isPressure) {
    context.moveTo(...at(before))
    context.lineTo(...at(to))
  } else if (before.controls) {
    const [start, corner] = before.controls
    context.moveTo(...at(index > 2 ? start : corner))
    context.lineTo(...at(corner))
    context.quadraticCurveTo(...at(before), ...at(to.controls![0]))
  }
  context.stroke()
}

/** Draws the whole signature anew. */
export function redrawSignature(
  surface: CanvasSurface,
  strokes: readonly PenStroke[],
  background?: string,
) {
  paintSignatureBackground(surface, background)
  for (const stroke of strokes)
    for (let index = 1; index < stroke.points.length; index++) drawSegment(surface, stroke, index)
}

/** Whether a stroke has left anything on the pad; a mere tap has not. */
export const leavesInk = ({ points, isPressure }: PenStroke) => points.length > (isPressure ? 2 : 1)
