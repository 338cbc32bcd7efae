import { findModel } from '../catalogue/catalogue'
import type { Backend } from '../core/backend'
import type { Values } from '../core/database'
import { inTitles, titleText, wordSet } from '../core/spelling'
import { findsMoreThan, isFound, textQuery } from '../core/text-index'
import type { Texts } from '../core/texts'
import { readKeyword } from '../dictionaries/value-words'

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
  const find = (wanted: string[]) => textQuery(backend, 'vehicles', wanted, inTitles)
  const names = words.filter(({ standsFor }) => !standsFor).map(({ word }) => word)
  const found = find(names)
  // The "+" lets SQLite go through the index of an order, which holds all that lists ask for, in place of reading each car.
  const order = found && findsMoreThan(backend, 'vehicles', FEW, found) ? '+' : ''
  const conditions: Record<string, string> = { found: `${order}${isFound('vehicles')}` }
  const values: Values = { found }
  for (const [index, { word, standsFor }] of words.entries()) {
    if (!standsFor) continue
    const { field, values: called, name } = standsFor
    const [asValue, asPart, asName] = [`called${index}`, `part${index}`, `named${index}`]
    const isCalled = `${field} in (select value from json_each(:${asValue}))`
    conditions[asValue] = isCalled
    values[asValue] = called
    if (!name) continue
    // Only the texts that the index finds are looked into.
    const isNamed = `${isFound('vehicles', `:${asPart}`)} and ' ' || vehicles.search glob :${asName}`
    conditions[asValue] = `(${isCalled} or ${isNamed})`
    Object.assign(values, { [asPart]: find([word]), [asName]: `*${name}*` })
  }
  return { conditions, values }
}
