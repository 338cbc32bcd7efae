import type { Backend } from '../core/backend'

export const commentsSchema = `
  create table comments (
    id integer primary key,
    vehicleId integer,
    -- The comment under which a reply stands, 0 for a comment.
    parentId integer,
    userId integer,
    content text,
    createdAt text
  );
  create index comments_vehicle on comments (vehicleId, parentId);
  create index comments_user on comments (userId);
`

export const countComments = ({ db }: Backend, userId: number): number =>
  db.one<{ count: number }>('select count(*) as count from comments where userId = :userId', {
    userId,
  })!.count
