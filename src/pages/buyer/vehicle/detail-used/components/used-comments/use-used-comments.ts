import { ref, shallowRef } from 'vue'
import { isNotFoundError } from '@/api/api-error'
import { sendOnce } from '@/api/send-once'
import {
  deleteVehicleComment,
  fetchVehicleComments,
  postVehicleComment,
} from '@/api/vehicle-comments'
import { useActions } from '@/composables/actions/use-actions'
import { useQuestion } from '@/composables/actions/use-question'
import { onNextUser } from '@/composables/forms/on-next-user'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { useRealtimeEvents } from '@/composables/loading/use-realtime-events'
import { bumpCommentsChanged, commentCache } from '@/composables/messages/message-cache'
import { ensureSignedIn } from '@/composables/navigation/login-guard'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { currentTimeZone } from '@/stores/time-zone'
import { buildUsedCommentRows, type UsedCommentRow } from './used-comment-rows'

export type UsedComments = ReturnType<typeof useUsedComments>

/** The comments on a car, for all to read, and what the user adds to them and takes back. */
export function useUsedComments(vehicleId: number) {
  const list = useListLoader({
    fetchPage: (paging) => fetchVehicleComments(vehicleId, paging),
    toRows: buildUsedCommentRows,
    keyOf: ({ id }) => id,
    reloadOn: [currentLocale, currentTimeZone],
  })
  // One that tells of an answer leads to this page, where it is to stand already.
  useRealtimeEvents(({ type }) => {
    if (type === 'notification') void list.refresh()
  })

  /** What is being written. A reply that is called off or turned to another row is not lost. */
  const text = ref('')
  const replyText = ref('')
  /** The row that is being answered. */
  const replyTo = shallowRef<UsedCommentRow>()
  onNextUser(() => {
    text.value = replyText.value = ''
    replyTo.value = undefined
  })

  /** Whether something would be lost with the page. */
  const isUnsent = () => !!text.value.trim() || (!!replyTo.value && !!replyText.value.trim())

  function endReply(row: UsedCommentRow): void {
    if (replyTo.value?.id === row.id) replyTo.value = undefined
  }

  /** For a failed call about a row: one that is gone is to go from the screen, too. */
  const dropIfGone = (row?: UsedCommentRow) => (failure: unknown) => {
    if (row && isNotFoundError(failure)) {
      endReply(row)
      void list.refresh()
    }
    throw failure
  }

  /** Asked for a second time, it ends the reply. */
  function startReply(row: UsedCommentRow): void {
    replyTo.value = replyTo.value?.id === row.id ? undefined : row
  }

  /** The message centre lists the user's comments, with what was answered. */
  function tellMessages(changed?: UsedCommentRow): void {
    if (changed) commentCache.forget(changed.rootId)
    bumpCommentsChanged()
  }

  const post = sendOnce(postVehicleComment)
  const { refuse } = useFormProblems()
  const { busy: sending, submit } = useActions(
    {
      /** Posts the comment, or the reply into the thread of its row. */
      async submit(target?: UsedCommentRow) {
        const draft = target ? replyText : text
        const typed = draft.value
        const content = typed.trim()
        if (!content) return refuse('buyerVehicleDetailUsed.commentEmptyInput')
        if (!ensureSignedIn()) return false
        const sent = post(vehicleId, target?.rootId ?? 0, content)
        const { isEarlier } = await sent.catch(dropIfGone(target))
        // What was typed meanwhile stays.
        if (!isEarlier && draft.value === typed) {
          draft.value = ''
          if (target) endReply(target)
        }
        const doneKey =
          `buyerVehicleDetailUsed.${target ? 'replyPosted' : 'commentPosted'}` as const
        showToast(translate(isEarlier ? 'common.earlierSent' : doneKey))
        tellMessages(target)
        void list.refresh()
      },
    },
    { keyOf: (target) => target?.id ?? 0 },
  )

  const { ask: askRemove, dialog: removal } = useQuestion(async (row: UsedCommentRow) => {
    await deleteVehicleComment(vehicleId, row.id).catch(dropIfGone(row))
    endReply(row)
    tellMessages(row)
    await list.refresh()
    // Not while the question is still there and holds the page.
    showToast(translate('common.deleted'))
  })

  return {
    ...list,
    text,
    replyText,
    replyTo,
    startReply,
    isUnsent,
    sending,
    submit,
    askRemove,
    removal,
  }
}
