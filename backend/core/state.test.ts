/*
 * Starts a backend on a temporary folder, stops it, changes its database with plain SQL and starts
 * it again, to see what a change of tables keeps, refuses or sets aside. Each start on the same
 * folder goes on from what the last one left there, so the order of steps within a test matters.
 * The last test calls `renewTables` by itself, on a database in memory.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { callAs } from '../accounts/call-as'
import { findFile, keepFile, pathOf } from '../files/store'
import { createBackend } from '../server'
import { standingClock } from './clock'
import { openDatabase } from './database'
import { renewTables } from './renew-tables'
import { FILES_FOLDER, STATE_FILE } from './state'

const BUYER = 1

/** A folder for a state, what starts a backend there, and what makes the state one of a version with other tables. */
function keptState() {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const stateFolder = mkdtempSync(join(tmpdir(), 'velmor-state-'))
  onTestFinished(() => rmSync(stateFolder, { recursive: true }))
  return {
    stateFolder,
    start: () => createBackend({ stateFolder, clock: standingClock() }),
    // Opens the file on its own, so it is called only when no backend is running on the folder.
    edit(sql: string) {
      const db = openDatabase(join(stateFolder, STATE_FILE))
      db.script(`${sql}; pragma user_version = 1`)
      db.close()
    },
  }
}

/**
 * The state file itself does not count, only the copies with a figure after "velmor-".
 */
const copiesIn = (folder: string) =>
  readdirSync(folder).filter((name) => /^velmor-\d.*\.db$/.test(name))

test('an update keeps all that people have stored', async () => {
  const { stateFolder, start, edit } = keptState()
  const params = { id: 1 }
  const first = await start()
  expect(readdirSync(stateFolder)).toContain(FILES_FOLDER)
  const comment = (text: string) =>
    callAs(first.backend, BUYER, 'POST /common/post/posts/:id/comments', {
      params,
      body: { content: [{ type: 'text', data: { text } }] },
    })
  comment('Still there')
  comment('Taken back')
  const { last } = first.backend.db.one<{ last: number }>(
    'select max(id) as last from postComments',
  )!
  // The highest number now belongs to no row. Numbers worked out from the rows that are left would
  // give it out a second time.
  first.backend.db.run('delete from postComments where id = :last', { last })
  const bytes = Buffer.from('Paid')
  const { key } = keepFile(first.backend, BUYER, { name: 'a.pdf', type: '', bytes })
  const post = callAs(first.backend, BUYER, 'GET /common/post/posts/:id', { params })!
  await first.server.close()
  // Nothing is left beside the file that a backup would miss.
  expect(
    statSync(join(stateFolder, `${STATE_FILE}-wal`), { throwIfNoEntry: false })?.size ?? 0,
  ).toBe(0)

  // Now the old table lacks a column that today's has. Only columns found in both are copied, so
  // nothing is lost and the start succeeds.
  edit('alter table posts drop column updatedAt')
  const { backend, server } = await start()
  expect(copiesIn(stateFolder)).toHaveLength(1)
  expect(readFileSync(pathOf(backend, findFile(backend, key)!.id), 'utf8')).toBe('Paid')
  // The replies are copied too, and must not be counted on top of the number that the post already
  // has.
  expect(callAs(backend, BUYER, 'GET /common/post/posts/:id', { params })).toMatchObject({
    title: post.title,
    replyCount: post.replyCount,
  })
  const query = { page: 1, pageSize: 10, keyword: post.title }
  // Virtual tables and indexes are dropped and not copied, so the search has to work on what was
  // made anew.
  expect(callAs(backend, BUYER, 'GET /common/post/posts', { query }).list[0]?.id).toBe(1)
  // The number of what was deleted is not given again.
  expect(backend.db.insert('postComments', { postId: 1 })).toBe(last + 1)
  // Foreign keys are switched off while the tables are renewed, and must be on again afterwards.
  expect(() => backend.db.insert('sessions', { userId: -1 })).toThrow('FOREIGN KEY')
  await server.close()
})

test('an update that would lose something changes nothing and says what', async () => {
  const { stateFolder, start, edit } = keptState()
  await (await start()).server.close()
  edit("alter table users add column shoeSize; update users set shoeSize = '42'")
  await expect(start()).rejects.toThrow('users.shoeSize')
  expect(copiesIn(stateFolder)).toEqual([])

  // This works only if the refused start has left `users` under its own name and with its column.
  // Without the column nothing is lost, and the same state starts.
  edit('alter table users drop column shoeSize')
  await (await start()).server.close()
})

test('a first start that broke off is set aside, but not one that another process is at', async () => {
  const { stateFolder, start } = keptState()
  const first = openDatabase(join(stateFolder, STATE_FILE))
  // The table is stored before the transaction begins, so the later rollback gives up the lock but
  // leaves the half-made state behind.
  first.script('create table state (secret text); begin immediate')
  await expect(start()).rejects.toThrow('locked')
  expect(copiesIn(stateFolder)).toEqual([])

  first.script('rollback')
  first.close()
  await (await start()).server.close()
  expect(copiesIn(stateFolder)).toHaveLength(1)
})

test('what has got another name is moved, and a table without rows may go', () => {
  const db = openDatabase(':memory:')
  db.script(`
    create table posts (id integer primary key autoincrement, heading text);
    create index posts_heading on posts (heading);
    create table drafts (id integer);
    insert into posts values (7, 'For sale')`)
  // Both statements concern `posts`, but only the first one runs: once `heading` is called
  // `title`, today's table has a place for it, and "posts.title" is not among the lost columns. If
  // the second ran as well, the titles would be gone. `drafts` needs no statement, as a table
  // without rows loses nothing.
  renewTables(
    db,
    'create table posts (id integer primary key autoincrement, title text, views integer)',
    {
      'posts.heading': 'alter table old_posts rename column heading to title',
      'posts.title': 'alter table old_posts drop column title',
    },
  )
  expect(db.all('select * from posts')).toEqual([{ id: 7, title: 'For sale', views: null }])
  expect(
    db.one("select 1 from sqlite_master where name in ('drafts', 'old_posts')"),
  ).toBeUndefined()
})
