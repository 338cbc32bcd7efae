import { findModel, findSeries } from '../catalogue/catalogue'
import { searchText, type Texts } from '../core/texts'

interface Named {
  title: Texts
  seriesId: number
  modelId: number
  year: number
  vin: string
}

/** The words by which a listing is found; written anew with every change of it. */
export function searchTextOf({ title, seriesId, modelId, year, vin }: Named): string {
  const series = findSeries(seriesId)
  const names = series ? [series.brand.name, series.name] : []
  return searchText(title, ...names, findModel(modelId)?.name ?? '', String(year), vin)
}
