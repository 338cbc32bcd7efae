const STEPS: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 }

/** Takes the focus where an arrow key leads, from the last one on to the first; other keys are left alone. */
function moveTo(selector: string, event: KeyboardEvent): HTMLElement | undefined {
  const step = STEPS[event.key]
  const items = [...(event.currentTarget as HTMLElement).querySelectorAll<HTMLElement>(selector)]
  // In a line of text, the keys to the sides move the cursor.
  const isWriting = (event.target as HTMLElement).matches('input') && event.key.match(/Left|Right/)
  if (!step || !items.length || isWriting) return undefined
  event.preventDefault()
  const from = items.indexOf(event.target as HTMLElement)
  // From the frame around them it goes to the chosen one, else to the first, or upwards to the last.
  const chosen =
    from < 0 && items.find((item) => item.matches('[aria-selected=true], [aria-checked=true]'))
  const next = chosen || items.at(from < 0 && step < 0 ? -1 : (from + step) % items.length)
  next?.focus()
  return next
}

/**
 * The arrow keys of a radio group: they choose the next or the previous one of its choices. Tab then stops only at the
 * chosen one, which alone has the tabindex 0.
 *
 * `<div role="radiogroup" @keydown="moveChoice">`
 */
export const moveChoice = (event: KeyboardEvent) => moveTo('[role=radio]', event)?.click()

/** The arrow keys of a menu or a list of options: they lead into it and through it, and Enter picks. */
export const moveFocus = (event: KeyboardEvent) =>
  void moveTo('[role=menuitem], [role=option], [role=radio]', event)
