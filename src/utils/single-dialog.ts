import { closeDialogPage, openDialogPage, type DialogPage } from '@/platform/pages/dialog-pages'
import { dialogs } from '@/platform/pages/page-stack'

/** A dialog page that is open once at most, and whose opening is tried again when it fails. */
export function createSingleDialog(
  url: string,
  { retries, retryMs }: Record<'retries' | 'retryMs', number>,
) {
  let page: DialogPage | undefined
  let retriesLeft = 0
  let retryTimer: ReturnType<typeof setTimeout> | undefined

  function show() {
    page = openDialogPage(url, { onFail: retry })
    if (!page) retry()
  }

  function retry() {
    if (retriesLeft-- > 0) retryTimer = setTimeout(show, retryMs)
  }

  return {
    open() {
      if (dialogs.value.some(({ id }) => id === page?.id)) return
      clearTimeout(retryTimer)
      retriesLeft = retries
      show()
    },
    close() {
      clearTimeout(retryTimer)
      if (page) closeDialogPage(page)
    },
  }
}
