import { findModel } from '../catalogue/catalogue'
import { readKeyword, type SearchedWord } from '../catalogue/keyword'
import type { Backend } from '../core/backend'
import type { Values } from '../core/database'
import { titleText, wordSet } from '../core/spelling'
import { findsMoreThan, isFound, textQuery } from '../core/text-index'
import type { Texts } from '../core/texts'

interface Named {
  title: Texts
  modelId: number
  year: number
}

/** The words by which a listing is found; written anew with every change of it. */
export function searchTextOf({ title, modelId, year }: Named): string {
  return wordSet([
    findModel(modelId)?.searchText ?? '',
    titleText(Object.values(title)),
    String(year),
  ])
}

/** So many cars are read one by one in the time that the index of an order takes. */
const FEW = 4000

/**
 * What a keyword asks of `vehicles`: each condition under the name of its value, and the values. All names are looked for
 * at once; a word for a value is asked of its column as well.
 */
export function keywordFilters(backend: Backend, keyword?: string) {
  const words = readKeyword(keyword)
  const find = (wanted: SearchedWord[]) => textQuery(backend, 'vehicles', wanted)
  const found = find(words.filter(({ standsFor }) => !standsFor))
  // The "+" lets SQLite go through the index of an order, which holds all that lists ask for, in place of reading each car.
  const order = found && findsMoreThan(backend, 'vehicles', FEW, found) ? '+' : ''
  const conditions: Record<string, string> = { found: `${order}${isFound('vehicles')}` }
  const values: Values = { found }
  for (const [index, word] of words.entries()) {
    if (!word.standsFor) continue
    const { field, values: called, name, isName } = word.standsFor
    const [asValue, asPart, asName] = [`called${index}`, `part${index}`, `named${index}`]
    const isCalled = `${field} in (select value from json_each(:${asValue}))`
    // Only the texts that the index finds are looked into.
    const isNamed = `${isFound('vehicles', `:${asPart}`)} and vehicles.search glob :${asName}`
    conditions[asValue] = `(${isCalled} or ${isName ? '' : `${field} = '' and `}${isNamed})`
    Object.assign(values, { [asValue]: called, [asPart]: find([word]), [asName]: `*${name}*` })
  }
  return { conditions, values }
}
