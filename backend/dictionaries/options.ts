/*
 * Defines the values a car or dealer can have in its fixed-choice fields, with labels in three
 * languages. The keys of each table are the stored values, and the exported types are derived from
 * them, so a new entry widens the type and appears in the config at once. `dictConfig` flattens
 * the tables into option lists for one language.
 */
import type { DictConfig, DictOption } from '../../src/api/dictionaries'
import { texts, type Lang, type Texts } from '../core/texts'

// Records and filters carry the values; screens show the labels.

export const ENERGY = {
  Gasoline: texts('汽油', 'Gasoline', 'Бензин'),
  Diesel: texts('柴油', 'Diesel', 'Дизель'),
  Hybrid: texts('油电混合', 'Hybrid', 'Гибрид'),
  'Plug-in hybrid': texts('插电混动', 'Plug-in hybrid', 'Подключаемый гибрид'),
  'Range extender': texts('增程式', 'Range extender', 'Последовательный гибрид'),
  Electric: texts('纯电动', 'Electric', 'Электро'),
}

/**
 * `ALSO_CALLED` in value-words.ts looks words up by value alone, so a key should not occur in two
 * of the energy, gearbox, drive, body and colour tables.
 */
export const GEARBOX = {
  Automatic: texts('自动', 'Automatic', 'Автомат'),
  'Dual-clutch': texts('双离合', 'Dual-clutch', 'Робот'),
  CVT: texts('无级变速', 'CVT', 'Вариатор'),
  Manual: texts('手动', 'Manual', 'Механика'),
  'Single-speed': texts('单速', 'Single-speed', 'Редуктор'),
}

export const DRIVE = {
  FWD: texts('前驱', 'Front-wheel drive', 'Передний привод'),
  RWD: texts('后驱', 'Rear-wheel drive', 'Задний привод'),
  AWD: texts('四驱', 'All-wheel drive', 'Полный привод'),
}

export const BODY = {
  Sedan: texts('轿车', 'Sedan', 'Седан'),
  Hatchback: texts('两厢车', 'Hatchback', 'Хэтчбек'),
  SUV: texts('SUV', 'SUV', 'Внедорожник'),
  MPV: texts('MPV', 'MPV', 'Минивэн'),
  Coupe: texts('轿跑', 'Coupe', 'Купе'),
  Pickup: texts('皮卡', 'Pickup', 'Пикап'),
  Van: texts('厢式货车', 'Van', 'Фургон'),
}

export const EMISSION = {
  'China 6': texts('国六', 'China 6', 'Китай 6'),
  'China 5': texts('国五', 'China 5', 'Китай 5'),
  'China 4': texts('国四', 'China 4', 'Китай 4'),
  'Zero emission': texts('零排放', 'Zero emission', 'Без выбросов'),
}

/**
 * Keys are not labels: the value stays "Grey" while the English label reads "Gray". Renaming a key
 * would part it from records that already hold it.
 */
export const COLOUR = {
  Black: texts('黑色', 'Black', 'Чёрный'),
  White: texts('白色', 'White', 'Белый'),
  Silver: texts('银色', 'Silver', 'Серебристый'),
  Grey: texts('灰色', 'Gray', 'Серый'),
  Red: texts('红色', 'Red', 'Красный'),
  Blue: texts('蓝色', 'Blue', 'Синий'),
  Green: texts('绿色', 'Green', 'Зелёный'),
  Yellow: texts('黄色', 'Yellow', 'Жёлтый'),
  Orange: texts('橙色', 'Orange', 'Оранжевый'),
  Brown: texts('棕色', 'Brown', 'Коричневый'),
}

/**
 * Shares its labels with COLOUR, so a change there shows in both lists. Beige exists just here and
 * is therefore no member of the `Colour` type.
 */
const INTERIOR = {
  Black: COLOUR.Black,
  Brown: COLOUR.Brown,
  Beige: texts('米色', 'Beige', 'Бежевый'),
  Grey: COLOUR.Grey,
  White: COLOUR.White,
  Red: COLOUR.Red,
}

/**
 * The keys match what the dealers table holds in `dealerType`, where `partner` is the default.
 */
const DEALER_TYPE = {
  self: texts('平台自营', 'Platform-owned', 'Магазин платформы'),
  partner: texts('合作车商', 'Partner dealer', 'Дилер-партнёр'),
}

export type Energy = keyof typeof ENERGY
export type Gearbox = keyof typeof GEARBOX
export type Drive = keyof typeof DRIVE
export type Body = keyof typeof BODY
export type Emission = keyof typeof EMISSION
export type Colour = keyof typeof COLOUR

export function dictConfig(lang: Lang): DictConfig {
  // Options come out in the order the tables are written, which holds as long as no key is a plain
  // whole number, since JavaScript lists those first.
  const options = (labels: Record<string, Texts>): DictOption[] =>
    Object.entries(labels).map(([value, label]) => ({ value, label: label[lang] }))
  return {
    gearboxTypes: options(GEARBOX),
    energyTypes: options(ENERGY),
    emissionStandards: options(EMISSION),
    driveTypes: options(DRIVE),
    bodyStructures: options(BODY),
    colorExteriors: options(COLOUR),
    colorInteriors: options(INTERIOR),
    dealerTypes: options(DEALER_TYPE),
  }
}
