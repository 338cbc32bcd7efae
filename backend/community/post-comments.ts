/*
 * Keeps the comments on posts, builds threads from them and tells people of new ones. Comments lie
 * in one flat table, where parentId says what a row answers and rootId under which comment it
 * stands. A page is therefore read in two queries, the comments on the post and then what stands
 * below them, which asThreads joins into a tree. Writing checks the post and the comment answered,
 * stores the blocks and then sends notices. Removal is left to takeBackComments.
 */
import type { ContentBlock, PostComment } from '../../src/api/forum'
import type { PageQuery, PageResult } from '../../src/api/paging'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { commentGone, notFound } from '../core/failures'
import { selectPage } from '../core/paging'
import type { Call } from '../core/route'
import { sameInAll, texts } from '../core/texts'
import type { User } from '../core/who'
import { notify, type Notice } from '../notices/notify'
import { TAKEN_BACK, takeBackComments } from '../notices/taken-comments'
import { keepBlocks, showBlocks } from './content'
import { authorOf } from './posts'

/**
 * The triggers keep posts.replyCount right for whatever code inserts or deletes rows, and answers
 * count as well as comments. A comment that is only emptied fires neither, so it stays in the
 * count. The index on postId and rootId serves the query for a page of comments.
 */
export const postCommentsSchema = `
  create table postComments (
    id integer primary key autoincrement,
    postId integer,
    -- What it answers, 0 for a comment on the post, and the comment under which it all stands, 0 for that itself.
    parentId integer,
    rootId integer,
    -- Both are null once it was taken back and others have answered it.
    userId integer,
    content text,
    createdAt text
  );
  create index postComments_post on postComments (postId, rootId);
  create index postComments_root on postComments (rootId);
  create index postComments_user on postComments (userId);
  create trigger postComments_added after insert on postComments begin
    update posts set replyCount = replyCount + 1 where id = new.postId;
  end;
  create trigger postComments_removed after delete on postComments begin
    update posts set replyCount = replyCount - 1 where id = old.postId;
  end;
`

/**
 * A null userId marks a comment that was taken back. Its content is null then too, and the left
 * join finds no nickname, avatar or type, so userId has to be checked before these are used.
 */
interface CommentRow {
  id: number
  postId: number
  parentId: number
  rootId: number
  userId: number | null
  nickname: string
  avatar: string
  userType: string
  content: string
  createdAt: string
}

const selectComments = `
  select postComments.*, users.nickname, users.avatar, users.type as userType
  from postComments left join users on users.id = postComments.userId`

/** Deeper answers stand beside the one that they are for: neither JSON nor the app reads them nested without end. */
const MOST_LEVELS = 500

/** The comments on a post, each with all that was answered below it. In `rows` a comment comes before its answers. */
function asThreads(call: Call, postTitle: string, rows: CommentRow[]): PostComment[] {
  // Made once for the whole page, because the cards of cars are remembered inside it.
  const show = showBlocks(call)
  // Stands for the post itself. It is filed under 0, the parentId of comments on the post.
  const threads = { level: 0, replies: [] as PostComment[] }
  /** Where the answers to each comment go. */
  const below = new Map([[0, threads]])
  // One pass is enough because a comment comes before its answers: its place is already known when
  // they are reached.
  for (const row of rows) {
    // For a comment taken back this is null, which equals neither a user's id nor the undefined of
    // a guest, so canDelete stays false.
    const { userId } = row
    const isDeleted = userId === null
    const place = below.get(row.parentId)!
    const comment: PostComment = {
      id: row.id,
      parentId: row.parentId,
      postId: row.postId,
      postTitle,
      status: 1,
      isDeleted,
      author: isDeleted ? null : authorOf(call, { ...row, userId }),
      content: isDeleted
        ? [{ type: 'text', data: { text: TAKEN_BACK[call.lang] } }]
        : show(row.content),
      createdAt: row.createdAt,
      canEdit: false,
      canDelete: userId === call.user?.id,
      replies: [],
    }
    place.replies.push(comment)
    const level = place.level + 1
    // Up to level 499 a comment gets a list of its own for its answers. At level 500 its answers
    // are sent to the list in which it stands itself, so in a chain of 3000 the 500th and all
    // later ones are siblings.
    below.set(row.id, level < MOST_LEVELS ? { level, replies: comment.replies } : place)
  }
  return threads.replies
}

/** So much is read of what stands below a page of comments; later answers are left out. */
const MOST_ANSWERS = 5000
/**
 * Measured on the stored content of the answers, all threads of the page together. Whichever of
 * the two bounds is reached first ends the reading.
 */
const MOST_ANSWER_BYTES = 10 * 1024 * 1024

