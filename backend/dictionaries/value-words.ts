import { wordsOf } from '../core/spelling'
import type { Texts } from '../core/texts'
import { BODY, COLOUR, DRIVE, ENERGY, GEARBOX } from './options'

/** What cars are searched for besides their names. */
const VALUES = {
  energyType: ENERGY,
  gearboxType: GEARBOX,
  driveType: DRIVE,
  bodyStructure: BODY,
  colorExterior: COLOUR,
}

export type ValueField = keyof typeof VALUES
type Value = { [Field in ValueField]: keyof (typeof VALUES)[Field] }[ValueField]

/** What people also call a value, besides its name and its labels. */
const ALSO_CALLED: Partial<Record<Value, string>> = {
  Gasoline: '燃油 petrol gas бензиновый',
  Diesel: '燃油 дизельный',
  Hybrid: '混动 油电混动 双擎 hybrid hev гибрид гибридный',
  'Plug-in hybrid': '新能源 混动 插混 hybrid plugin phev гибрид гибридный',
  'Range extender': '新能源 混动 增程 hybrid erev гибрид гибридный',
  Electric: '新能源 电动 纯电 电车 ev bev электромобиль электрический электрокар',
  Automatic: '自动挡 自动档 автоматический акпп',
  Manual: '手动挡 手动档 механический мкпп',
  FWD: 'fwd переднеприводный',
  RWD: 'rwd заднеприводный',
  AWD: 'awd 4wd 4x4 four полноприводный',
  SUV: '越野车 crossover кроссовер джип',
  MPV: '商务车 面包车 minivan минивен',
  Hatchback: 'хетчбек хетчбэк хэтчбэк',
  Pickup: 'pick-up truck',
  Silver: 'серебряный',
  Blue: 'голубой',
}

const isChinese = (word: string) => /^\p{Script=Han}{2,}$/u.test(word)

/** What a Russian word changes with its case, gender and number, and the "s" of several things. */
const ENDING =
  /(?<=[а-я]{3})([ыия]ми|ами|[ое]го|[ое]му|[ая]я|[ую]ю|[оеыи]й|[оеыи]е|[оеыи]м|[ыи]х|[ая]м|[ая]х|[ое]в|[аеиоуыьюя])$|(?<=[a-z]{2})s$/

/** A word as values are compared by it: "all-wheel" is two, "белая" the same as "белый". */
const rootsOf = (word: string) => word.split('-').map((part) => part.replace(ENDING, ''))

const CALLED = (Object.keys(VALUES) as ValueField[]).flatMap((field) =>
  Object.entries<Texts>(VALUES[field]).map(([value, labels]) => {
    const words = wordsOf([value, ...Object.values(labels), ALSO_CALLED[value as Value]].join(' '))
    return { field, value, words, roots: new Set(words.flatMap(rootsOf)) }
  }),
)

const NO_NAMES = new Set(wordsOf(Object.values(ALSO_CALLED).join(' ')).flatMap(rootsOf))

/** What every car is or has, what leads to a value ("full electric", "на автомате"), and what asks for cars and prices. */
const NOTHING = wordsOf(
  `汽车 车 二手 二手车 新车 准新车 变速箱
   有没有 有没得 想买 我想买 我要买 一辆 一台 多少钱 价格 报价 便宜 便宜点
   car vehicle used new full fully transmission gearbox with in
   i want to buy need a for sale how much is price cost cheap from china chinese
   машина авто автомобиль подержанный б/у бу с пробегом новый коробка передач на цвет
   хочу купить куплю нужен нужна продажа сколько стоит цена стоимость недорого недорогой дешево
   в из китай китая китае китайский`,
)

const SAYS_NOTHING = new Set(NOTHING.flatMap(rootsOf))

/** Chinese has no blanks: "白色丰田" is two words. "柴油车" and "柴油的" say no more than "柴油". */
const IN_CHINESE = new RegExp(
  `(${[...CALLED.flatMap(({ words }) => words), ...NOTHING]
    .filter(isChinese)
    .sort((a, b) => b.length - a.length)
    .join('|')})(?:汽?车)?的?`,
  'g',
)

/** Parts the words for values and those that say nothing from what stands beside them in Chinese. */
export const partValues = (keyword: string): string => keyword.replace(IN_CHINESE, ' $1 ')

/** A word finds what has one of the `values` there, and also what it is a name of, as in "Black Edition". */
export interface CalledValues {
  field: ValueField
  values: string[]
  /** Finds the name in a text with a blank before it, for `glob` and RegExp alike; none for what `ALSO_CALLED` lists. */
  name?: string
}

/** In a name, a word has to begin with it: "red" is no part of "registered". Chinese has no blanks. */
const namePattern = (word: string) => (isChinese(word) ? word : `[^a-zа-я]${word}`)

/** A word of Chinese is found in a longer one. Others stand for themselves: "auto" is a brand's name and no gearbox. */
export function valuesCalled(word: string): CalledValues | undefined {
  const roots = rootsOf(word)
  const called = CALLED.filter((value) =>
    isChinese(word)
      ? value.words.some((name) => name.includes(word))
      : roots.every((root) => value.roots.has(root)),
  )
  if (!called.length) return undefined
  return {
    field: called[0]!.field,
    values: called.map(({ value }) => value),
    name: roots.every((root) => NO_NAMES.has(root)) ? undefined : namePattern(word),
  }
}

export const saysNothing = (word: string): boolean =>
  rootsOf(word).every((root) => SAYS_NOTHING.has(root))
