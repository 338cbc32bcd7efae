import Sqlite from 'libsql'

type Value = string | number | boolean | null | undefined | object

/** By the names that the SQL text calls them, as `:id`. Lists and records are stored as JSON. */
export type Values = Record<string, Value>

export interface Database {
  all<Row>(sql: string, values?: Values): Row[]
  one<Row>(sql: string, values?: Values): Row | undefined
  run(sql: string, values?: Values): { changes: number; id: number }
  /** Adds one to how often something was read, if that can be stored. It may be told late: replies that are kept stay. */
  tally(table: string, id: number, column: string): void
  /** Adds a row and gives its id. The names of a row are the program's own, never those of a request. */
  insert(table: string, row: Values): number
  update(table: string, id: number, fields: Values): void
  /** All or nothing. Inside another transaction it is part of that one. */
  transaction<T>(work: () => T): T
  /** Writes what nobody misses: with a full disk, or while another process writes, people can still read. */
  ifPossible(write: () => void): void
  /** Runs when the current transaction is stored, at once when there is none; never when it fails. */
  whenStored(effect: () => void): void
  /** Runs after the current transaction, however it ends: what must be remembered of a refused request. */
  afterwards(effect: () => void): void
  /** Changes with every write to one of the tables, by whatever process. */
  versionOf(tables: string[]): string
  isInTransaction(): boolean
  /** Several statements without values. */
  script(sql: string): void
  /** Writes all that is stored into a new file. */
  copyTo(file: string): void
  close(): void
}

/** A text that was cut amid an emoji ends in half a character. */
const mendText = (_key: string, value: unknown) =>
  typeof value === 'string' ? value.toWellFormed() : value

/**
 * The driver ends the whole process on a boolean, and whenever it reads half a character. It keeps whole numbers as such
 * only when they come as bigint.
 */
function bind(value: Value): string | number | bigint | null {
  if (typeof value === 'boolean') return value ? 1n : 0n
  if (typeof value === 'number') return Number.isSafeInteger(value) ? BigInt(value) : value
  if (value === undefined || value === null) return null
  return typeof value === 'object' ? JSON.stringify(value, mendText) : value.toWellFormed()
}

function bindAll(values: Values) {
  const bound: Record<string, ReturnType<typeof bind>> = {}
  for (const name in values) bound[name] = bind(values[name])
  return bound
}

/** Names become part of SQL, so they are checked although they come from the program. */
function columnsOf(table: string, row: Values): string[] {
  const columns = Object.keys(row)
  if (![table, ...columns].every((name) => /^\w+$/.test(name)))
    throw new Error(`Odd name: ${table}`)
  return columns
}

/** Stands for all tables, where a statement does not begin with the one that it writes to. */
const ANY_TABLE = '*'

const writtenTable = (sql: string): string =>
  /^\s*(?:insert|replace|update|delete)\b(?:\s+or\s+\w+)?(?:\s+(?:into|from))?\s+(\w+)/i.exec(
    sql,
  )?.[1] ?? ANY_TABLE

const OTHERS_NOTICED_MS = 50
const CACHE_KILOBYTES = 128 * 1024
/** Lists have a text for each choice of filters. */
const MOST_STATEMENTS = 1000

const WAIT_MS = 3000

/** The disk is full, or another process writes for long: no fault of what was to be stored. */
export const cannotStore = (error: unknown): boolean =>
  /^(SQLITE_(BUSY|FULL|IOERR)|ENOSPC)/.test(String((error as { code?: unknown }).code))

interface Postponed {
  effect: () => void
  evenIfRefused: boolean
}

