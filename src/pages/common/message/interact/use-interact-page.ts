import { ref } from 'vue'
import { isNotFoundError } from '@/api/api-error'
import { quietly } from '@/api/error-toast'
import { sendOnce } from '@/api/send-once'
import {
  deleteVehicleComment,
  postVehicleComment,
  type CommentReply,
  type MyVehicleComment,
} from '@/api/vehicle-comments'
import { useActions } from '@/composables/actions/use-actions'
import { useQuestion } from '@/composables/actions/use-question'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import {
  bumpCommentsChanged,
  commentCache,
  commentsChangedTick,
} from '@/composables/messages/message-cache'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { sessionUserId } from '@/stores/session'

/** One of the user's comments on a car with its answers, to which the user adds others and takes them back. */
export function useInteractPage(id: number) {
  /** What the user has done here, which a list that was on its way does not know. */
  const added: CommentReply[] = []
  const withdrawn = new Set<number>()

  function withOwnChanges(comment: MyVehicleComment): MyVehicleComment {
    if (added.length === 0 && withdrawn.size === 0) return comment
    const known = new Set(comment.replies.map((reply) => reply.id))
    const replies = [...comment.replies, ...added.filter((reply) => !known.has(reply.id))]
    const left = replies.filter((reply) => !withdrawn.has(reply.id))
    return { ...comment, replies: left, replyCount: left.length }
  }

  const thread = useRecordLoader(
    async () => {
      const comment = await commentCache.read(id)
      return comment && withOwnChanges(comment)
    },
    { needs: 'user', reloadOn: [currentLocale, commentsChangedTick] },
  )

  function showOwnChanges(): void {
    thread.update(withOwnChanges)
    // Whoever comes back finds the thread as it was left.
    if (thread.record.value) commentCache.keep([thread.record.value])
    bumpCommentsChanged()
  }

  /** For a failed call: the user may have taken back on another phone what it is about. */
  function readAnewIfGone(failure: unknown): never {
    if (isNotFoundError(failure)) {
      commentCache.forget(id)
      bumpCommentsChanged()
    }
    throw failure
  }

  const draft = ref('')
  /** Whom the answer speaks to, "" for nobody. */
  const replyToName = ref('')

  const post = sendOnce(postVehicleComment)
  const { refuse } = useFormProblems()
  const { busy: sending, send } = useActions({
    async send() {
      const comment = thread.record.value
      const typed = draft.value
      const text = typed.trim()
      if (!text) return refuse('common.commentEmpty')
      if (!comment) return false
      const content = replyToName.value ? `@${replyToName.value} ${text}` : text
      const sent = post(comment.vehicleId, id, content)
      const { reply, isEarlier } = await sent.catch(readAnewIfGone)

      if (!isEarlier) {
        const unknown = { userName: '', userAvatar: '', createdAt: '' }
        added.push({ ...unknown, id: reply.id, userId: sessionUserId.value, content })
        // What was typed meanwhile stays.
        if (draft.value === typed) draft.value = replyToName.value = ''
      }
      showOwnChanges()
      showToast(translate(isEarlier ? 'common.earlierSent' : 'buyerMessageInteract.replied'))
      // The backend knows the rest of it, and what others have answered meanwhile.
      quietly(() => commentCache.load()).then(thread.refresh, () => {})
    },
  })

  const { ask: askWithdraw, dialog: withdrawal } = useQuestion(async (reply: CommentReply) => {
    const comment = thread.record.value
    if (!comment) return
    await deleteVehicleComment(comment.vehicleId, reply.id).catch((failure) => {
      if (isNotFoundError(failure)) withdrawn.add(reply.id)
      return readAnewIfGone(failure)
    })
    withdrawn.add(reply.id)
    showOwnChanges()
    showToast(translate('buyerMessageInteract.withdrawn'))
  })

  return { thread, draft, replyToName, sending, send, askWithdraw, withdrawal }
}
