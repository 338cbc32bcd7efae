/*
 * Stores comments on vehicles and the replies to them, lists them, and tells the people they
 * concern. Both kinds share one table, where a comment has parentId 0 and a reply the id of its
 * comment. The lists read a page of comments first and then the replies to that page in a second
 * query. addComment checks, stores and notifies, and may plan dealerAnswers, which later replies
 * for a played seller. Removal goes through takeBackComments.
 */
import type { PageQuery, PageResult } from '../../src/api/paging'
import type {
  CommentReply,
  MyVehicleComment,
  VehicleComment,
  VehicleCommentRequest,
} from '../../src/api/vehicle-comments'
import { isPlayed } from '../accounts/played'
import { dealerMembers, findUser } from '../accounts/users'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { commentGone, notFound, refusal } from '../core/failures'
import { callAs } from '../accounts/call-as'
import { plan, type LaterEvent } from '../core/later'
import { selectPage } from '../core/paging'
import type { Call } from '../core/route'
import { sameInAll, texts, type Texts } from '../core/texts'
import type { User } from '../core/who'
import { pictureAddress } from '../files/keys'
import { about, notify, type Notice } from '../notices/notify'
import { TAKEN_BACK, takeBackComments } from '../notices/taken-comments'
import { findVehicle } from './detail'

/**
 * Replies go one level deep, because addComment accepts only a row with parentId 0 as a parent.
 */
export const commentsSchema = `
  create table comments (
    id integer primary key autoincrement,
    vehicleId integer,
    -- The comment under which a reply stands, 0 for a comment.
    parentId integer,
    -- Both are null once it was taken back and others have answered it.
    userId integer,
    content text,
    createdAt text
  );
  create index comments_vehicle on comments (vehicleId, parentId);
  create index comments_parent on comments (parentId);
  create index comments_user on comments (userId);
`

/** As many as the list of one's own comments has. */
export const countComments = ({ db }: Backend, userId: number): number =>
  db.one<{ count: number }>(
    'select count(*) as count from comments where userId = :userId and parentId = 0',
    { userId },
  )!.count

/** Takes :takenBack, the text of those that were. */
const selectComments = `
  select comments.id, parentId, coalesce(comments.userId, 0) as userId, coalesce(users.nickname, '') as userName,
    coalesce(users.avatar, '') as userAvatar, coalesce(comments.content, :takenBack) as content, comments.createdAt
  from comments left join users on users.id = comments.userId`

/** So many are read with a page of comments; later ones are left out. */
const MOST_REPLIES = 5000

/** Gives the function that finds the replies to one of these comments. */
function repliesTo(call: Call, comments: { id: number }[]): (id: number) => CommentReply[] {
  const address = pictureAddress(call)
  // Each comment starts with an empty list, so one without replies gives [] and not undefined. The
  // query returns only rows whose parentId is among these ids, so the lookup below finds a list
  // for each row.
  const below = new Map(comments.map(({ id }) => [id, [] as CommentReply[]]))
  const rows = call.db.all<CommentReply & { parentId: number }>(
    `${selectComments} where comments.id in (
       select id from comments where parentId in (select value from json_each(:ids)) order by id limit :most)
     order by comments.id`,
    { ids: [...below.keys()], most: MOST_REPLIES, takenBack: TAKEN_BACK[call.lang] },
  )
  // Rows come in order of id, so each list runs from the oldest reply to the newest. The limit
  // holds for the page as a whole: of 5200 replies the 200 newest are missing, whichever comments
  // they belong to.
  for (const row of rows)
    below.get(row.parentId)!.push({ ...row, userAvatar: address(row.userAvatar) })
  return (id) => below.get(id)!
}

/**
 * Comments run from the newest to the oldest, the replies under each the other way round. A
 * comment that was taken back but has answers still appears, with userId 0, an empty name and the
 * text from TAKEN_BACK.
 */
export function listComments(
  call: Call,
  vehicleId: number,
  query: PageQuery,
): PageResult<VehicleComment> {
  const address = pictureAddress(call)
  const page = selectPage<CommentReply>(
    call,
    `${selectComments} where vehicleId = :vehicleId and parentId = 0 order by comments.id desc`,
    { vehicleId, takenBack: TAKEN_BACK[call.lang] },
    query,
  )
  const repliesOf = repliesTo(call, page.list)
  return {
    ...page,
    list: page.list.map((comment) => ({
      ...comment,
      userAvatar: address(comment.userAvatar),
      replies: repliesOf(comment.id),
    })),
  }
}

export function listMyComments(call: Call<User>, query: PageQuery): PageResult<MyVehicleComment> {
  const address = pictureAddress(call)
  const page = selectPage<Omit<MyVehicleComment, 'replies' | 'replyCount'>>(
    call,
    `select comments.id, vehicleId, vehicles.title ->> :lang as vehicleTitle, vehicles.coverImage as vehicleCover,
       content, comments.createdAt
     from comments join vehicles on vehicles.id = vehicleId
     where userId = :userId and parentId = 0 order by comments.id desc`,
    { userId: call.user.id, lang: call.lang },
    query,
  )
  const repliesOf = repliesTo(call, page.list)
  return {
    ...page,
    list: page.list.map((comment) => {
      // The count is that of the replies sent along, so the two agree.
      const replies = repliesOf(comment.id)
      const vehicleCover = address(comment.vehicleCover)
      return { ...comment, vehicleCover, replies, replyCount: replies.length }
    }),
  }
}

const NEW_COMMENT = texts('新评论', 'New comment', 'Новый комментарий')
const NEW_REPLY = texts('有人回复了您', 'Someone answered you', 'Вам ответили')