export function openDatabase(file: string): Database {
  const driver = new Sqlite(file)
  driver.exec(`pragma busy_timeout = ${WAIT_MS}; pragma foreign_keys = on`)
  driver.pragma('journal_mode = wal')
  driver.pragma('synchronous = normal')
  // What it needs to undo a statement is otherwise kept in memory: an update of the tables took more than they hold.
  driver.pragma('temp_store = file')
  driver.pragma(`cache_size = -${CACHE_KILOBYTES}`)

  let isClosed = false
  /** A request may outlast the backend. Used once it is closed, the driver ends the whole process. */
  function connection(): Sqlite.Database {
    if (isClosed) throw new Error('The database is closed')
    return driver
  }

  const statements = new Map<string, Sqlite.Statement>()
  const writes = new Map<string, number>()
  let others = { version: 0, readAt: -Infinity }
  let waiting: Postponed[] | undefined

  /** What led to it is stored by now, and is no failure. */
  function attempt(effect: () => void): void {
    try {
      effect()
    } catch (error) {
      console.error('[database] what follows from a change failed', error)
    }
  }

  const postpone = (effect: () => void, evenIfRefused: boolean) => {
    if (waiting) waiting.push({ effect, evenIfRefused })
    else attempt(effect)
  }

  /** Changes with the writes of other processes; they are noticed a moment later. */
  function othersVersion(): number {
    const now = performance.now()
    if (now - others.readAt > OTHERS_NOTICED_MS) {
      const { data_version } = database.one<{ data_version: number }>('pragma data_version')!
      others = { version: data_version, readAt: now }
    }
    return others.version
  }

  function statement(sql: string): Sqlite.Statement {
    const open = connection()
    const known = statements.get(sql)
    if (known) return known
    if (sql.includes('?')) throw new Error('Values in SQL have names, as :id')
    const made = open.prepare(sql)
    if (statements.size >= MOST_STATEMENTS) statements.delete(statements.keys().next().value!)
    statements.set(sql, made)
    return made
  }

  /** A statement that is refused outside of a transaction stays open in the driver, and no later one could end. */
  const write = (sql: string, values: Values) =>
    database.transaction(() => statement(sql).run(bindAll(values)))

  const database: Database = {
    all: <Row>(sql: string, values: Values = {}) => statement(sql).all(bindAll(values)) as Row[],
    one<Row>(sql: string, values: Values = {}) {
      const row = statement(sql).get(bindAll(values)) as (Row & { _metadata?: object }) | undefined
      // The driver tells there how long it took.
      delete row?._metadata
      return row
    },
    run(sql, values = {}) {
      const table = writtenTable(sql)
      writes.set(table, (writes.get(table) ?? 0) + 1)
      const { changes, lastInsertRowid } = write(sql, values)
      return { changes, id: Number(lastInsertRowid) }
    },
    tally(table, id, column) {
      const [name] = columnsOf(table, { [column]: 1 })
      database.ifPossible(() =>
        write(`update ${table} set ${name} = ${name} + 1 where id = :id`, { id }),
      )
    },
    insert(table, row) {
      const columns = columnsOf(table, row)
      const values = columns.map((column) => `:${column}`)
      return database.run(`insert into ${table} (${columns}) values (${values})`, row).id
    },
    update(table, id, fields) {
      const assignments = columnsOf(table, fields).map((column) => `${column} = :${column}`)
      if (!assignments.length) return
      database.run(`update ${table} set ${assignments} where id = :id`, { ...fields, id })
    },
    transaction(work) {
      if (waiting) return work()
      const open = connection()
      const postponed: Postponed[] = (waiting = [])
      let stored = false
      try {
        open.exec('begin immediate')
        const result = work()
        open.exec('commit')
        stored = true
        return result
      } finally {
        // First: should it fail to roll back, the next one does, and nobody writes into what is never stored.
        waiting = undefined
        if (open.inTransaction) open.exec('rollback')
        for (const { effect, evenIfRefused } of postponed)
          if (stored || evenIfRefused) attempt(effect)
      }
    },
    ifPossible(write) {
      // Part of a transaction, it fails with it.
      if (waiting) return write()
      const open = connection()
      open.exec('pragma busy_timeout = 0')
      try {
        database.transaction(write)
      } catch (error) {
        if (!cannotStore(error)) throw error
      } finally {
        open.exec(`pragma busy_timeout = ${WAIT_MS}`)
      }
    },
    versionOf: (tables) =>
      [othersVersion(), ...[ANY_TABLE, ...tables].map((table) => writes.get(table) ?? 0)].join(),
    isInTransaction: () => waiting !== undefined,
    whenStored: (effect) => postpone(effect, false),
    afterwards: (effect) => postpone(effect, true),
    script: (sql) => void connection().exec(sql),
    copyTo: (file) => void statement('vacuum into :file').run({ file }),
    close() {
      if (isClosed) return
      isClosed = true
      // What was written last would otherwise stay in a file beside it, which backups forget.
      // On a full disk it does, and the next start reads it there.
      try {
        driver.pragma('wal_checkpoint(truncate)')
      } catch (error) {
        if (!cannotStore(error)) throw error
      }
      driver.close()
    },
  }
  return database
}
