import { soundOf, wordsOf } from '../core/spelling'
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
  SUV: '越野车 crossover джип',
  MPV: '商务车 面包车 minivan',
  Pickup: 'pick-up truck',
  Silver: 'серебряный',
  Blue: 'голубой',
}

const isChinese = (word: string) => /^\p{Script=Han}+$/u.test(word)

/** What a Russian word changes with its case, gender and number, and the "s" of several things. */
const ENDING = /(?<=...)([aeiou]+([hjmv]|mi|go|mu)?|es)$|(?<=..)s$/

/** A word as values are compared by it: "all-wheel" is two, "белая" and "belyi" are the same as "белый". */
const rootsOf = (word: string) =>
  isChinese(word) ? [word] : word.split('-').map((part) => soundOf(part).replace(ENDING, ''))

const CALLED = (Object.keys(VALUES) as ValueField[]).flatMap((field) =>
  Object.entries<Texts>(VALUES[field]).map(([value, labels]) => {
    const words = wordsOf([value, ...Object.values(labels), ALSO_CALLED[value as Value]].join(' '))
    return { field, value, words, roots: new Set(words.flatMap(rootsOf)) }
  }),
)

const NO_NAMES = new Set(wordsOf(Object.values(ALSO_CALLED).join(' ')).flatMap(rootsOf))

/** Small words, what asks for cars and prices, and what every car is or has. */
const NOTHING = wordsOf(
  `a an the and or of to in on at by with from for about if so i im id am me my we us our you your it its this that
   these there here is are was do does did can could would will have has had got get give any some who what which where
   when how much more very just only also still now come please hi hello want need like tell send buy buying order sell
   selling sale online show see find price cost offer list ship best top good nice stock car auto automobile vehicle
   brand used second hand left new big small full fully option specs transmission gearbox engine mileage low color
   colour condition year family seater china chinese
   а и или но же ли бы то нибудь вот у с со в во на из от до по под для без за о я мы вы мне меня мой себе нам нас вам
   вас ваш кто кого это этот такой что какой как где когда есть быть был будет могу могли может можете можно дать дайте
   еще уже все сейчас только очень самый привет здравствуйте доброе утро день пожалуйста цена прайс сколько почем машина
   тачка авто автомобиль марка вариант подержанный б/у бу пробег новый большой коробка передач двигатель комплектация
   левый руль цвет состояние год семья семейный китай китайский
   的 了 吗 呢 吧 啊 是 有 没 得 在 还 和 我 你 您 们 这 那 里 个 这款 哪款 辆 台 一个 一款 一辆 一台 一下 哪 些 什么 怎么 样 可以 能 不 最
   好 请 请问 现在 想 要 买 到 需要 求 购 卖 看 找 帮 给 推荐 了解 咨询 多少 钱 价 价格 报价 便宜 点 货 现车 出口 车 汽车 车型 二手 新 准新
   变速箱 家用`,
)

const SAYS_NOTHING = new Set(NOTHING.flatMap(rootsOf))

/** How words begin that ask for cars, too: "прода" is "продаёте", "продажа" and "prodam". */
const ASKING = `look search interes avail afford reliab deliver import export quot cheap
  хоч хоте хотим нужн нужен ищ иска найт найд купи купл покуп приобр планир заказ привез достав прода покаж показ подбер
  подобр посмотр присматр посовет подска предл стои обойд возмож бюджет надеж дешев недорог лучш хорош налич`
const ASKS = new RegExp(`^(${ASKING.split(/\s+/).map(soundOf).join('|')})`)

/** All words that are known here. */
export const VALUE_WORDS = [...CALLED.flatMap(({ words }) => words), ...NOTHING]

/** A word finds what has one of the `values` there, and also what it is a name of, as in "Black Edition". */
export interface CalledValues {
  field: ValueField
  values: string[]
  /** Finds the name in a text with a blank before it, for `glob` and RegExp alike; none for what `ALSO_CALLED` lists. */
  name?: string
}

/** In a name, a word has to begin with it: "red" is no part of "registered". Chinese has no blanks. */
const namePattern = (word: string) => (isChinese(word) ? word : `[^a-zа-я]${word}`)

/** A word of Chinese begins a longer one. Others stand for themselves: "auto" is a brand's name and no gearbox. */
export function valuesCalled(word: string): CalledValues | undefined {
  const roots = rootsOf(word)
  const called = CALLED.filter((value) =>
    isChinese(word)
      ? value.words.some((name) => name.startsWith(word))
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
  rootsOf(word).every((root) => SAYS_NOTHING.has(root)) || ASKS.test(soundOf(word))
