import type { Backend } from './backend'

// SQLite knows for each three letters in a row which texts hold them, and so finds any part of a word in a `search`
// column. A code, as a VIN, is found by any six letters of it in a row: fewer are a word.

const SHORTEST_CODE = 6

/** Makes the index of a table with a `search` column; `code` names a column with a code. */
export function textIndex(table: string, code?: string): string {
  // With blanks behind it the last letter begins three as well.
  const values = `new.search || '  ', ${code ? `new.${code}` : "''"}`
  return `
  create virtual table ${table}Texts using fts5 (
    search, code, content = '', contentless_delete = 1, tokenize = 'trigram'
  );
  create virtual table ${table}Letters using fts5vocab (${table}Texts, col);
  create trigger ${table}_added after insert on ${table} begin
    insert into ${table}Texts (rowid, search, code) values (new.id, ${values});
  end;
  create trigger ${table}_changed after update of search on ${table} begin
    update ${table}Texts set (search, code) = (${values}) where rowid = new.id;
  end;
  create trigger ${table}_removed after delete on ${table} begin
    delete from ${table}Texts where rowid = old.id;
  end;`
}

/** After many changes at once a search would take twice as long. Short lists have no index. */
export function tidyIndex({ db }: Backend, table: string): void {
  const index = `${table}Texts`
  if (db.one('select 1 from sqlite_master where name = :index', { index }))
    db.run(`insert into ${index} (${index}) values ('optimize')`)
}

/** Far more than a language has behind one letter. Somebody who fills posts with random ones would hold up every search. */
const MOST_PARTS = 5000

const NOTHING = '""'

const quoted = (text: string) => `"${text.replaceAll('"', '""')}"`

/** A word, with all that texts may have in its place where that differs. */
type WantedWord = string | { word: string; names: string[] }

/** What the index is asked for one word. Of one or two letters it knows only those that stand behind them somewhere. */
function wordQuery({ db }: Backend, table: string, wanted: WantedWord): string {
  const { word, names } = typeof wanted === 'string' ? { word: wanted, names: [wanted] } : wanted
  const parts = names.flatMap((written) =>
    [...written].length > 2
      ? written
      : db
          .all<{ term: string }>(
            `select term from ${table}Letters
             where col = 'search' and term >= :written and term < :written || char(0x10ffff)
             order by doc desc limit :most`,
            { written, most: MOST_PARTS },
          )
          .map(({ term }) => term),
  )
  const anyOf = (column: string, texts: string[]) =>
    texts.length ? [`${column} : (${texts.map(quoted).join(' OR ')})`] : []
  const codes = word.length < SHORTEST_CODE ? [] : [word]
  return `(${[...anyOf('search', parts), ...anyOf('code', codes)].join(' OR ') || NOTHING})`
}

/**
 * A word as its parts of three letters. Long texts are looked for by them, and then read for the whole word: the index
 * would compare all places of each part, and somebody may have written the same letter twenty thousand times.
 */
export function inThrees(word: string): string[] {
  const letters = [...word]
  const parts = letters.slice(2).map((_, index) => letters.slice(index, index + 3).join(''))
  return parts.length ? [...new Set(parts)] : [word]
}

/** What `isFound` takes to let the rows pass that hold all words; undefined when there are none. */
export const textQuery = (
  backend: Backend,
  table: string,
  words: WantedWord[],
): string | undefined =>
  words.length ? words.map((word) => wordQuery(backend, table, word)).join(' AND ') : undefined

export const isFound = (table: string, query = ':found'): string =>
  `${table}.id in (select rowid from ${table}Texts where ${table}Texts match ${query})`

/** Whether more rows than that are found; it counts no further. */
export const findsMoreThan = ({ db }: Backend, table: string, count: number, query: string) =>
  db.one(`select 1 from ${table}Texts where ${table}Texts match :query limit 1 offset :count`, {
    query,
    count,
  }) !== undefined
