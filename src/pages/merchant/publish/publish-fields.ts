import type { DealerVehicleForm } from '@/api/dealer-vehicles'
import type { DictConfig } from '@/api/dictionaries'
import type { MessageKey } from '@/locale/locale'
import { readVin } from './vin-format'

export interface PublishFieldDef {
  labelKey: MessageKey
  /** "digit" takes a decimal; "cascade" shows what is picked for several fields and opens their sheet. */
  kind: 'text' | 'number' | 'digit' | 'textarea' | 'select' | 'date' | 'cascade'
  /** Marked while it is empty; `STEP_REQUIRED_FIELDS` says what a step cannot do without. */
  required?: true
  maxlength?: number
  /** Takes what the field is for out of what was typed or pasted, in place of a limit to that. */
  read?: (text: string) => string
  /** Under the field. */
  hintKey?: MessageKey
  /** What a button beside the label does. */
  actionKey?: MessageKey
  unitKey?: MessageKey
  /** A long unit stands below the number. */
  unitBelow?: true
  /** The list of options that a select offers. */
  dict?: keyof DictConfig
  /** Takes a whole row, also where it is alone. */
  wide?: true
}

/** What a listing is sent with and no field of its own holds: ids, photos and labels. */
type SentOtherwise =
  | 'brandId'
  | 'seriesId'
  | 'modelId'
  | 'coverImage'
  | 'images'
  | 'tagIds'
  | 'highlightIds'
  | 'drivingLicenceUrl'

/** The fields that hold something. */
export type PublishValueKey = Exclude<keyof DealerVehicleForm, SentOtherwise> | BrandKey

/** The two cascades show what others hold. */
export type PublishFieldKey = PublishValueKey | 'brandModel' | 'region'

/** Every field of a car's listing. Prices are typed in units of 10,000 yuan, the mileage in units of 10,000 km. */
export const PUBLISH_FIELDS: Readonly<Record<PublishFieldKey, PublishFieldDef>> = {
  vin: {
    labelKey: 'merchantPublish.vin',
    wide: true,
    kind: 'text',
    required: true,
    read: readVin,
    hintKey: 'merchantPublish.vinHint',
    actionKey: 'merchantPublish.vinScan',
  },
  title: {
    labelKey: 'merchantPublish.titleLabel',
    wide: true,
    kind: 'text',
    required: true,
    maxlength: 35,
  },
  brandModel: { labelKey: 'merchantPublish.model', wide: true, kind: 'cascade', required: true },
  brand: { labelKey: 'merchantPublish.brand', kind: 'select', required: true },
  series: { labelKey: 'merchantPublish.series', kind: 'select', required: true },
  model: { labelKey: 'merchantPublish.modelName', kind: 'select', required: true },
  year: { labelKey: 'vehicleListUsed.filter.year', kind: 'number' },
  mileage: {
    labelKey: 'merchantPublish.mileage',
    kind: 'digit',
    unitKey: 'common.unit.wanKm',
    unitBelow: true,
  },
  price: {
    labelKey: 'merchantPublish.price',
    kind: 'digit',
    required: true,
    unitKey: 'common.unit.wanYuan',
    unitBelow: true,
  },
  suggestedPrice: {
    labelKey: 'merchantPublish.suggestedPrice',
    kind: 'digit',
    unitKey: 'common.unit.wanYuan',
    unitBelow: true,
  },
  energyType: {
    labelKey: 'buyerVehicleListNew.filter.energy',
    kind: 'select',
    required: true,
    dict: 'energyTypes',
  },
  gearboxType: {
    labelKey: 'common.gearbox',
    kind: 'select',
    required: true,
    dict: 'gearboxTypes',
  },
  emissionStandard: { labelKey: 'common.emission', kind: 'select', dict: 'emissionStandards' },
  driveType: { labelKey: 'common.drive', kind: 'select', dict: 'driveTypes' },
  bodyStructure: {
    labelKey: 'buyerVehicleListNew.filter.body',
    kind: 'select',
    dict: 'bodyStructures',
  },
  displacement: {
    labelKey: 'buyerVehicleDetailUsed.infoDisplacement',
    kind: 'digit',
    unitKey: 'common.unit.liter',
  },
  powerHp: {
    labelKey: 'buyerVehicleDetailUsed.infoHorsepower',
    kind: 'number',
    required: true,
    hintKey: 'merchantPublish.powerHpHint',
    unitKey: 'common.unit.hp',
  },
  colorExterior: {
    labelKey: 'buyerVehicleDetailUsed.infoColorOut',
    kind: 'select',
    required: true,
    dict: 'colorExteriors',
  },
  colorInterior: {
    labelKey: 'buyerVehicleDetailUsed.infoColorIn',
    kind: 'select',
    dict: 'colorInteriors',
  },
  transferCount: {
    labelKey: 'buyerVehicleDetailUsed.infoTransferCount',
    kind: 'number',
    unitKey: 'common.unit.times',
  },
  keyCount: {
    labelKey: 'buyerVehicleDetailUsed.infoKeyCount',
    kind: 'number',
    unitKey: 'common.unit.keys',
  },
  regDate: { labelKey: 'merchantPublish.regDate', kind: 'date' },
  manufactureDate: { labelKey: 'merchantPublish.factoryDate', kind: 'date' },
  insuranceDueDate: { labelKey: 'merchantPublish.insuranceDue', kind: 'date' },
  region: {
    labelKey: 'common.region',
    wide: true,
    kind: 'cascade',
    required: true,
    hintKey: 'merchantPublish.regionHint',
  },
  countryCode: { labelKey: 'merchantPublish.regionCountry', kind: 'select', required: true },
  provinceCode: { labelKey: 'merchantPublish.regionProvince', kind: 'select', required: true },
  cityCode: { labelKey: 'merchantPublish.regionCity', kind: 'select', required: true },
  districtCode: { labelKey: 'merchantPublish.regionDistrict', kind: 'select' },
  description: { labelKey: 'merchantPublish.description', wide: true, kind: 'textarea' },
}

