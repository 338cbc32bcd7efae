import { createHash, randomBytes } from 'node:crypto'
import { existsSync, mkdirSync, renameSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { timeText } from './clock'
import { openDatabase, type Database } from './database'

export const STATE_FILE = 'velmor.db'
/** Where uploaded files lie beside it, by the numbers that it gives them. */
export const FILES_FOLDER = 'files'

/** A number for the tables as they are now; it changes with any of them. */
function versionOf(schema: string): number {
  return createHash('sha256').update(schema).digest().readInt32BE() & 0x7fffffff
}

const storedVersion = (db: Database) =>
  db.one<{ user_version: number }>('pragma user_version')!.user_version

const isEmpty = (db: Database) => !db.one('select 1 from sqlite_master')

/**
 * Opens the state file. One with other tables, or whose first start broke off, is set aside under the present time, with
 * its uploaded files: those of the new one get the same numbers.
 */
function openFile(file: string, version: number): Database {
  const db = openDatabase(file)
  if (storedVersion(db) === version || isEmpty(db)) return db
  db.close()
  const aside = file.replace(/\.db$/, `-${timeText(Date.now()).replaceAll(':', '')}.db`)
  const move = (from: string, to: string) => existsSync(from) && renameSync(from, to)
  for (const part of ['', '-wal', '-shm']) move(file + part, aside + part)
  move(join(dirname(file), FILES_FOLDER), `${aside}-${FILES_FOLDER}`)
  console.log(`The state is from another version: kept as ${aside}, starting with a new one`)
  return openDatabase(file)
}

export interface State {
  db: Database
  secret: string
  /** Fills a new state, all or nothing. */
  fillWhenNew(fill: () => void): void
}

/** Opens the state in its folder, or in memory, and makes the tables of a new one. */
export function openState(domainsSchema: string, folder?: string): State {
  const schema = `create table state (secret text); ${domainsSchema}`
  const version = versionOf(schema)
  if (folder) mkdirSync(folder, { recursive: true })
  const db = folder ? openFile(join(folder, STATE_FILE), version) : openDatabase(':memory:')
  const isNew = isEmpty(db)
  if (isNew) {
    db.script(schema)
    db.insert('state', { secret: randomBytes(32).toString('base64url') })
  }
  return {
    db,
    secret: db.one<{ secret: string }>('select secret from state')!.secret,
    fillWhenNew(fill) {
      if (!isNew) return
      db.transaction(fill)
      db.script(`pragma user_version = ${version}`)
    },
  }
}