interface WrittenComment {
  id: number
  vehicleId: number
  /** The shop's own account. */
  sellerId?: number
  /** Who wrote the comment under which it stands; undefined for a comment. */
  answeredUserId?: number
  userId: number
  content: string
}

/** Whom a comment or a reply concerns, and what they are told. */
export function noticesOf(
  { db }: Backend,
  comment: WrittenComment,
): [userId: number, notice: Notice][] {
  const { id: commentId, vehicleId, sellerId, answeredUserId, userId, content } = comment
  // An undefined id becomes an empty array, which flatMap drops. The set joins a seller who is
  // also the one answered: 7 and 7 give one reader and so one notice.
  const readers = new Set([sellerId, answeredUserId].flatMap((id) => id ?? []))
  // Nobody is told of what he wrote himself, such as a seller who comments on his own car.
  readers.delete(userId)
  // The vehicle must exist; addComment has made sure of that before it calls.
  const vehicle = db.one<{ title: string }>('select title from vehicles where id = :vehicleId', {
    vehicleId,
  })!
  const title: Texts = JSON.parse(vehicle.title)
  // A reader who is both the seller and the one answered gets the title for a reply.
  return [...readers].map((reader) => [
    reader,
    {
      type: 'new_comment',
      title: about(reader === answeredUserId ? NEW_REPLY : NEW_COMMENT, title),
      content: sameInAll(content),
      refId: vehicleId,
      commentId,
    },
  ])
}

/** Adds a comment or a reply, and tells those whom it concerns. */
export function addComment(
  call: Call<User>,
  vehicleId: number,
  { parentId, content }: VehicleCommentRequest,
): { id: number } {
  const { db, user } = call
  const vehicle = findVehicle(call, vehicleId)
  // A parentId of 0 finds no row, as ids start at 1, and means a new comment. A parent on another
  // vehicle, or one that is itself a reply, is not found either and is refused below like one that
  // is gone.
  const parent = db.one<{ userId: number | null }>(
    'select userId from comments where id = :parentId and vehicleId = :vehicleId and parentId = 0',
    { parentId, vehicleId },
  )
  if (!vehicle) throw notFound()
  if (parentId && !parent) throw commentGone()
  // Text of nothing but spaces is refused, and what is stored and sent in the notices is the
  // trimmed text.
  const text = content.trim()
  if (!text) throw refusal('请输入评论内容', 'Please enter your comment', 'Введите комментарий')

  // The row comes before the notices because they carry its id.
  const id = db.insert('comments', {
    vehicleId,
    parentId,
    userId: user.id,
    content: text,
    createdAt: timeFromNow(call),
  })
  // The first member is taken for the shop's own account here and in dealerAnswers, so both depend
  // on the order that dealerMembers gives.
  const sellers = dealerMembers(call, vehicle.dealerId).map((member) => member.id)
  const written = {
    id,
    vehicleId,
    sellerId: sellers[0],
    answeredUserId: parent?.userId ?? undefined,
    userId: user.id,
    content: text,
  }
  for (const [reader, notice] of noticesOf(call, written)) notify(call, reader, notice)
  // Only a comment from outside the shop gets a planned answer. The answer is itself a reply, so
  // it does not set off another.
  if (!parentId && !sellers.includes(user.id)) plan(call, dealerAnswers, { commentId: id }, 25)
  return { id }
}

const ANSWER = texts(
  '感谢关注！更多照片可以在聊天里发给您。',
  'Thank you for your interest! We can send more photos in the chat.',
  'Спасибо за интерес! Дополнительные фото пришлём в чате.',
)

/** The seller's answer to a comment, unless a real person sits there or has answered. */
export const dealerAnswers: LaterEvent<{ commentId: number }> = {
  name: 'dealer answers a comment',
  // Only the id was planned, and the rest is read now, since the comment may have been removed or
  // answered in the meantime.
  run(backend, { commentId }) {
    const comment = backend.db.one<{ vehicleId: number; userId: number; dealerId: number }>(
      `select vehicleId, userId, dealerId from comments join vehicles on vehicles.id = vehicleId
       where comments.id = :commentId and not exists (select 1 from comments where parentId = :commentId)`,
      { commentId },
    )
    // No row means that the comment or its vehicle is gone or that somebody has replied. A comment
    // taken back but kept for its answers drops out here too, so userId is not null below.
    if (!comment) return
    const [seller] = dealerMembers(backend, comment.dealerId)
    // The writer of the comment is looked up for his language, in which the answer is written.
    const reader = findUser(backend, comment.userId)
    if (!seller || !reader || !isPlayed(backend, seller.id)) return
    callAs(backend, seller.id, 'POST /common/vehicles/:id/comments', {
      params: { id: comment.vehicleId },
      body: { parentId: commentId, content: ANSWER[reader.lang] },
    })
  },
}

/**
 * Id, vehicle and writer have to match together, so somebody else's comment gives the same
 * notFound as one that does not exist.
 */
export function removeComment(call: Call<User>, vehicleId: number, id: number): void {
  const isOwn = 'id = :id and vehicleId = :vehicleId and userId = :userId'
  const values = { id, vehicleId, userId: call.user.id }
  if (!takeBackComments(call, 'new_comment', isOwn, values)) throw notFound()
}

/**
 * Covers comments and replies on all vehicles. The result is dropped, because having written none
 * is no failure here.
 */
export const removeCommentsOf = (backend: Backend, userId: number): void =>
  void takeBackComments(backend, 'new_comment', 'userId = :userId', { userId })
