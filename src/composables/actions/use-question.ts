import { reactive, ref, shallowRef, watch } from 'vue'
import { mayPass } from '@/api/api-error'
import { sessionUserId } from '@/stores/session'
import { useActions } from './use-actions'

export interface QuestionOptions {
  /**
   * After a failure that may pass the question stays, to be answered again, also with the text typed for it. A refusal ends
   * it all the same: what was asked about is no longer as it was.
   */
  retry?: boolean
}

/**
 * A question that the user must answer before something is done. The `confirm-dialog` stays, busy, while that is under
 * way, and cannot be called off any more; a question goes with the user who was asked.
 *
 * @param answer does what was agreed to, like a task of `useActions`; false leaves the question open
 *
 * @example
 * const { ask: askRemove, dialog: removal } = useQuestion(async (row: CommentRow) => {
 *   await deleteComment(row.id)
 *   list.removeRow(row.id)
 *   showToast(translate('common.deleted'))
 * })
 * // <button @click="askRemove(row)">
 * // <delete-dialog v-bind="removal" :msg="…" />, or a confirm-dialog with other words
 */
export function useQuestion<Subject = void>(
  answer: (subject: Subject, text: string) => Promise<unknown>,
  { retry = false }: QuestionOptions = {},
) {
  const show = ref(false)
  /** What the user was last asked about; the dialog still tells of it while it leaves the screen. */
  const subject = shallowRef<Subject>()

  const { busy, confirm } = useActions({
    async confirm(text: string) {
      try {
        if ((await answer(subject.value as Subject, text)) === false) return false
      } catch (error) {
        if (!retry || !mayPass(error)) show.value = false
        throw error
      }
      show.value = false
    },
  })

  function ask(about: Subject): void {
    if (show.value && busy.value) return
    subject.value = about
    show.value = true
  }

  function close(): void {
    if (!busy.value) show.value = false
  }

  watch(sessionUserId, (_, askedUser) => {
    if (askedUser) show.value = false
  })

  return { ask, subject, dialog: reactive({ show, busy, onClose: close, onOk: confirm }) }
}
