/*
 * Works out the configuration table of a model from its guide price, energy type, body and a few
 * figures. Each group has a function that turns a model into rows with texts in three languages;
 * configurationOf runs them in the order of GROUPS, picks one language and makes each value a
 * string. highlightsOf then reads the Chinese table back and matches its row names with tag names,
 * so renaming a Chinese row here can lose a highlight.
 */
import type { ConfigGroup } from '../../src/api/vehicles'
import { texts, type Lang, type Texts } from '../core/texts'
import { BODY, DRIVE, ENERGY, GEARBOX } from '../dictionaries/options'
import { dictTags } from '../dictionaries/tags'
import type { Model } from './catalogue'

/**
 * A value given as Texts is translated, while a plain string or number looks the same in each
 * language.
 */
type Row = [name: Texts, value: Texts | string | number]

/**
 * highlightsOf knows a fitted item by the Chinese text of this value, so a row can only become a
 * highlight if it uses YES, directly or through has.
 */
const YES = texts('标配', 'Standard', 'Есть')
/** What a table leaves out. */
const NONE = '-'

/**
 * Both bounds are inclusive, and what is top is also rich.
 */
const isRich = ({ guidePrice }: Model) => guidePrice >= 150_000
const isTop = ({ guidePrice }: Model) => guidePrice >= 250_000
const has = (fitted: boolean) => (fitted ? YES : NONE)

/**
 * Takes the unit first and the value later: mm(2700) reads "2700 mm" in English and "2700 мм" in
 * Russian.
 */
const unit = (zh: string, en: string, ru: string) => (value: string | number) =>
  texts(`${value} ${zh}`, `${value} ${en}`, `${value} ${ru}`)
const mm = unit('mm', 'mm', 'мм')
const hp = unit('马力', 'hp', 'л. с.')
const litres = unit('升', 'L', 'л')
const km = unit('km', 'km', 'км')

/**
 * The size of a series is read by position: length, width, height, then wheelbase.
 */
const basics = ({ series, bodyStructure, energyType, gearboxType }: Model): Row[] => {
  const [length, width, height, wheelbase] = series.size
  return [
    [texts('能源类型', 'Energy type', 'Тип двигателя'), ENERGY[energyType]],
    [texts('变速箱', 'Gearbox', 'Коробка передач'), GEARBOX[gearboxType]],
    [texts('车身结构', 'Body style', 'Кузов'), BODY[bodyStructure]],
    [texts('座位数', 'Seats', 'Мест'), series.seats],
    [
      texts('长×宽×高', 'Length × width × height', 'Длина × ширина × высота'),
      mm(`${length} × ${width} × ${height}`),
    ],
    [texts('轴距', 'Wheelbase', 'Колёсная база'), mm(wheelbase)],
  ]
}

/** Cars with a plug have it in their name. */
function electricRange(name: string): Row[1] {
  // The first whole number followed by one blank and "km" counts: a name with "550 km" gives
  // "550", and a name without such a part gives the dash.
  const distance = /(\d+) km/.exec(name)?.[1]
  return distance ? km(distance) : NONE
}

/**
 * Displacement is a string, and exactly '0' means there is no engine size to show. Torque is
 * derived from power: 200 hp gives 310 N·m.
 */
const power = ({ displacement, powerHp, name, energyType }: Model): Row[] => [
  [
    texts('排量', 'Displacement', 'Объём двигателя'),
    displacement === '0' ? NONE : litres(displacement),
  ],
  [texts('最大功率', 'Power', 'Мощность'), hp(powerHp)],
  [
    texts('最大扭矩', 'Torque', 'Крутящий момент'),
    unit('N·m', 'N·m', 'Н·м')(Math.round(powerHp * 1.55)),
  ],
  [texts('续航里程', 'Electric range', 'Запас хода на электротяге'), electricRange(name.en)],
  [
    texts('快充时间', 'Fast charging', 'Быстрая зарядка'),
    energyType === 'Electric' ? texts('30 分钟', '30 min', '30 мин') : NONE,
  ],
]

