import { expect, test, vi } from 'vitest'
import { openDatabase } from './database'
import { remember } from './keep'

test('a request that outlasts the backend fails, and the process goes on', () => {
  const db = openDatabase(':memory:')
  db.one('select 1')
  db.close()
  for (const late of [
    () => db.one('select 1'),
    () => db.run('select 2'),
    () => db.transaction(() => 3),
    () => db.script('select 4'),
  ])
    expect(late).toThrow('The database is closed')
})

test('what is read often keeps its list, though somebody counts it', () => {
  const db = openDatabase(':memory:')
  db.script('create table posts (id integer primary key, title text, views integer)')
  const id = db.insert('posts', { title: 'Winter', views: 1 })
  const read = vi.fn(() => db.one('select * from posts'))
  const list = () => remember(db, ['posts'], 'list', read)
  list()
  db.tally('posts', id, 'views')
  list()
  expect(read).toHaveBeenCalledOnce()
  db.update('posts', id, { title: 'Spring' })
  expect(list()).toEqual({ id, title: 'Spring', views: 2 })
})
