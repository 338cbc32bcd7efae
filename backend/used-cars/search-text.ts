import { findModel, findSeries } from '../catalogue/catalogue'
import { searchText, type Texts } from '../core/texts'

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

/** A VIN is found by its beginning, or by six characters of it: shorter ones are names of models, as "H9". */
const isInVin = `
  (instr(lower(vin), value) = 1 or (length(value) > 5 and instr(lower(vin), value)))`

/** Lets the listings pass that all the :words describe. */
export const fitsWords = `
  not exists (select 1 from json_each(:words)
    where not instr(vehicles.search, value) and not ${isInVin})`
