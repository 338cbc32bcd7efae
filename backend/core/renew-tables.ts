import type { Database } from './database'

/**
 * What is gone from today's tables, as "posts" or "posts.heading", and the statement that moves its rows or drops it. The
 * old tables are called `old_posts` then:
 *
 *     'posts.heading': 'alter table old_posts rename column heading to title',
 *     drafts: 'drop table old_drafts',
 */
const GONE: Record<string, string> = {
  // Made anew when somebody opens one: some had seals that nobody had given.
  'orderDocuments.fileKey': 'alter table old_orderDocuments drop column fileKey',
}

const OLD = 'old_'

const columnsOf = (db: Database, table: string): string[] =>
  db.all<{ name: string }>(`select name from pragma_table_info('${table}')`).map(({ name }) => name)

/** Tables of that kind, the last one made first. */
const tablesThat = (db: Database, are: string): string[] =>
  db
    .all<{ name: string }>(
      `select name from pragma_table_list as listed join sqlite_master as made using (name)
       where schema = 'main' and name not glob 'sqlite_*' and ${are} order by made.rowid desc`,
    )
    .map(({ name }) => name)

const areOld = `name glob '${OLD}*'`

/** The old tables and columns with rows that today's schema has no place for. */
function lostIn(db: Database): string[] {
  return tablesThat(db, areOld).flatMap((old) => {
    if (!db.one(`select 1 from ${old}`)) return []
    const table = old.slice(OLD.length)
    const today = columnsOf(db, table)
    if (!today.length) return [table]
    const lost = columnsOf(db, old).filter((column) => !today.includes(column))
    return lost.map((column) => `${table}.${column}`)
  })
}

/** Puts the old tables aside, under names of their own. What is derived from them is made anew. */
function renameOldTables(db: Database): void {
  const derived = db.all<{ type: string; name: string }>(
    "select type, name from sqlite_master where type in ('trigger', 'index') and sql is not null",
  )
  for (const { type, name } of derived) db.script(`drop ${type} ${name}`)
  for (const name of tablesThat(db, "listed.type = 'virtual'")) db.script(`drop table ${name}`)
  for (const name of tablesThat(db, "listed.type = 'table'"))
    db.script(`alter table ${name} rename to ${OLD}${name}`)
}

/** Fills a table with its old rows, in place of what the schema may have put into it. */
function takeRows(db: Database, table: string): void {
  const old = OLD + table
  const before = columnsOf(db, old)
  if (!before.length) return
  const columns = columnsOf(db, table).filter((column) => before.includes(column))
  db.script(`
    delete from ${table};
    insert into ${table} (${columns}) select ${columns} from ${old};`)
}

/** The highest numbers ever given: those of deleted rows are not given again. */
const keepNumbers = (db: Database) =>
  db.script(`
    create temp table given as
      select substr(name, ${OLD.length + 1}) as name, seq from sqlite_sequence where name glob '${OLD}*';
    delete from sqlite_sequence where name in (select name from given);
    insert into sqlite_sequence (name, seq) select name, seq from given;
    drop table given;`)

/** Makes the tables of a kept state as the schema has them today, with all their rows, or changes nothing. */
export function renewTables(db: Database, schema: string, gone = GONE): void {
  // Within a transaction this cannot be changed.
  db.script('pragma foreign_keys = off')
  try {
    db.transaction(() => {
      renameOldTables(db)
      db.script(schema)
      for (const [name, statement] of Object.entries(gone))
        if (lostIn(db).includes(name)) db.script(statement)
      const lost = lostIn(db)
      if (lost.length)
        throw new Error(`The state stays as it was: today's tables lack ${lost.join(', ')}`)

      // The last one first: rows that count in an earlier table, as replies do, are counted there already.
      const today = tablesThat(db, `listed.type = 'table' and not ${areOld}`)
      for (const table of today) takeRows(db, table)
      keepNumbers(db)
      for (const old of tablesThat(db, areOld)) db.script(`drop table ${old}`)
    })
  } finally {
    db.script('pragma foreign_keys = on')
  }
}
