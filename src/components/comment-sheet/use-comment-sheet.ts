import { computed, ref } from 'vue'
import { useInputFocus } from '@/composables/forms/use-input-focus'
import { useEmojiPanel } from '../emoji-panel/use-emoji-panel'
import type { CommentRow } from '../forum-comments/comment-rows'
import { usePostComments } from '../forum-comments/use-post-comments'
import { useCommentSheetHeight } from './sheet-height'
import { useCommentComposer, type ReplyTarget } from './use-comment-composer'

export type CommentSheet = ReturnType<typeof useCommentSheet>['commentSheet']

interface CommentSheetOptions {
  tall?: boolean
  /** The comment to answer. */
  replyTo?: ReplyTarget
  /** The comment whose thread is open at first. */
  threadId?: number
  /** What is ready for writing. */
  start?: 'field' | 'emoji'
}

/**
 * A sheet with the comments on a post, to read and to write. What has been written stays when it closes.
 *
 * `const { openCommentSheet, commentSheet } = useCommentSheet()` with `<comment-sheet :sheet="commentSheet" />`
 */
export function useCommentSheet() {
  const show = ref(false)
  const postId = ref(0)
  const comments = usePostComments(() => (show.value ? postId.value : 0), endReply)
  const writing = useCommentComposer(() => {
    return { postId: postId.value, replyCount: comments.replyCount.value }
  })
  const { replyTo } = writing
  const emoji = useEmojiPanel(writing.text)
  const field = useInputFocus()
  const picking = ref(false)

  function endReply(removedId: number): void {
    if (replyTo.value?.id === removedId) replyTo.value = undefined
  }

  function close(): void {
    show.value = false
    replyTo.value = undefined
  }
  const height = useCommentSheetHeight(close)

  const isShown = (id: number) => comments.rows.value.flat().some((row) => row.id === id)

  /** Loads the comments, as far as to the one that is being answered. */
  async function load(): Promise<void> {
    await comments.load()
    const answered = replyTo.value?.id
    while (answered && !isShown(answered) && (await comments.loadMore()));
  }

  function openCommentSheet(
    id: number,
    replyCount: number,
    { tall = false, replyTo: target, threadId = 0, start }: CommentSheetOptions = {},
  ): void {
    if (id !== postId.value) comments.clear()
    postId.value = id
    comments.replyCount.value = replyCount
    comments.threadId.value = threadId
    replyTo.value = target
    picking.value = false
    height.resetHeight(tall)
    show.value = true
    emoji.close()
    if (start === 'emoji') emoji.open()
    if (start === 'field') field.onRowTap('text')
    void load()
  }

  /** Answers a comment; asked for a second time, it no longer does. */
  function reply(comment: CommentRow): void {
    const isSecondTap = replyTo.value?.id === comment.id
    replyTo.value = isSecondTap ? undefined : comment
    if (!isSecondTap) field.onRowTap('text')
  }

  /** Back from the cars to the comments, and from a thread to all of them. */
  function back(): void {
    if (picking.value) picking.value = false
    else comments.threadId.value = 0
  }

  const commentSheet = {
    show,
    comments,
    writing,
    emoji,
    field,
    height,
    /** The user is choosing a car, in the place of the comments. */
    picking,
    canGoBack: computed(() => picking.value || comments.inThread.value),
    back,
    close,
    reply,
  }
  return { openCommentSheet, commentSheet }
}
