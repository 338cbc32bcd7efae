const STEPS: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 }

/**
 * The arrow keys of a radio group: they choose the next or the previous one of its choices. Tab then stops only at the
 * chosen one, which alone has the tabindex 0.
 *
 * `<div role="radiogroup" @keydown="moveChoice">`
 */
export function moveChoice(event: KeyboardEvent): void {
  const step = STEPS[event.key]
  if (!step) return
  event.preventDefault()
  const group = event.currentTarget as HTMLElement
  const choices = [...group.querySelectorAll<HTMLElement>('[role=radio]')]
  const next = choices.at((choices.indexOf(event.target as HTMLElement) + step) % choices.length)
  next?.focus()
  next?.click()
}
