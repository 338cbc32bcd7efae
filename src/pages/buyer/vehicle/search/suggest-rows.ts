import type { SuggestResponse, SuggestVehicle } from '@/api/search'
import { translate, type MessageKey } from '@/locale/locale'

/** One thing that may be meant by what is typed. */
export interface SuggestRow {
  key: string
  kind: 'brand' | 'series' | 'model' | 'vehicle'
  name: string
  /** What a tap does: search for the name, or open the vehicle. */
  target: 'keywords' | 'newCar' | 'usedCar'
  /** Of a vehicle. */
  id: number
  /** The logo of a brand or the cover of a vehicle, as the record holds it. */
  picture: string
  /** New or used, of a vehicle. */
  typeTagText: string
  pillText: string
}

const MOST_OF_A_KIND = 5

const WORD_PILLS = {
  brand: 'common.filter.brand',
  series: 'buyerVehicleSearch.suggestSeries',
  model: 'buyerVehicleSearch.suggestModel',
} as const satisfies Record<string, MessageKey>

const wordRow = (
  kind: keyof typeof WORD_PILLS,
  { id, name, logo = '' }: { id: number; name: string; logo?: string },
): SuggestRow => ({
  key: `${kind[0]}${id}`,
  kind,
  name,
  target: 'keywords',
  id: 0,
  picture: logo,
  typeTagText: '',
  pillText: translate(WORD_PILLS[kind]),
})

function vehicleRow({ type, id, title, coverImage }: SuggestVehicle): SuggestRow {
  const isNew = type === 'newCar'
  return {
    // A new and a used car may have the same id.
    key: `${isNew ? 'n' : 'v'}${id}`,
    kind: 'vehicle',
    name: title,
    id,
    picture: coverImage,
    target: isNew ? 'newCar' : 'usedCar',
    typeTagText: translate(isNew ? 'home.tag.new' : 'home.tag.used'),
    pillText: translate('buyerVehicleSearch.suggestVehicle'),
  }
}

/** The first few of each kind: words to search for, then vehicles. */
export function buildSuggestRows(reply: SuggestResponse): SuggestRow[] {
  const first = <Entry>(entries: readonly Entry[]) => entries.slice(0, MOST_OF_A_KIND)
  return [
    ...first(reply.brands).map((brand) => wordRow('brand', brand)),
    ...first(reply.series).map((series) => wordRow('series', series)),
    ...first(reply.models).map((model) => wordRow('model', model)),
    ...first(reply.vehicles).map(vehicleRow),
  ]
}
