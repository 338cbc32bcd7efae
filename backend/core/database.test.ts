/*
 * Exercises the database layer against real SQLite: calls after closing, a lock held by a second
 * connection, effects that throw after a commit, and kept lists. Memory suffices except for the
 * lock, where two connections must share one file.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { openDatabase, type Database } from './database'
import { remember } from './keep'

test('a request that outlasts the backend fails, and the process goes on', () => {
  const db = openDatabase(':memory:')
  // Leaves this statement cached, so the same text below shows that a cached one is refused as
  // well.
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

test('after another process has held the file, everybody can store again', () => {
  const folder = mkdtempSync(join(tmpdir(), 'velmor-db-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const [db, other] = [0, 1].map(() => openDatabase(join(folder, 'a.db'))) as [Database, Database]
  // Without the zero timeout, the refused insert would block for three seconds first.
  db.script('create table posts (id integer primary key, views integer); pragma busy_timeout = 0')
  const add = () => db.insert('posts', { views: 0 })
  const id = add()
  const count = () => db.tally('posts', id, 'views')
  other.transaction(() => {
    other.update('posts', id, { views: 7 })
    // Must precede the tally, which sets the timeout back to three seconds when it ends.
    expect(add).toThrow('locked')
    count()
  })
  count()
  db.transaction(add)
  // The tally under the lock was dropped: 0 became 7, then 8. The refused insert left no row.
  expect(db.all('select views from posts')).toEqual([{ views: 8 }, { views: 0 }])
  for (const open of [db, other]) open.close()
})

test('one thing that fails after a change keeps nothing else from following, nor the change from counting', () => {
  const failures = vi.spyOn(console, 'error').mockImplementation(() => {})
  onTestFinished(() => failures.mockRestore())
  const db = openDatabase(':memory:')
  const told = vi.fn()
  const change = () => {
    // Registered first, so that the next effect runs only if this error is caught.
    db.whenStored(() => {
      throw new Error('gone')
    })
    db.whenStored(told)
    return 'done'
  }
  expect(db.transaction(change)).toBe('done')
  expect(told).toHaveBeenCalledOnce()
  expect(failures).toHaveBeenCalledOnce()
})

test('what is read often keeps its list, though somebody counts it', () => {
  const db = openDatabase(':memory:')
  db.script('create table posts (id integer primary key, title text, views integer)')
  const id = db.insert('posts', { title: 'Winter', views: 1 })
  const read = vi.fn(() => db.one('select * from posts'))
  const list = () => remember(db, ['posts'], 'list', read)
  list()
  // Bypasses the write counter that versions are made of, so the kept list still matches.
  db.tally('posts', id, 'views')
  list()
  expect(read).toHaveBeenCalledOnce()
  // Raises the counter for posts from 1 to 2; the fresh read then also shows the tallied view.
  db.update('posts', id, { title: 'Spring' })
  expect(list()).toEqual({ id, title: 'Spring', views: 2 })
})
