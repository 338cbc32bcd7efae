import type { CommentReply, VehicleComment } from '@/api/vehicle-comments'
import { dateTimeText } from '@/stores/time-texts'

export interface UsedCommentRow {
  id: number
  /** 0 once it was taken back. */
  userId: number
  name: string
  avatar: string
  date: string
  text: string
  isReply: boolean
  /** The comment that opened the thread: a reply's own place is under it. */
  rootId: number
}

function buildUsedCommentRow(comment: CommentReply, rootId: number): UsedCommentRow {
  return {
    id: comment.id,
    userId: comment.userId,
    name: comment.userName,
    avatar: comment.userAvatar,
    date: dateTimeText(comment.createdAt),
    text: comment.content.trim(),
    isReply: comment.id !== rootId,
    rootId,
  }
}

/** Each comment followed by its replies; what says nothing is left out. */
export const buildUsedCommentRows = (comments: readonly VehicleComment[]): UsedCommentRow[] =>
  comments.flatMap((comment) =>
    [comment, ...comment.replies]
      .filter((entry) => entry.content.trim())
      .map((entry) => buildUsedCommentRow(entry, comment.id)),
  )
