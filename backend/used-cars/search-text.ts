import { findModel, findSeries } from '../catalogue/catalogue'
import { codeText } from '../core/text-index'
import { searchText, type Texts } from '../core/texts'
import { valueWords } from '../dictionaries/value-words'

interface Searched {
  title: Texts
  seriesId: number
  modelId: number
  year: number
  vin: string
  energyType: string
  gearboxType: string
  driveType?: string
  bodyStructure?: string
  colorExterior?: string
}

/** The columns by which a listing is found; written anew with every change of it. */
export function searchColumns(car: Searched): { search: string; codes: string } {
  const series = findSeries(car.seriesId)
  const names = series ? [series.brand.called, series.name] : []
  const model = findModel(car.modelId)?.name ?? ''
  const { driveType = '', bodyStructure = '', colorExterior = '' } = car
  const values = valueWords([
    car.energyType,
    car.gearboxType,
    driveType,
    bodyStructure,
    colorExterior,
  ])
  return {
    search: searchText(car.title, ...names, model, String(car.year), values.search),
    codes: `${codeText(car.vin)} ${values.codes}`,
  }
}
