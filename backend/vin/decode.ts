/*
 * Answers a VIN lookup from the catalogue, in the shape of a decoding service whose unknown fields
 * are empty. decodeVin refuses a VIN with a wrong form or check digit, then lets readVin find the
 * car and fills in as much as that gives: nothing but the VIN, the names of brand and series, or
 * the whole model. Each answer starts as a copy of NOTHING, so the fields are complete in all
 * three cases.
 */
import type { VinLookupResult } from '../../src/api/vin'
import { refusal } from '../core/failures'
import type { Call } from '../core/route'
import { BODY, DRIVE, EMISSION, ENERGY, GEARBOX } from '../dictionaries/options'
import { emissionOf } from '../used-cars/ageing'
import { isVin, readVin } from '../used-cars/vin'

/** What the decoding service answers when it knows nothing. */
const NOTHING: VinLookupResult = {
  vin: '',
  matching_mode: 0,
  is_commercial: 0,
  is_import: 0,
  is_rules: 0,
  cid: '',
  brand_name: '',
  manufacturer: '',
  series_name: '',
  name: '',
  year: '',
  img: '',
  price: '',
  market_price: '',
  gearbox: '',
  gear_num: '',
  gearbox_type: '',
  engine_model: '',
  driven_type: '',
  displacement_ml: '',
  displacement: '',
  nedczhyh: '',
  effluent_standard: '',
  scale: '',
  csjg: '',
  cms: '',
  zws: '',
  market_date: '',
  stop_date: '',
  length: '',
  width: '',
  high: '',
  wheelbase: '',
  trackfront: '',
  trackrear: '',
  full_weight: '',
  full_weight_max: '',
  full_weight_zz: '',
  front_tyre_size: '',
  rear_tyre_size: '',
  rlxs: '',
  ryxh: '',
  gearbox_number: '',
  chassis_number: '',
  zdgl: '',
  zdml: '',
  front_brake_type: '',
  rear_brake_type: '',
  parking_brake_type: '',
  qfs: '',
  gyfs: '',
  body_type: '',
  version: '',
  model_list: [],
}

/**
 * 259 800 yuan become "25.98".
 */
const inTenThousands = (yuan: number) => (yuan / 10_000).toFixed(2)

/** Looks a VIN up; its names and labels are those that the caller's form offers. */
export function decodeVin({ lang }: Call, vin: string): VinLookupResult {
  // Only capital letters pass, so the caller has to convert the text first.
  if (!isVin(vin))
    throw refusal(
      '车架号校验未通过，请核对行驶证',
      'This VIN fails its check digit. Please compare it with the licence',
      'Контрольная цифра VIN не сходится. Сверьте номер с документом',
    )
  const car = readVin(vin)
  // A valid VIN of an unknown maker is no error: the form gets its VIN back with the rest empty.
  if (!car) return { ...NOTHING, vin }
  const { series, model, year } = car
  const names = {
    brand_name: series.brand.name[lang],
    manufacturer: series.brand.name[lang],
    series_name: series.name[lang],
  }
  // The series is known but the trim is not, as with the letter Z of vinOfSeries. The year is left
  // empty here too.
  if (!model) return { ...NOTHING, ...names, vin }
  const { displacement, guidePrice } = model
  // The order is fixed by series.size: length, width, height, wheelbase.
  const [length, width, height, wheelbase] = series.size.map(String)
  return {
    ...NOTHING,
    ...names,
    vin,
    cid: String(model.id),
    name: model.name[lang],
    year: String(year),
    // What it is worth is for its dealer to say: a price that he never named would be published with the rest.
    price: '',
    market_price: inTenThousands(guidePrice),
    gearbox: GEARBOX[model.gearboxType][lang],
    driven_type: DRIVE[model.driveType][lang],
    displacement,
    effluent_standard: EMISSION[emissionOf(model, year)][lang],
    csjg: BODY[model.bodyStructure][lang],
    // A model year comes out in spring.
    market_date: `${year}.03`,
    length: length!,
    width: width!,
    high: height!,
    wheelbase: wheelbase!,
    rlxs: ENERGY[model.energyType][lang],
    zdml: String(model.powerHp),
  }
}
