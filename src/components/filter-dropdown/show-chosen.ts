/** Scrolls a list of options, which positions them, so that the selected one lies in its middle. */
export function showChosen(list: HTMLElement | null) {
  const row = list?.querySelector<HTMLElement>('[aria-selected=true]')
  if (row) list!.scrollTop = row.offsetTop - (list!.clientHeight - row.offsetHeight) / 2
}
