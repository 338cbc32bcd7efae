import type { Backend } from './backend'
import { wordsOf } from './texts'

// SQLite knows for each three letters in a row which texts hold them, and so finds any part of a word in a `search`
// column. What a `codes` column holds is found by its beginning or whole, and by a part of more than five letters.

/** Two, so that they make three letters with any beginning. */
const START = '^^'
const BORDER = '='
const SHORTEST_PART = 6

/** A code in a `codes` column, as a VIN: with any part of it one would find too much. */
export const codeText = (code: string): string => START + code.toLowerCase()

/** A word in a `codes` column that is found as a whole: "auto" is no part of "automatic". */
export const wholeWord = (word: string): string => BORDER + word.toLowerCase() + BORDER

/** Makes the index of a table with a `search` column; `codes` names its other one. */
export function textIndex(table: string, codes?: string): string {
  // With blanks behind it the last letter begins three as well.
  const values = `new.search || '  ', ${codes ? `new.${codes}` : "''"}`
  return `
  create virtual table ${table}Texts using fts5 (
    search, codes, content = '', contentless_delete = 1, tokenize = 'trigram'
  );
  create virtual table ${table}Letters using fts5vocab (${table}Texts, col);
  create trigger ${table}_added after insert on ${table} begin
    insert into ${table}Texts (rowid, search, codes) values (new.id, ${values});
  end;
  create trigger ${table}_changed after update of search on ${table} begin
    update ${table}Texts set (search, codes) = (${values}) where rowid = new.id;
  end;
  create trigger ${table}_removed after delete on ${table} begin
    delete from ${table}Texts where rowid = old.id;
  end;`
}

const quoted = (text: string) => `"${text.replaceAll('"', '""')}"`

/** What the index is asked for one word. Of one or two letters it knows only those that stand behind them somewhere. */
function wordQuery({ db }: Backend, table: string, word: string): string {
  const parts =
    [...word].length > 2
      ? [word]
      : db
          .all<{ term: string }>(
            `select term from ${table}Letters
             where col = 'search' and term >= :word and term < :word || char(0x10ffff)`,
            { word },
          )
          .map(({ term }) => term)
  const codes = [codeText(word), wholeWord(word), ...(word.length < SHORTEST_PART ? [] : [word])]
  const anyOf = (column: string, texts: string[]) =>
    texts.length ? [`${column} : (${texts.map(quoted).join(' OR ')})`] : []
  return `(${[...anyOf('search', parts), ...anyOf('codes', codes)].join(' OR ')})`
}

/** What `isFound` takes as :found to let the rows pass that hold all words of a keyword; undefined when it has none. */
export function textQuery(backend: Backend, table: string, keyword?: string): string | undefined {
  const words = wordsOf(keyword)
  return words.length
    ? words.map((word) => wordQuery(backend, table, word)).join(' AND ')
    : undefined
}

export const isFound = (table: string): string =>
  `${table}.id in (select rowid from ${table}Texts where ${table}Texts match :found)`
