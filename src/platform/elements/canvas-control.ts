import { findInPage } from '../pages/page-stack'

/** A canvas that is drawn on in CSS px. */
export interface CanvasSurface {
  readonly canvas: HTMLCanvasElement
  readonly context: CanvasRenderingContext2D
  readonly width: number
  readonly height: number
}

/**
 * Gives the canvas with this id as many pixels as the screen shows in its place, times the scale, and clears it.
 * Undefined when there is none, or it has no size yet.
 */
export function openCanvas(id: string, scale = 1): CanvasSurface | undefined {
  const canvas = findInPage(id)
  if (!(canvas instanceof HTMLCanvasElement)) return undefined
  const { offsetWidth: width, offsetHeight: height } = canvas
  const context = canvas.getContext('2d')
  if (!context || !width || !height) return undefined

  const ratio = (window.devicePixelRatio || 1) * scale
  canvas.width = Math.round(width * ratio)
  canvas.height = Math.round(height * ratio)
  context.scale(ratio, ratio)
  return { canvas, context, width, height }
}

/** The drawing as a PNG in a data URL; empty when the browser cannot make one. */
export function canvasToPng({ canvas }: CanvasSurface): string {
  try {
    const url = canvas.toDataURL('image/png')
    return url.startsWith('data:image/png') ? url : ''
  } catch {
    return ''
  }
}
