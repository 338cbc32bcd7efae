import { findModel, findSeries } from '../catalogue/catalogue'
import type { Backend } from '../core/backend'
import type { Values } from '../core/database'
import { isFound, textQuery } from '../core/text-index'
import { searchText, type Texts } from '../core/texts'
import { readKeyword, VALUE_FIELDS, type ValueField } from '../dictionaries/value-words'

interface Named {
  title: Texts
  seriesId: number
  modelId: number
  year: number
}

/** The words by which a listing is found; written anew with every change of it. */
export function searchTextOf({ title, seriesId, modelId, year }: Named): string {
  const series = findSeries(seriesId)
  const names = series ? [series.brand.called, series.name] : []
  return searchText(title, ...names, findModel(modelId)?.name ?? '', String(year))
}

/** The name under which the values that a keyword names are bound. */
const calledOf = (field: ValueField) => `${field}Called`

/** What a keyword asks of `vehicles`, each condition under the name that `keywordFilters` gives its value. */
export const keywordConditions: Record<string, string> = {
  ...Object.fromEntries(
    VALUE_FIELDS.map((field) => [
      calledOf(field),
      `${field} in (select value from json_each(:${calledOf(field)}))`,
    ]),
  ),
  found: isFound('vehicles'),
}

export function keywordFilters(backend: Backend, keyword?: string): Values {
  const { names, values } = readKeyword(keyword)
  return {
    ...Object.fromEntries(VALUE_FIELDS.map((field) => [calledOf(field), values[field]])),
    found: textQuery(backend, 'vehicles', names),
  }
}
