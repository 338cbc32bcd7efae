import type { Backend } from './core/backend'
import { tidyIndex } from './core/text-index'
import { searchText } from './core/texts'
import { searchTextOf } from './used-cars/search-text'

interface Row {
  id: number
  search: string
}

/** What else the text of a used car is made of. */
interface CarRow extends Row {
  title: string
  modelId: number
  year: number
}

/** All posts together may be larger than the memory. */
const ROWS_AT_ONCE = 100

const carText = (row: CarRow) => searchTextOf({ ...row, title: JSON.parse(row.title) })
const otherText = ({ search }: Row) => searchText(search)

/**
 * Writes the `search` texts of a kept state anew where earlier rules have made them: what is spelled differently today
 * would not be found in them.
 */
export function renewSearchTexts(backend: Backend): void {
  const { db } = backend
  function renew<Read extends Row>(table: string, columns: string, textOf: (row: Read) => string) {
    const rowsAfter = (last: number) =>
      db.all<Read>(`select ${columns} from ${table} where id > :last order by id limit :count`, {
        last,
        count: ROWS_AT_ONCE,
      })
    let isOld = false
    for (let rows = rowsAfter(0); rows.length; rows = rowsAfter(rows.at(-1)!.id))
      for (const row of rows) {
        const renewed = textOf(row)
        if (row.search === renewed) continue
        db.update(table, row.id, { search: renewed })
        isOld = true
      }
    if (isOld) tidyIndex(backend, table)
  }

  const others = db.all<{ name: string }>(
    `select made.name from sqlite_master as made join pragma_table_info(made.name) as field
     where made.sql like 'create table%' and field.name = 'search' and made.name <> 'vehicles'`,
  )
  db.transaction(() => {
    renew('vehicles', 'id, search, title, modelId, year', carText)
    for (const { name } of others) renew(name, 'id, search', otherText)
  })
}
