import { createPage, holdTaps, removePages } from './navigation'
import { dialogs, type Page, type PageAnimation } from './page-stack'

/** An open dialog page. */
export type DialogPage = Pick<Page, 'id' | 'route'>

export interface DialogPageOptions {
  animation?: PageAnimation
  /** Runs when the dialog page opened and then could not be shown, since its code did not come. */
  onFail?: () => void
}

/** Opens a page over the current one, which stays in sight. Gives no handle when no page has the address. */
export function openDialogPage(
  url: string,
  { animation = 'fade-in', onFail }: DialogPageOptions = {},
): DialogPage | undefined {
  const page = createPage(url, animation)
  if (!page) return
  dialogs.value = [...dialogs.value, page]
  holdTaps()
  void page.loaded.then((loaded) => {
    if (loaded || !closeDialogPage(page)) return
    onFail?.()
  })
  return page
}

/** Closes a dialog page, the topmost one when none is named. False when it is not open. */
export function closeDialogPage(page: DialogPage | undefined = dialogs.value.at(-1)): boolean {
  const open = dialogs.value.find(({ id }) => id === page?.id)
  if (!open) return false
  dialogs.value = dialogs.value.filter((other) => other !== open)
  holdTaps()
  removePages([open], true)
  return true
}
