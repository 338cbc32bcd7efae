import { computed, ref, shallowRef } from 'vue'
import { isNotFoundError } from '@/api/api-error'
import { addPostComment, replyPostComment } from '@/api/forum'
import { sendOnce } from '@/api/send-once'
import { useActions } from '@/composables/actions/use-actions'
import { onNextUser } from '@/composables/forms/on-next-user'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { useMediaUploader } from '@/composables/forms/use-media-upload'
import { ensureSignedIn } from '@/composables/navigation/login-guard'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { lastCommentChange, type CommentChange } from '@/stores/forum-signals'
import { shrinkPhoto } from '@/utils/shrink-picture'
import type { CardPickRow } from '../card-pick/card-pick-page'
import { buildContentBlocks } from '../forum-body/content-blocks'
import type { CommentRow } from '../forum-comments/comment-rows'

/** The comment that is being answered. */
export type ReplyTarget = Pick<CommentRow, 'id' | 'authorName'>

/**
 * What the user is writing below a post: a text with photos and, from a dealer, a car. It stays until it is sent.
 *
 * @param post where it goes, with the number of comments there
 */
export function useCommentComposer(post: () => CommentChange) {
  const text = ref('')
  const photos = useMediaUploader({
    maxImages: 9,
    maxMegabytes: 20,
    drawable: true,
    prepare: shrinkPhoto,
  })
  const car = shallowRef<CardPickRow>()
  /** Undefined for a comment on the post itself. */
  const replyTo = shallowRef<ReplyTarget>()

  onNextUser(() => {
    text.value = ''
    photos.clearRows()
    car.value = replyTo.value = undefined
  })

  /** Takes out what has been sent. What was written meanwhile is not lost. */
  function clear(sentText: string, photoIds: readonly number[], sentCar?: CardPickRow) {
    if (text.value === sentText) text.value = ''
    for (const id of photoIds) photos.removeRow(id)
    if (car.value === sentCar) car.value = undefined
  }

  /** Pictures are uploaded at once, and only for users. */
  function pickPhotos(): void {
    if (ensureSignedIn()) void photos.pickImages()
  }

  function endReply(target?: ReplyTarget): void {
    if (replyTo.value === target) replyTo.value = undefined
  }

  const [add, reply] = [sendOnce(addPostComment), sendOnce(replyPostComment)]
  const { refuse } = useFormProblems()
  const { busy: sending, send } = useActions({
    async send() {
      if (!text.value.trim() && !car.value) return refuse('common.commentEmpty')
      if (photos.uploading.value) return refuse('buyerForumPost.errImagesUploading')
      if (photos.failed.value) return refuse('buyerForumPost.errImagesFailed')
      if (!ensureSignedIn()) return false

      const { postId, replyCount } = post()
      const [typed, target, pickedCar] = [text.value, replyTo.value, car.value]
      const photoIds = photos.media.value.map(({ id }) => id)
      const comment = { content: buildContentBlocks(typed, photos.keys(), pickedCar?.id) }
      const sent = target ? reply(postId, target.id, comment) : add(postId, comment)
      const { isEarlier } = await sent.catch((failure) => {
        // Its author has taken back what is being answered, and it is to go from the screen, too.
        if (target && isNotFoundError(failure)) {
          endReply(target)
          lastCommentChange.value = post()
        }
        throw failure
      })

      if (!isEarlier) {
        clear(typed, photoIds, pickedCar)
        endReply(target)
      }
      showToast(translate(isEarlier ? 'common.earlierSent' : 'common.commentPosted'))
      lastCommentChange.value = { postId, replyCount: replyCount + 1 }
    },
  })

  /** Whether something would be lost with the page. */
  const isUnsent = () => !!text.value.trim() || photos.media.value.length > 0 || !!car.value

  const canSend = computed(
    () => !!(text.value.trim() || car.value) && !photos.uploading.value && !photos.failed.value,
  )

  return { text, photos, pickPhotos, car, replyTo, isUnsent, canSend, sending, send }
}
