let closeOpen: (() => void) | undefined

/** Closes the popover that is open anywhere in the app: the next one takes its place. */
export function takeTurn(close: () => void) {
  closeOpen?.()
  closeOpen = close
}

export function endTurn(close: () => void) {
  if (closeOpen === close) closeOpen = undefined
}
