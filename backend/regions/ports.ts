/*
 * Keeps the table of ports and rail terminals with their country and freight range, and answers
 * questions about them by code. A list for a form goes through dictPorts, which filters the table
 * and takes each country's name from the regions, so a country code must be spelled there in the
 * same way or its name comes out empty. The other functions look up one code by exact match. The
 * table is never changed, and its order is the order of the answers. Two zeros mean that no
 * freight can be told.
 */
import type { DictPort } from '../../src/api/dictionaries'
import { sameInAll, texts, type Lang, type Texts } from '../core/texts'
import { regionName } from './regions'

/** The freight of one car from the Chinese coast or border lies between the two prices, in CNY. */
const PORTS: [code: string, countryCode: string, name: Texts, minPrice: number, price: number][] = [
  ['RUVVO', 'RUS000000', texts('符拉迪沃斯托克', 'Vladivostok', 'Владивосток'), 6800, 11500],
  ['RUNJK', 'RUS000000', texts('纳霍德卡', 'Nakhodka', 'Находка'), 7200, 12000],
  ['RULED', 'RUS000000', texts('圣彼得堡', 'Saint Petersburg', 'Санкт-Петербург'), 14500, 22000],
  ['RUNVS', 'RUS000000', texts('新罗西斯克', 'Novorossiysk', 'Новороссийск'), 13800, 21000],
  [
    'RUVRS',
    'RUS000000',
    texts('沃尔西诺（铁路）', 'Vorsino (rail)', 'Ворсино (ж/д)'),
    16000,
    24500,
  ],
  // Nobody has a price for this way yet.
  ['RUKGD', 'RUS000000', texts('加里宁格勒', 'Kaliningrad', 'Калининград'), 0, 0],
  [
    'KZKHG',
    'KAZ000000',
    texts('霍尔果斯东大门', 'Khorgos Gateway', 'Хоргос (Восточные ворота)'),
    4200,
    6500,
  ],
  ['KZALA', 'KAZ000000', texts('阿拉木图', 'Almaty', 'Алматы'), 6200, 9800],
  ['KZAAU', 'KAZ000000', texts('阿克套', 'Aktau', 'Актау'), 11800, 16500],
  ['KGFRU', 'KGZ000000', texts('比什凯克', 'Bishkek', 'Бишкек'), 6800, 10500],
  ['UZTAS', 'UZB000000', texts('塔什干', 'Tashkent', 'Ташкент'), 8200, 12800],
  ['BYMSQ', 'BLR000000', texts('明斯克（铁路）', 'Minsk (rail)', 'Минск (ж/д)'), 17500, 26000],
  ['GEPTI', 'GEO000000', texts('波季', 'Poti', 'Поти'), 12600, 18800],
  ['AEJEA', 'ARE000000', texts('杰贝阿里', 'Jebel Ali', 'Джебель-Али'), 7600, 12400],
  ['SAJED', 'SAU000000', texts('吉达', 'Jeddah', 'Джидда'), 9800, 15200],
  ['SADMM', 'SAU000000', texts('达曼', 'Dammam', 'Даммам'), 9200, 14600],
  ['AZBAK', 'AZE000000', texts('巴库', 'Baku', 'Баку'), 12800, 18200],
  ['MNZMU', 'MNG000000', texts('扎门乌德', 'Zamyn-Uud', 'Замын-Ууд'), 3600, 5800],
  ['EGALY', 'EGY000000', texts('亚历山大', 'Alexandria', 'Александрия'), 10400, 16200],
  ['MXZLO', 'MEX000000', texts('曼萨尼约', 'Manzanillo', 'Мансанильо'), 15500, 23500],
  // Cars leave China here; no freight leads to them.
  ['CNNGB', 'CHN000000', texts('宁波', 'Ningbo', 'Нинбо'), 0, 0],
  ['CNSHA', 'CHN000000', texts('上海', 'Shanghai', 'Шанхай'), 0, 0],
  ['CNTAO', 'CHN000000', texts('青岛', 'Qingdao', 'Циндао'), 0, 0],
  ['CNNSA', 'CHN000000', texts('广州南沙', 'Nansha, Guangzhou', 'Наньша, Гуанчжоу'), 0, 0],
  ['CNTSN', 'CHN000000', texts('天津', 'Tianjin', 'Тяньцзинь'), 0, 0],
  ['CNHRG', 'CHN000000', texts('霍尔果斯', 'Khorgos', 'Хоргос'), 0, 0],
  ['CNMLX', 'CHN000000', texts('满洲里', 'Manzhouli', 'Маньчжурия'), 0, 0],
]

/**
 * Without a wanted country, or with an empty one, all ports are given; a country that has none
 * gives an empty list. Ports priced 0 stay in: RUS000000 gives six rows, Kaliningrad among them.
 * The price is the upper end and minPrice the lower, so RUVVO has 11500 and 6800.
 */
export const dictPorts = (lang: Lang, wanted?: string): DictPort[] =>
  PORTS.filter(([, countryCode]) => !wanted || countryCode === wanted).map(
    ([portCode, countryCode, name, minPrice, price]) => ({
      portCode,
      countryCode,
      countryName: regionName(countryCode, lang),
      portName: name[lang],
      price,
      minPrice,
    }),
  )

/**
 * True for the Chinese ports of departure and for ports without a price as well, so it does not
 * tell that freight leads there.
 */
export const isPort = (code: string): boolean => PORTS.some(([portCode]) => portCode === code)

/** The name of a port; a code that is not known stands for itself. */
export const portTexts = (code: string): Texts =>
  PORTS.find(([portCode]) => portCode === code)?.[2] ?? sameInAll(code)

/**
 * Goes through portTexts, so an unknown code still gives something to show, where regionName would
 * give an empty string.
 */
export const portName = (code: string, lang: Lang): string => portTexts(code)[lang]