/**
 * The equipment grows with the price: at 200,000 a car has MacPherson struts in front and a
 * multi-link rear axle, at 250,000 double wishbones, and from 330,000 air suspension too.
 */
const chassis = (model: Model): Row[] => [
  [texts('驱动方式', 'Drive', 'Привод'), DRIVE[model.driveType]],
  [
    texts('前悬架', 'Front suspension', 'Передняя подвеска'),
    isTop(model)
      ? texts('双叉臂', 'Double wishbone', 'Двухрычажная')
      : texts('麦弗逊', 'MacPherson', 'МакФерсон'),
  ],
  [
    texts('后悬架', 'Rear suspension', 'Задняя подвеска'),
    isRich(model)
      ? texts('多连杆', 'Multi-link', 'Многорычажная')
      : texts('扭力梁', 'Torsion beam', 'Балка'),
  ],
  [texts('空气悬架', 'Air suspension', 'Пневмоподвеска'), has(model.guidePrice >= 330_000)],
]

/**
 * isTop has to be asked before isRich, since a top model passes both: 300,000 gives 9 airbags,
 * 200,000 gives 7 and 100,000 gives 6.
 */
const safety = (model: Model): Row[] => [
  [texts('气囊', 'Airbags', 'Подушки безопасности'), isTop(model) ? 9 : isRich(model) ? 7 : 6],
  [texts('车身稳定系统', 'Stability control', 'Система стабилизации'), YES],
  [
    texts('自动紧急制动', 'Emergency braking', 'Экстренное торможение'),
    has(model.guidePrice >= 100_000),
  ],
  [texts('360° 影像', '360° camera', 'Камера 360°'), has(isRich(model))],
]

/**
 * A pickup goes without the panoramic roof at any price.
 */
const comfort = (model: Model): Row[] => [
  [texts('自适应巡航', 'Adaptive cruise', 'Адаптивный круиз'), has(isRich(model))],
  [texts('座椅加热', 'Heated seats', 'Подогрев сидений'), has(isRich(model))],
  [texts('座椅通风', 'Ventilated seats', 'Вентиляция сидений'), has(isTop(model))],
  [
    texts('全景天窗', 'Panoramic roof', 'Панорамная крыша'),
    has(isRich(model) && model.bodyStructure !== 'Pickup'),
  ],
  [texts('抬头显示', 'Head-up display', 'Проекционный дисплей'), has(isTop(model))],
  [texts('自动空调', 'Automatic climate control', 'Климат-контроль'), YES],
]

const GROUPS: [type: ConfigGroup['type'], name: Texts, rows: (model: Model) => Row[]][] = [
  ['param', texts('基本参数', 'Basics', 'Основное'), basics],
  ['param', texts('动力', 'Power', 'Силовая установка'), power],
  ['param', texts('底盘', 'Chassis', 'Шасси'), chassis],
  ['config', texts('安全配置', 'Safety', 'Безопасность'), safety],
  ['config', texts('舒适配置', 'Comfort', 'Комфорт'), comfort],
]

/** The configuration table of a model. */
export const configurationOf = (model: Model, lang: Lang): ConfigGroup[] =>
  GROUPS.map(([type, groupName, rows]) => ({
    type,
    groupName: groupName[lang],
    items: rows(model).map(([name, value]) => ({
      name: name[lang],
      value: typeof value === 'object' ? value[lang] : String(value),
    })),
  }))

/** The tags of what stands in a model's table and buyers look for. */
export function highlightsOf(model: Model): number[] {
  // The table is read in Chinese whatever the reader's language, because the tags below are looked
  // up by Chinese names too. Rows with a figure, such as the airbags, drop out here.
  const fitted = configurationOf(model, 'zh')
    .flatMap(({ items }) => items)
    .filter(({ value }) => value === YES.zh)
    .map(({ name }) => name)
  // The ids come in the order of the dictionary, not of the table, and a fitted item without a tag
  // of the same name is left out.
  return dictTags('zh', 'highlight_config')
    .filter(({ name }) => fitted.includes(name))
    .map(({ id }) => id)
}
