import type { Backend } from '../core/backend'
import type { Values } from '../core/database'
import { tellOwnWindows } from '../core/realtime'
import { texts } from '../core/texts'

/** By the notices that tell of them: the tables of comments, and what their rows are about. */
const COMMENTS = {
  post_reply: { table: 'postComments', subject: 'postId' },
  new_comment: { table: 'comments', subject: 'vehicleId' },
} as const

type Told = keyof typeof COMMENTS

/** What stands in the place of a comment that was taken back, as long as there are answers to it. */
export const TAKEN_BACK = texts('评论已删除', 'Comment deleted', 'Комментарий удалён')

/** Takes away what people were told of comments, also where they have it before their eyes. */
function forgetNotices(backend: Backend, type: Told, commentIds: number[]): void {
  const { db } = backend
  const fits = 'type = :type and commentId in (select value from json_each(:commentIds))'
  const values = { type, commentIds }
  const readers = db.all<{ userId: number }>(
    `select distinct userId from notices where ${fits}`,
    values,
  )
  db.run(`delete from notices where ${fits}`, values)
  for (const { userId } of readers) tellOwnWindows(backend, userId)
}

/**
 * Takes comments back, with the notices of them. They lose their words and their author; those that have nobody's words
 * left below them go altogether. False when there are no such comments.
 */
export function takeBackComments(
  backend: Backend,
  told: Told,
  where: string,
  values: Values,
): boolean {
  const { db } = backend
  const { table, subject } = COMMENTS[told]
  const comments = db.all<{ id: number; subject: number }>(
    `select id, ${subject} as subject from ${table} where ${where}`,
    values,
  )
  if (!comments.length) return false
  const ids = comments.map(({ id }) => id)
  const isThere = `${subject} in (select value from json_each(:subjects))`
  db.run(
    `update ${table} set userId = null, content = null
     where id in (select value from json_each(:ids))`,
    { ids },
  )
  db.run(
    `delete from ${table} where userId is null and ${isThere} and id not in (
       with recursive answered (id) as (
         select parentId from ${table} where userId is not null and ${isThere}
         union select parentId from ${table} join answered using (id)
       ) select id from answered)`,
    { subjects: [...new Set(comments.map((comment) => comment.subject))] },
  )
  forgetNotices(backend, told, ids)
  return true
}

/** Names the comments that old notices tell of: 0 for those that are gone. */
export function nameToldComments({ db }: Backend): void {
  for (const [type, { table, subject }] of Object.entries(COMMENTS))
    db.run(
      `update notices set commentId = coalesce(
         (select id from ${table} as told
          where ${subject} = refId and told.createdAt = notices.createdAt and told.userId <> notices.userId), 0)
       where type = :type and commentId is null`,
      { type },
    )
}
