import type { Backend } from '../core/backend'

export const favoritesSchema = `
  create table favorites (
    userId integer, vehicleId integer, createdAt text, primary key (userId, vehicleId)
  ) without rowid;
`

export const countFavorites = ({ db }: Backend, userId: number): number =>
  db.one<{ count: number }>('select count(*) as count from favorites where userId = :userId', {
    userId,
  })!.count
