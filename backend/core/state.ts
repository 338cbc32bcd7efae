import { createHash, randomBytes } from 'node:crypto'
import { existsSync, mkdirSync, renameSync, rmSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { timeText } from './clock'
import { openDatabase, type Database } from './database'
import { renewTables } from './renew-tables'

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

/** A name for a file that stays beside the state as it is now. */
const nameAside = (file: string) =>
  file.replace(/\.db$/, `-${timeText(Date.now()).replaceAll(':', '')}.db`)

/** Opens the state file. One whose first start broke off is set aside, with the files that were there. */
function openFile(file: string): Database {
  const db = openDatabase(file)
  const isWhole = () => storedVersion(db) > 0 || isEmpty(db)
  // A transaction waits for another process whose first start this may be.
  if (isWhole() || db.transaction(isWhole)) return db
  db.close()
  const aside = nameAside(file)
  const move = (from: string, to: string) => existsSync(from) && renameSync(from, to)
  for (const part of ['', '-wal', '-shm']) move(file + part, aside + part)
  move(join(dirname(file), FILES_FOLDER), `${aside}-${FILES_FOLDER}`)
  console.log(`The first start broke off: what there is of it is kept as ${aside}`)
  return openDatabase(file)
}

/** Brings a kept state to today's tables. A copy stays beside it, should somebody want to go back. */
function update(db: Database, file: string, schema: string, version: number): void {
  const copy = nameAside(file)
  db.copyTo(copy)
  try {
    renewTables(db, `${schema}; pragma user_version = ${version}`)
  } catch (error) {
    rmSync(copy)
    db.close()
    throw error
  }
  console.log(`The tables have changed. Their rows have come over; ${copy} has them as they were`)
}

export interface State {
  db: Database
  secret: string
  /** Fills a new state, all or nothing. */
  fillWhenNew(fill: () => void): void
}

/** Opens the state in its folder, or in memory, with the tables as the schema has them. */
export function openState(domainsSchema: string, folder?: string): State {
  const schema = `create table state (secret text); ${domainsSchema}`
  const version = versionOf(schema)
  if (folder) mkdirSync(folder, { recursive: true })
  const file = folder && join(folder, STATE_FILE)
  const db = file ? openFile(file) : openDatabase(':memory:')
  // There before the first upload, so that every backup finds it.
  if (folder) mkdirSync(join(folder, FILES_FOLDER), { recursive: true })
  const isNew = isEmpty(db)
  if (isNew) {
    db.script(schema)
    db.insert('state', { secret: randomBytes(32).toString('base64url') })
  } else if (file && storedVersion(db) !== version) update(db, file, schema, version)
  return {
    db,
    secret: db.one<{ secret: string }>('select secret from state')!.secret,
    fillWhenNew(fill) {
      if (!isNew) return
      db.transaction(() => {
        fill()
        db.script(`pragma user_version = ${version}`)
      })
    },
  }
}