/** Fields side by side. */
export type PublishRow = readonly PublishFieldKey[]

export const BASIC_ROWS: readonly PublishRow[] = [
  ['vin'],
  ['title'],
  ['brandModel'],
  ['year', 'mileage'],
  ['price', 'suggestedPrice'],
]
export const PARAM_ROWS: readonly PublishRow[] = [
  ['energyType', 'gearboxType'],
  ['emissionStandard', 'driveType'],
  ['bodyStructure', 'displacement'],
  ['powerHp', 'colorExterior'],
  ['colorInterior', 'transferCount'],
  ['keyCount'],
]
export const DETAIL_ROWS: readonly PublishRow[] = [
  ['regDate', 'manufactureDate'],
  ['insuranceDueDate'],
  ['region'],
  ['description'],
]

/** The fields behind the two cascades: what can be picked depends on the one before. */
export const BRAND_CHAIN_FIELDS = ['brand', 'series', 'model'] as const
export const REGION_CHAIN_FIELDS = [
  'countryCode',
  'provinceCode',
  'cityCode',
  'districtCode',
] as const

export type BrandKey = (typeof BRAND_CHAIN_FIELDS)[number]
export type RegionKey = (typeof REGION_CHAIN_FIELDS)[number]

/** The field in which one is seen, which for those of a chain is that of the whole chain. */
export function shownField(key: string): string {
  if (BRAND_CHAIN_FIELDS.some((field) => field === key)) return 'brandModel'
  return REGION_CHAIN_FIELDS.some((field) => field === key) ? 'region' : key
}

export const PUBLISH_STEPS = [
  { key: 'basic', labelKey: 'merchantPublish.step.basic', rows: BASIC_ROWS },
  { key: 'param', labelKey: 'merchantPublish.step.param', rows: PARAM_ROWS },
  { key: 'detail', labelKey: 'merchantPublish.step.detail', rows: DETAIL_ROWS },
  { key: 'media', labelKey: 'merchantPublish.step.media', rows: [] },
] as const

const TYPED_KINDS: readonly PublishFieldDef['kind'][] = ['text', 'number', 'digit']

/** Where the keyboard's "next" key leads: to the next field of the step in which one types a line. */
export function nextTypedField(field: PublishFieldKey): PublishFieldKey | undefined {
  const fields = PUBLISH_STEPS.map(({ rows }) => rows.flat()).find((row) => row.includes(field))
  return fields
    ?.slice(fields.indexOf(field) + 1)
    .find((key) => TYPED_KINDS.includes(PUBLISH_FIELDS[key].kind))
}

/** Labels that the merchant sets on a car. */
export interface PublishChipGroup {
  key: 'tags' | 'highlights'
  labelKey: MessageKey
  /** 0 for as many as he likes. */
  limit: number
}

export const PUBLISH_CHIP_GROUPS: readonly PublishChipGroup[] = [
  { key: 'tags', labelKey: 'merchantPublish.tags', limit: 5 },
  { key: 'highlights', labelKey: 'merchantPublish.highlights', limit: 0 },
]
