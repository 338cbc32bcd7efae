import type { Backend } from './backend'

// SQLite knows for each three letters in a row which texts hold them, and so finds any part of a word in a `search`
// column. A code, as a VIN, is found by how it begins, or by more than five letters of it: shorter parts are words.

/** Stands before a code; with any beginning its two letters make three. */
const START = '^^'
const SHORTEST_PART = 6

/** Makes the index of a table with a `search` column; `code` names a column with a code. */
export function textIndex(table: string, code?: string): string {
  // With blanks behind it the last letter begins three as well.
  const values = `new.search || '  ', ${code ? `'${START}' || new.${code}` : "''"}`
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

/** Far more than a language has behind one letter. Somebody who fills posts with random ones would hold up every search. */
const MOST_PARTS = 5000

const quoted = (text: string) => `"${text.replaceAll('"', '""')}"`

/** What the index is asked for one word. Of one or two letters it knows only those that stand behind them somewhere. */
function wordQuery({ db }: Backend, table: string, word: string): string {
  const parts =
    [...word].length > 2
      ? [word]
      : db
          .all<{ term: string }>(
            `select term from ${table}Letters
             where col = 'search' and term >= :word and term < :word || char(0x10ffff)
             order by doc desc limit :most`,
            { word, most: MOST_PARTS },
          )
          .map(({ term }) => term)
  const anyOf = (column: string, texts: string[]) =>
    texts.length ? [`${column} : (${texts.map(quoted).join(' OR ')})`] : []
  const codes = [START + word, ...(word.length < SHORTEST_PART ? [] : [word])]
  return `(${[...anyOf('search', parts), ...anyOf('code', codes)].join(' OR ')})`
}

/** What `isFound` takes to let the rows pass that hold all words; undefined when there are none. */
export const textQuery = (backend: Backend, table: string, words: string[]): string | undefined =>
  words.length ? words.map((word) => wordQuery(backend, table, word)).join(' AND ') : undefined

export const isFound = (table: string, query = ':found'): string =>
  `${table}.id in (select rowid from ${table}Texts where ${table}Texts match ${query})`
