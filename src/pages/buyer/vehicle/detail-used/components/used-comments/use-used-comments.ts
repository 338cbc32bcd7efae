import { ref, shallowRef } from 'vue'
import {
  deleteVehicleComment,
  fetchVehicleComments,
  postVehicleComment,
} from '@/api/vehicle-comments'
import { useListLoader } from '@/composables/use-list-loader'
import { useRealtimeEvents } from '@/composables/use-realtime-events'
import { translate } from '@/locale/locale'
import { buildUsedCommentRows, type UsedCommentRow } from './used-comment-rows'

export interface UsedCommentsOptions {
  vehicleId: number
  showToast: (text: string) => void
  /** Asked before something is posted; false when nobody is signed in, which it tells the user. */
  requireLogin: () => boolean
}

export type UsedComments = ReturnType<typeof useUsedComments>

/** The comments on a car, for all to read, and what the user adds to them and takes back. */
export function useUsedComments({ vehicleId, showToast, requireLogin }: UsedCommentsOptions) {
  const list = useListLoader({
    fetchPage: (paging) => fetchVehicleComments(vehicleId, paging),
    toRows: buildUsedCommentRows,
    keyOf: ({ id }) => id,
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
  const sending = ref(false)
  let hasJustSent = false
  /** The row that the user is asked about. */
  const toRemove = shallowRef<UsedCommentRow>()
  const removing = ref(false)

  function endReply(row: UsedCommentRow): void {
    if (replyTo.value?.id === row.id) replyTo.value = undefined
  }

  /** Asked for a second time, it ends the reply. */
  function startReply(row: UsedCommentRow): void {
    replyTo.value = replyTo.value?.id === row.id ? undefined : row
  }

  /** Posts the comment, or the reply into the thread of its row. */
  async function submit(target?: UsedCommentRow): Promise<void> {
    const draft = target ? replyText : text
    const typed = draft.value
    const content = typed.trim()
    if (sending.value) return
    // The second of two quick taps finds the text gone already, which is no empty comment.
    const isSecondTap = hasJustSent && !typed
    hasJustSent = false
    if (isSecondTap) return
    if (!content) return showToast(translate('buyerVehicleDetailUsed.commentEmptyInput'))
    if (!requireLogin()) return

    sending.value = true
    try {
      await postVehicleComment(vehicleId, { parentId: target?.rootId ?? 0, content })
    } catch {
      // The failed call has been toasted.
      return
    } finally {
      sending.value = false
    }
    // What was typed meanwhile stays.
    if (draft.value === typed) {
      draft.value = ''
      hasJustSent = true
      if (target) endReply(target)
    }
    showToast(
      translate(
        target ? 'buyerVehicleDetailUsed.replyPosted' : 'buyerVehicleDetailUsed.commentPosted',
      ),
    )
    void list.refresh()
  }

  function askRemove(row: UsedCommentRow): void {
    if (!removing.value) toRemove.value = row
  }

  function cancelRemove(): void {
    toRemove.value = undefined
  }

  async function confirmRemove(): Promise<void> {
    const row = toRemove.value
    if (!row || removing.value) return
    removing.value = true
    try {
      await deleteVehicleComment(vehicleId, row.id)
      endReply(row)
      showToast(translate('common.deleted'))
      await list.refresh()
    } catch {
      // The failed call has been toasted.
    } finally {
      removing.value = false
      cancelRemove()
    }
  }

  return {
    ...list,
    text,
    replyText,
    replyTo,
    startReply,
    sending,
    submit,
    toRemove,
    removing,
    askRemove,
    cancelRemove,
    confirmRemove,
  }
}
