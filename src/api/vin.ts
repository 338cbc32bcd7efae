import { endpoint } from './endpoints'

export interface VinQuery {
  /** 17 characters, in upper case. */
  vin: string
}

/** The reply of the decoding service, with its own field names; the comments tell what is read. */
export interface VinLookupResult {
  vin: string
  matching_mode: number
  is_commercial: number
  is_import: number
  is_rules: number
  cid: string
  brand_name: string
  manufacturer: string
  series_name: string
  /** Name of the model. */
  name: string
  year: string
  img: string
  /** Yuan when above 10000, else units of 10 000 yuan. */
  price: string
  /** The guide price, as `price`. */
  market_price: string
  gearbox: string
  gear_num: string
  gearbox_type: string
  engine_model: string
  driven_type: string
  displacement_ml: string
  displacement: string
  nedczhyh: string
  effluent_standard: string
  scale: string
  /** Body structure. */
  csjg: string
  cms: string
  zws: string
  /** Year, month and perhaps day, separated by dots. */
  market_date: string
  stop_date: string
  length: string
  width: string
  high: string
  wheelbase: string
  trackfront: string
  trackrear: string
  full_weight: string
  full_weight_max: string
  full_weight_zz: string
  front_tyre_size: string
  rear_tyre_size: string
  /** Energy type. */
  rlxs: string
  ryxh: string
  gearbox_number: string
  chassis_number: string
  zdgl: string
  /** Horsepower. */
  zdml: string
  front_brake_type: string
  rear_brake_type: string
  parking_brake_type: string
  qfs: string
  gyfs: string
  body_type: string
  version: string
  model_list: VinCandidate[]
}

export interface VinCandidate {
  cid: string
  brand_name: string
  series_name: string
  name: string
  price: string
}

export interface VinEndpoints {
  'GET /user/dealer/vin/index': { query: VinQuery; reply: VinLookupResult }
}

export const decodeVin = endpoint('GET /user/dealer/vin/index')
