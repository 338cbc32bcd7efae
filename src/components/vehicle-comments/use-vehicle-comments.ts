import { ref, shallowRef } from 'vue'
import {
  deleteVehicleComment,
  fetchVehicleComments,
  postVehicleComment,
} from '@/api/vehicle-comments'
import { useListLoader } from '@/composables/use-list-loader'
import { translate } from '@/locale/locale'
import { buildCommentRows, type VehicleCommentRow } from './comment-rows'

export interface VehicleCommentsOptions {
  vehicleId: number
  showToast: (text: string) => void
  /** Asked before something is posted; false when nobody is signed in, which it tells the user. */
  requireLogin: () => boolean
}

export type VehicleComments = ReturnType<typeof useVehicleComments>

/** The comments on a car, for all to read, and what the user adds to them and takes back. */
export function useVehicleComments({ vehicleId, showToast, requireLogin }: VehicleCommentsOptions) {
  const list = useListLoader({
    fetchPage: (paging) => fetchVehicleComments(vehicleId, paging),
    toRows: buildCommentRows,
    keyOf: ({ id }) => id,
  })

  /** The row that is being answered. */
  const replyTo = shallowRef<VehicleCommentRow>()
  const sending = ref(false)
  /** The row that the user is asked about. */
  const toRemove = shallowRef<VehicleCommentRow>()
  const removing = ref(false)

  function cancelReply(): void {
    replyTo.value = undefined
  }

  /** Asked for a second time, it ends the reply. */
  function startReply(row: VehicleCommentRow): void {
    replyTo.value = replyTo.value?.id === row.id ? undefined : row
  }

  /** Posts a comment, or a reply into the thread of its row; false when the text is still to be sent. */
  async function submit(text: string, target?: VehicleCommentRow): Promise<boolean> {
    const content = text.trim()
    if (sending.value) return false
    if (!content) {
      showToast(translate('buyerVehicleDetailUsed.commentEmptyInput'))
      return false
    }
    if (!requireLogin()) return false

    sending.value = true
    try {
      await postVehicleComment(vehicleId, { parentId: target?.rootId ?? 0, content })
    } catch {
      // The failed call has been toasted.
      return false
    } finally {
      sending.value = false
    }
    if (target) cancelReply()
    showToast(
      translate(
        target ? 'buyerVehicleDetailUsed.replyPosted' : 'buyerVehicleDetailUsed.commentPosted',
      ),
    )
    void list.refresh()
    return true
  }

  function askRemove(row: VehicleCommentRow): void {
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
      if (replyTo.value?.id === row.id) cancelReply()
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
    replyTo,
    startReply,
    cancelReply,
    submit,
    toRemove,
    removing,
    askRemove,
    cancelRemove,
    confirmRemove,
  }
}
