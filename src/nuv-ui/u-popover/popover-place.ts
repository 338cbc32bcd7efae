import { clamp } from '@/utils/clamp'
import type { ElementRect } from '../element-rects'

export interface PopoverSpace {
  /** Where the target lies in the window. */
  readonly target: ElementRect
  readonly panel: { readonly width: number; readonly height: number }
  readonly window: { readonly width: number; readonly height: number }
}

export type PopoverOffset =
  number | readonly (number | undefined)[] | { readonly x?: number; readonly y?: number }

export type PopoverSide = 'top' | 'bottom' | 'left' | 'right'

export interface PopoverPlace {
  /** Where the panel lies from the target. */
  readonly side: PopoverSide
  readonly left: number
  readonly top: number
  /** Px along that side of the panel to the arrow's tip, which points at the target's middle. */
  readonly arrow: number
}

/** From the target to the panel; the arrow takes a part of it. */
const GAP = 14
/** A target that is smaller than twice this has the panel shifted, so that the arrow still finds room on it. */
const ARROW_ROOM = 17
const ARROW_INSET = 25
/** What the panel keeps from the window's edges, and the arrow from the panel's corners. */
const MARGIN = 8
const CORNER = 20

const SIDES = ['bottom', 'top', 'left', 'right'] as const
const OPPOSITE = { top: 'bottom', bottom: 'top', left: 'right', right: 'left' } as const

function offsetsOf(offset: PopoverOffset = 0): { x: number; y: number } {
  if (typeof offset === 'number') return { x: offset, y: offset }
  if ('length' in offset) return { x: offset[0] ?? 0, y: offset[1] || (offset[0] ?? 0) }
  return { x: offset.x ?? 0, y: offset.y ?? 0 }
}

function roomOn(side: PopoverSide, { target, window }: PopoverSpace) {
  if (side === 'top') return target.top
  if (side === 'left') return target.left
  return side === 'bottom' ? window.height - target.bottom : window.width - target.right
}

/** The side that was asked for, unless only another one has room for the panel. */
function sideOf(placement: string, space: PopoverSpace): PopoverSide {
  const asked = SIDES.find((side) => placement.startsWith(side)) ?? 'right'
  const { width, height } = space.panel
  const fits = (side: PopoverSide) =>
    roomOn(side, space) >= GAP + MARGIN + (side === 'top' || side === 'bottom' ? height : width)
  return [asked, OPPOSITE[asked], ...SIDES].find(fits) ?? asked
}

/** The panel and its arrow along the side of the target. */
function alignTo(
  target: { start: number; size: number },
  panelSize: number,
  windowSize: number,
  placement: string,
  shift: number,
) {
  const half = target.size / 2
  const inset = (half > ARROW_ROOM ? 0 : half - ARROW_INSET) + shift
  const middle = target.start + half
  const wanted = placement.endsWith('-start')
    ? target.start + inset
    : placement.endsWith('-end')
      ? target.start + target.size - panelSize - inset
      : middle - panelSize / 2
  const start = clamp(wanted, MARGIN, windowSize - panelSize - MARGIN)
  return { start, arrow: clamp(middle - start, CORNER, panelSize - CORNER) }
}

/** Finds the place of a panel beside its target, within the window. */
export function placePopover(
  placement: string,
  offset: PopoverOffset | undefined,
  space: PopoverSpace,
): PopoverPlace {
  const { target, panel, window } = space
  const { x, y } = offsetsOf(offset)
  const side = sideOf(placement, space)
  if (side === 'top' || side === 'bottom') {
    const place = { start: target.left, size: target.width }
    const { start, arrow } = alignTo(place, panel.width, window.width, placement, x)
    const top = side === 'top' ? target.top - GAP - panel.height : target.bottom + GAP
    return { side, left: start, top, arrow }
  }
  const place = { start: target.top, size: target.height }
  const { start, arrow } = alignTo(place, panel.height, window.height, placement, y)
  const left = side === 'left' ? target.left - GAP - panel.width : target.right + GAP
  return { side, left, top: start, arrow }
}