export function listPostComments(
  call: Call,
  postId: number,
  query: PageQuery,
): PageResult<PostComment> {
  // An unknown post is an error and not an empty page; the title is also shown with each comment.
  const post = call.db.one<{ title: string }>('select title from posts where id = :postId', {
    postId,
  })
  if (!post) throw notFound()
  // Pages are cut by comments on the post, newest first, so a thread is never split between two
  // pages.
  const page = selectPage<CommentRow>(
    call,
    `${selectComments} where postId = :postId and rootId = 0 order by postComments.id desc`,
    { postId },
    query,
  )
  // The running total by id makes both bounds cut off the end of the list. As an answer has a
  // higher id than what it replies to, whatever is kept still has its parent, which asThreads
  // relies on.
  const replies = call.db.all<CommentRow>(
    `${selectComments} where postComments.id in (
       select id from (
         select id, total(size) over (order by id) as bytes from (
           select id, octet_length(content) as size from postComments where rootId in (select value from json_each(:ids))
           order by id limit ${MOST_ANSWERS}))
       where bytes <= ${MOST_ANSWER_BYTES})
     order by postComments.id`,
    { ids: page.list.map(({ id }) => id) },
  )
  return { ...page, list: asThreads(call, post.title, [...page.list, ...replies]) }
}

const NEW_COMMENT = texts(
  '您的帖子有新评论',
  'New comment on your post',
  'Новый комментарий к вашей публикации',
)
const NEW_REPLY = texts('有人回复了您', 'Someone answered you', 'Вам ответили')

interface WrittenComment {
  id: number
  post: { id: number; userId: number; title: string }
  /** Who wrote what it answers; undefined for a comment on the post. */
  answeredUserId?: number
  userId: number
  content: ContentBlock[]
}

/** Whom a comment concerns, and what they are told. */
export function noticesOf(comment: WrittenComment): [userId: number, notice: Notice][] {
  const { id: commentId, post, answeredUserId, userId, content } = comment
  // A set, so that somebody who wrote both the post and the comment answered is told once. If A
  // owns the post and answers B, it holds A and B, and A is struck out as the writer.
  const readers = new Set([post.userId, answeredUserId ?? post.userId])
  readers.delete(userId)
  // A comment of pictures or cars alone has no words to quote, so the title of the post is shown.
  const words = content.find(({ type }) => type === 'text')?.data?.text ?? post.title
  return [...readers].map((reader) => [
    reader,
    {
      type: 'post_reply',
      title: reader === answeredUserId ? NEW_REPLY : NEW_COMMENT,
      content: sameInAll(words),
      refId: post.id,
      commentId,
    },
  ])
}

/** Adds a comment, or the answer to one, and tells those whom it concerns. */
export function addPostComment(
  call: Call<User>,
  postId: number,
  parentId: number,
  content: ContentBlock[],
): number {
  const { db, user } = call
  const post = db.one<WrittenComment['post']>(
    'select id, userId, title from posts where id = :postId',
    { postId },
  )
  // The parent must stand under the same post and still have its writer: a comment that was taken
  // back can't be answered. Ids start at 1, so 0 finds nothing.
  const parent = db.one<{ userId: number; rootId: number }>(
    `select userId, rootId from postComments
     where id = :parentId and postId = :postId and userId is not null`,
    { parentId, postId },
  )
  if (!post) throw notFound()
  if (parentId && !parent) throw commentGone()

  // Done before the insert, so a refused text leaves no row and sends no notice.
  const kept = keepBlocks(call, content)
  // The root is passed down: comment 5 has root 0, answer 6 to it gets 5, and answer 7 to 6 gets 5
  // again. Everything below a comment is thus found by one id, however deep.
  const id = db.insert('postComments', {
    postId,
    parentId,
    rootId: parent ? parent.rootId || parentId : 0,
    userId: user.id,
    content: kept,
    createdAt: timeFromNow(call),
  })
  const written = { id, post, answeredUserId: parent?.userId, userId: user.id, content: kept }
  // Comes after the insert, since a notice carries the id of the comment.
  for (const [reader, notice] of noticesOf(written)) notify(call, reader, notice)
  return id
}

export function removePostComment(call: Call<User>, id: number): void {
  const own = { id, userId: call.user.id }
  // The writer is part of the condition, so someone else's comment fails just like one that does
  // not exist.
  if (!takeBackComments(call, 'post_reply', 'id = :id and userId = :userId', own)) throw notFound()
}

/**
 * Used when a user is forgotten; having written no comments is no error here.
 */
export const removeCommentsOf = (backend: Backend, userId: number): void =>
  void takeBackComments(backend, 'post_reply', 'userId = :userId', { userId })
