import { hasInjectionContext, inject, onScopeDispose, provide, watch, type InjectionKey } from 'vue'
import { onBackPress } from '@/platform/pages/page-hooks'
import { keepWhile } from '@/platform/pages/unsaved-pages'
import { useLeavePage } from '../actions/use-leave-page'
import { useQuestion } from '../actions/use-question'

type FormExit = ReturnType<typeof useFormExit>

const FORM_EXIT: InjectionKey<FormExit> = Symbol('form exit')

/**
 * The way out of a page with a form, which asks first where something would be lost: the page's header takes it, and so
 * does a Back press that nothing else on the page has used up. The `app-page` or the `detail-frame` draws the question.
 *
 * `const { leave } = useFormExit(() => text.value !== '')`
 */
export function useFormExit(isUnsaved: () => boolean) {
  onScopeDispose(keepWhile(isUnsaved), true)
  const leavePage = useLeavePage()
  const { ask, dialog } = useQuestion(() => leavePage())

  function asksFirst(): boolean {
    if (!isUnsaved()) return false
    ask()
    return true
  }
  onBackPress(asksFirst)
  // Whoever was asked amid a save has nothing to lose once it is done.
  watch(
    () => dialog.show && !isUnsaved(),
    (isSaved) => isSaved && dialog.onOk(''),
  )

  const exit = {
    dialog,
    leave(): void {
      if (!asksFirst()) void leavePage()
    },
  }
  if (hasInjectionContext()) provide(FORM_EXIT, exit)
  return exit
}

/** For the parts of a page: the way out of its form, if it has one. */
export const findFormExit = () => inject(FORM_EXIT, undefined)
