import { computed, ref, watch } from 'vue'
import { deletePostComment, fetchPostComments } from '@/api/forum'
import { useQuestion } from '@/composables/actions/use-question'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { useRealtimeEvents } from '@/composables/loading/use-realtime-events'
import { ensureSignedIn } from '@/composables/navigation/login-guard'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { forumRefreshTick, lastCommentChange } from '@/stores/forum-signals'
import { sessionUserId } from '@/stores/session'
import { buildCommentThread, commentListRows, type CommentRow } from './comment-rows'

export type PostComments = ReturnType<typeof usePostComments>

/**
 * The comments on a post, with the answers to them: all threads, or one of them in full. They follow what the user says
 * or takes back wherever that is.
 *
 * `<forum-comments :comments="usePostComments(() => id)" @reply="…" />`, once `load` is called
 *
 * @param postId 0 for none
 * @param onRemoved learns which comment the user has taken back
 */
export function usePostComments(postId: () => number, onRemoved?: (id: number) => void) {
  /** As the post tells it; whoever shows the post sets it. */
  const replyCount = ref(0)
  const list = useListLoader({
    query: postId,
    fetchPage: async (paging, id) => (id > 0 ? fetchPostComments(id, paging) : { list: [] }),
    toRows: (comments) => comments.map((comment) => buildCommentThread(comment)),
    keyOf: ([{ id }]) => id,
    reloadOn: [currentLocale, sessionUserId],
  })

  // What others have said since the post was read counts as well.
  watch([list.rows, list.isComplete, list.isEmpty], ([threads, isComplete, isEmpty]) => {
    if (isComplete || isEmpty) replyCount.value = threads.flat().length
  })

  /** The comment whose thread is open, 0 for none. */
  const threadId = ref(0)
  const thread = computed(() => list.rows.value.find(([{ id }]) => id === threadId.value))

  watch(lastCommentChange, (change) => {
    if (change?.postId !== postId()) return
    replyCount.value = change.replyCount
    void list.refresh()
  })
  // One that tells of an answer leads to the post, where it is to stand already.
  useRealtimeEvents(({ type }) => {
    if (type === 'notification' && postId() > 0) void list.refresh()
  })

  const { ask: askRemove, dialog: removal } = useQuestion(async ({ id }: CommentRow) => {
    if (!ensureSignedIn()) return false
    try {
      await deletePostComment(id)
      onRemoved?.(id)
      showToast(translate('common.deleted'))
    } finally {
      // Also when it was taken back before, on another phone.
      lastCommentChange.value = { postId: postId(), replyCount: replyCount.value }
    }
    // A list that is being read when it hears of the comment would begin again.
    forumRefreshTick.value++
  })

  return {
    ...list,
    replyCount,
    shownRows: computed(() => commentListRows(list.rows.value, thread.value)),
    threadId,
    inThread: computed(() => thread.value !== undefined),
    askRemove,
    removal,
  }
}
