const ROW_PX = 44
/** Eight rows; the others scroll. */
const LIST_PX = 352
export const SEARCH_PX = 45

export interface PanelNeeds {
  rows: number
  searchable: boolean
  /** Between chip and panel. */
  gap: number
  /** Where the window ends, or the keyboard begins. */
  bottom: number
}

export interface PanelPlace {
  top: number
  height: number
  /** The panel ends at the chip, with its foot at `top + height`. */
  above: boolean
}

/**
 * Where a panel unfolds: under its chip, in the room that is there. Where not even one row would be in sight, it lies
 * above the chip.
 */
export function placePanel(
  chip: { readonly top: number; readonly bottom: number },
  { rows, searchable, gap, bottom }: PanelNeeds,
): PanelPlace {
  const search = searchable ? SEARCH_PX : 0
  const least = ROW_PX + search
  const wanted = Math.min(ROW_PX * rows, LIST_PX) + search
  const heightIn = (room: number) => Math.min(wanted, Math.max(room, least))

  const top = chip.bottom + gap
  const roomBelow = bottom - top
  const roomAbove = chip.top - gap
  if (roomBelow >= least || roomAbove <= roomBelow)
    return { top, height: heightIn(roomBelow), above: false }
  const height = heightIn(roomAbove)
  return { top: roomAbove - height, height, above: true }
}
