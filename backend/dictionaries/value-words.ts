import { inLatinLetters, rootOf, wordsOf } from '../core/spelling'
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

/** A word as values are compared by it: "all-wheel" is two. */
const rootsOf = (word: string) => (isChinese(word) ? [word] : word.split('-').map(rootOf))

const CALLED = (Object.keys(VALUES) as ValueField[]).flatMap((field) =>
  Object.entries<Texts>(VALUES[field]).map(([value, labels]) => {
    const words = wordsOf([value, ...Object.values(labels), ALSO_CALLED[value as Value]].join(' '))
    return { field, value, words, roots: new Set(words.flatMap(rootsOf)) }
  }),
)

const NO_NAMES = new Set(wordsOf(Object.values(ALSO_CALLED).join(' ')).flatMap(rootsOf))

/** Small words, what asks for cars and prices, where cars should go, and what every car is or has. */
const NOTHING = wordsOf(
  `a an the and or of to in on at by with without from for about around under within than as if so but no i
   im id am me my we us our you your it its they them this that these those there here is are was be do does did can
   could would should will may must have has had got get give take let any anyone anything some something every other
   who what whats which where when why how much more most very too just only also even still now today soon come
   please pls thanks thank hi hello hey dear want need like tell know help send buy buying buyer order sell
   selling seller sale online show see view find price cost budget usd dollar aed offer deal discount list ship shipping best top good
   nice perfect clean stock car auto automobile vehicle brand used second hand left new big small full fully
   option specs transmission gearbox engine mileage km low high color colour light dark condition year family taxi seater
   china chinese
   а и или но же ли бы то ну да не ни нибудь вот примерно около у с со в во на из от до по под для без за о об при между
   после я мы вы ты он она они меня мне мной мой себе свой нам нас наш вам вас ваш твой его ее их им кто кого чей это
   этот тот такой что чтобы чего чем как какой который где куда откуда когда почему если есть быть был будет буду могу
   могли может можете можно дать дай дайте давай скинь скиньте пришлите скажи скажите напишите помогите еще уже все весь
   сейчас сегодня срочно скоро только тоже очень самый более много мало больше меньше привет здравствуйте добрый доброе
   утро день вечер спасибо пожалуйста цена ценник прайс стоимость сколько почем деньги доллар рубль тенге сом сум кредит рассрочка машина тачка авто
   автомобиль марка вариант подержанный б/у бу битый пробег км новый свежий большой маленький коробка передач
   двигатель мотор комплектация левый руль цвет темный светлый состояние год семья семейный семиместный такси город китай китайский
   россия москва казахстан алматы астана кыргызстан киргизия бишкек узбекистан ташкент грузия тбилиси дубай
   russia moscow georgia uae saudi
   бар ма ме керек канша канча bormi narxi qancha
   的 了 吗 呢 吧 啊 呀 嘛 是 有 没 得 在 还 和 或 或者 跟 也 都 就 很 给 我 你 您 们 这 那 里 个 这款 哪款 辆 台 一个 一款 一辆 一台 一下 哪 些
   什么 怎么 样 可以 能 会 不 最 好 请 请问 你好 您好 老板 谢谢 麻烦 现在 想 要 买 到 需要 求 购 收 卖 看 找 帮 推荐 介绍 了解 咨询 知道 多少 钱 价 价格
   报价 预算 以内 以下 左右 便宜 优惠 性价比 点 货 现车 库存 出口 发 运 车 汽车 车型 车源 车况 二手 新 准新 一手 低 里程 公里 七座 变速箱 家用 代步 国产 中国 俄罗斯
   莫斯科 哈萨克斯坦 阿拉木图 吉尔吉斯斯坦 乌兹别克斯坦 格鲁吉亚 迪拜`,
)

const SAYS_NOTHING = new Set(NOTHING.flatMap(rootsOf))

/** How words begin that ask for cars, too: "прода" is "продаёте", "продажа" and "prodam". */
const ASKING = `look search interes avail afford reliab deliver import export quot cheap
  хоч хоте хотим нужн нужен ищ иска найт найд купи купл покуп приобр планир заказ привез достав прода покаж показ подбер
  подобр посмотр присматр посовет подска предл стои обойд возмож бюджет надеж дешев дорог недорог лучш хорош налич`
const ASKS = new RegExp(`^(${ASKING.split(/\s+/).map(inLatinLetters).join('|')})`)

/** All words that are known here. */
export const VALUE_WORDS = [...CALLED.flatMap(({ words }) => words), ...NOTHING]

/** A word finds what has one of the `values` there, and also what it is a name of, as in "Black Edition". */
export interface CalledValues {
  field: ValueField
  values: string[]
  /** Finds the word in a text with a blank before it, for `glob` and RegExp alike. */
  name: string
  /** What `ALSO_CALLED` lists is no name: titles tell it of cars only that have no value there. */
  isName: boolean
}

/** In a name, a word has to begin with it: "red" is no part of "registered". Chinese has no blanks. */
const namePattern = (word: string) => (isChinese(word) ? word : `[^a-zа-я]${word}`)

/**
 * A word of Chinese begins a longer one, and "тёмно-синий" is blue. Others stand for themselves: "auto" is a brand's name
 * and no gearbox.
 */
export function valuesCalled(word: string): CalledValues | undefined {
  const parts = rootsOf(word)
  const telling = parts.filter((root) => !SAYS_NOTHING.has(root))
  const roots = telling.length ? telling : parts
  const called = CALLED.filter((value) =>
    isChinese(word)
      ? value.words.some((name) => name.startsWith(word))
      : roots.every((root) => value.roots.has(root)),
  )
  if (!called.length) return undefined
  return {
    field: called[0]!.field,
    values: called.map(({ value }) => value),
    name: namePattern(word),
    isName: !roots.every((root) => NO_NAMES.has(root)),
  }
}

export const saysNothing = (word: string): boolean =>
  rootsOf(word).every((root) => SAYS_NOTHING.has(root)) || ASKS.test(inLatinLetters(word))
