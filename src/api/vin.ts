import { endpoint } from './endpoints'

export interface VinQuery {
  /** 17 characters, in upper case. */
  vin: string
}

export const VinCandidate = {
  cid: '',
  brand_name: '',
  series_name: '',
  name: '',
  price: '',
}
export type VinCandidate = typeof VinCandidate

/** The reply of the decoding service, with its own field names; the comments tell what is read. */
export const VinLookupResult = {
  vin: '',
  matching_mode: 0,
  is_commercial: 0,
  is_import: 0,
  is_rules: 0,
  cid: '',
  brand_name: '',
  manufacturer: '',
  series_name: '',
  /** Name of the model. */
  name: '',
  year: '',
  img: '',
  /** Yuan when above 10000, else units of 10 000 yuan. */
  price: '',
  /** The guide price, as `price`. */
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
  /** Body structure. */
  csjg: '',
  cms: '',
  zws: '',
  /** Year, month and perhaps day, separated by dots. */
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
  /** Energy type. */
  rlxs: '',
  ryxh: '',
  gearbox_number: '',
  chassis_number: '',
  zdgl: '',
  /** Horsepower. */
  zdml: '',
  front_brake_type: '',
  rear_brake_type: '',
  parking_brake_type: '',
  qfs: '',
  gyfs: '',
  body_type: '',
  version: '',
  model_list: [VinCandidate],
}
export type VinLookupResult = typeof VinLookupResult

export interface VinEndpoints {
  'GET /user/dealer/vin/index': { query: VinQuery; reply: VinLookupResult }
}

export const decodeVin = endpoint('GET /user/dealer/vin/index', VinLookupResult)
