import type { PostComment } from '@/api/forum'
import { resolveContentBlocks, type RenderedBlock } from '../forum-body/content-blocks'

/** Answers are set in once or twice, however deep they are. */
const MOST_DEPTH = 2
/** More answers to one comment show when its thread is opened. */
const SHOWN_REPLIES = 2

export interface CommentRow {
  id: number
  /** 0 for a comment on the post, 1 for an answer to it, 2 for all below. */
  depth: number
  authorName: string
  /** As the record holds it. */
  avatar: string
  /** Whom an answer to an answer is for. */
  replyToName: string
  createdAt: string
  /** None where there was nothing but a car that is no longer shown. */
  blocks: readonly RenderedBlock[]
  /** It was taken back, and only holds the place of the answers to it. */
  isDeleted: boolean
  canDelete: boolean
}

/** A comment on the post, followed by all that was answered below it, as one reads it. */
export type CommentThread = readonly [CommentRow, ...CommentRow[]]

/** What a list of comments draws: a comment, or the way to the answers that are not shown. */
export type CommentListRow =
  | { kind: 'comment'; key: string; comment: CommentRow }
  | { kind: 'more'; key: string; commentId: number; replyCount: number }

export function buildCommentThread(
  comment: PostComment,
  level = 0,
  parent?: CommentRow,
): CommentThread {
  const { id, author, createdAt, isDeleted, canDelete } = comment
  const row: CommentRow = {
    id,
    depth: Math.min(level, MOST_DEPTH),
    authorName: author?.nickname ?? '',
    avatar: author?.avatar ?? '',
    replyToName: level >= MOST_DEPTH && !isDeleted ? (parent?.authorName ?? '') : '',
    createdAt,
    blocks: resolveContentBlocks(comment.content),
    isDeleted,
    canDelete,
  }
  const replies = comment.replies.flatMap((reply) => buildCommentThread(reply, level + 1, row))
  return [row, ...replies]
}

const commentRows = (comments: readonly CommentRow[]): CommentListRow[] =>
  comments.map((comment) => ({ kind: 'comment', key: `c${comment.id}`, comment }))

/** A thread with its first answers, and how many there are when that is not all. */
function foldThread(thread: CommentThread): CommentListRow[] {
  const [{ id: commentId }, ...replies] = thread
  const rows = commentRows(thread.slice(0, 1 + SHOWN_REPLIES))
  if (replies.length <= SHOWN_REPLIES) return rows
  return [...rows, { kind: 'more', key: `m${commentId}`, commentId, replyCount: replies.length }]
}

/** The rows to draw: those of the open thread in full, else all threads with the beginning of each. */
export const commentListRows = (
  threads: readonly CommentThread[],
  openThread?: CommentThread,
): CommentListRow[] => (openThread ? commentRows(openThread) : threads.flatMap(foldThread))

/** The id of the element that shows a comment, to bring it into sight. */
export const commentElementId = (id: number) => `comment-${id}`
