/*
 * Describes dealers and their staff as plain lists, to be turned into records elsewhere. The two
 * lists are tied by position alone: a staff entry names its dealer by the place in `DEALERS`,
 * counted from 1, and `mainPhone` makes the sign-in number from the same id. A new dealer
 * therefore belongs at the end; one put in between would move the staff and phone numbers of those
 * behind it to other shops.
 */
import type { PermissionCode } from '../../src/api/auth'
import type { DealerScope, DealerTier } from '../../src/api/shop'
import type { MemberPosition } from '../../src/api/sub-accounts'
import { texts, type Texts } from '../core/texts'

/**
 * What differs from one dealer to the next. There is no id field, as the place in the list gives
 * it: the first entry is dealer 1, which the tests ask for by that number.
 */
export interface DealerSeed {
  /**
   * A test expects the keyword 'Lantu' to find no dealer while dealer 1 is frozen, so no other
   * dealer may be found by that word.
   */
  name: Texts
  /** The district of the showroom, or its city where that has none. */
  region: string
  /**
   * Without city and district, which `region` tells. Each language has its own order: the English
   * text begins with the house number, the Russian one ends with it.
   */
  street: Texts
  /**
   * Latitude comes first. The compiler cannot tell the two numbers apart, and a swap does not
   * always stand out: the 80.4155 of Khorgos would still pass as a latitude, while 119.9921 is
   * beyond the 90 degrees that one can have.
   */
  at: [latitude: number, longitude: number]
  /**
   * A bare year, from 2008 to 2021 in this list. Whoever needs a full date has to add the month
   * and the day.
   */
  since: number
  /**
   * Decides the place in the public list before the number of cars does: gold, then silver, then
   * the rest, so that 'advanced' comes behind both.
   */
  tier: DealerTier
  /**
   * Left out, it counts as no. Only the last two dealers have it.
   */
  isOwn?: boolean
  /**
   * Ids and not names. `dealerRecord` passes over an id that the catalogue does not have, so a
   * wrong number would go missing from the names without an error.
   */
  brands: number[]
  /**
   * The compiler checks these words. Most entries take `USED` or `BOTH`; the one with
   * 'parallel_import' writes its own list.
   */
  scope: DealerScope[]
  /**
   * Codes of three capital letters and six zeros. Their type is only string, so a slip in one is
   * not caught by the compiler.
   */
  markets: string[]
  /**
   * One spelling for all languages, unlike `name`. The test of a dealer's page expects the first
   * dealer's contact as the nickname of its main account.
   */
  contact: string
  /**
   * Only the first dealer has one. Whoever reads the seeds has to expect undefined; a notice that
   * is given needs all three languages.
   */
  notice?: Texts
  /** The company's address begins with its regions, as merchants write it on the page of their shop. */
  isRegionFirst?: boolean
  /** It has told nothing of itself but what the certification asks for. */
  isSilent?: boolean
}

/**
 * Several dealers hold this very array, not copies of it, so changing it in place would change
 * them all. The same goes for the lists below.
 */
const USED: DealerScope[] = ['used_car']
/**
 * The written type is needed: without it the array would count as plain strings and would not fit
 * `scope`.
 */
const BOTH: DealerScope[] = ['new_car', 'used_car']
/**
 * A dealer with one more market spreads this into a new list, as `[...RUSSIA, 'ARE000000']` does:
 * four codes there, still three here.
 */
const RUSSIA = ['RUS000000', 'BLR000000', 'KAZ000000']
/**
 * 'KAZ000000' is in `RUSSIA` as well, so a dealer given both lists by spreading would have it
 * twice.
 */
const ASIA = ['KAZ000000', 'KGZ000000', 'UZB000000', 'MNG000000']
/**
 * Fits only those who sell to all three. The dealer with 'MEX000000' in place of 'ARE000000'
 * writes its codes out.
 */
const GULF = ['ARE000000', 'SAU000000', 'EGY000000']

/** Certified dealers; their ids count from 1. */
export const DEALERS: DealerSeed[] = [
  {
    name: texts('杭州蓝途汽车贸易', 'Hangzhou Lantu Auto', 'Ханчжоу Ланьту Авто'),
    region: 'CN-ZJ-HZ-YH',
    street: texts('文一西路 1218 号', '1218 Wenyi West Road', 'Вэньи-Силу, 1218'),
    at: [30.2863, 119.9921],
    since: 2014,
    tier: 'gold',
    brands: [13, 20, 7],
    scope: BOTH,
    markets: RUSSIA,
    contact: '周琳',
    notice: texts(
      '节假日照常发车，展厅在法定假期第一天休息。',
      'Cars ship on public holidays too; the showroom is closed on the first day of each.',
      'В праздники отправляем как обычно; шоурум закрыт только в первый праздничный день.',
    ),
  },
  {
    name: texts('广州海港汽车', 'Guangzhou Harbour Motors', 'Гуанчжоу Харбор Моторс'),
    region: 'CN-GD-GZ-NS',
    street: texts('港前大道 88 号', '88 Gangqian Avenue', 'Ганцянь-Дадао, 88'),
    at: [22.7713, 113.6082],
    since: 2011,
    tier: 'gold',
    brands: [8, 15, 16],
    scope: BOTH,
    markets: GULF,
    contact: '陈建华',
    isRegionFirst: true,
  },
  {
    name: texts('宁波凯达出口', 'Ningbo Kaida Export', 'Нинбо Кайда Экспорт'),
    region: 'CN-ZJ-NB-BL',
    street: texts('明州路 301 号', '301 Mingzhou Road', 'Минчжоу-Лу, 301'),
    at: [29.9093, 121.8449],
    since: 2016,
    tier: 'silver',
    brands: [7, 9],
    scope: BOTH,
    markets: RUSSIA,
    contact: '沈涛',
  },
  {
    name: texts('上海云通名车', 'Shanghai Yuntong', 'Шанхай Юньтун'),
    region: 'CN-SH-SH-JD',
    street: texts('安亭镇墨玉路 185 号', '185 Moyu Road, Anting', 'Аньтин, Моюй-Лу, 185'),
    at: [31.2902, 121.1613],
    since: 2009,
    tier: 'gold',
    brands: [1, 2, 14],
    scope: USED,
    markets: ['RUS000000', 'GEO000000', 'AZE000000'],
    contact: '徐晨',
  },
  {
    name: texts('西安西关汽车', 'Xi’an Westgate Cars', 'Сиань Вестгейт'),
    region: 'CN-SN-XA-BQ',
    street: texts('港务大道 6 号', '6 Gangwu Avenue', 'Ганъу-Дадао, 6'),
    at: [34.3612, 109.0641],
    since: 2017,
    tier: 'silver',
    brands: [3, 5],
    scope: BOTH,
    markets: ASIA,
    contact: '马骏',
  },
  {
    name: texts('青岛海线汽车', 'Qingdao Sea Line', 'Циндао Си Лайн'),
    region: 'CN-SD-QD-HD',
    street: texts('前湾港路 588 号', '588 Qianwangang Road', 'Цяньваньган-Лу, 588'),
    at: [36.0102, 120.2093],
    since: 2013,
    tier: 'silver',
    brands: [12, 8],
    scope: BOTH,
    markets: ['RUS000000', 'MEX000000', 'EGY000000'],
    contact: '孙倩',
  },
  {
    name: texts('成都熊猫车贸', 'Chengdu Panda Auto Trade', 'Чэнду Панда Авто'),
    region: 'CN-SC-CD-QB',
    street: texts('香岛大道 1509 号', '1509 Xiangdao Avenue', 'Сяндао-Дадао, 1509'),
    at: [30.8786, 104.2517],
    since: 2018,
    tier: 'silver',
    brands: [4, 18],
    scope: BOTH,
    markets: RUSSIA,
    contact: '何雨',
  },
  {
    name: texts('绥芬河北口岸汽车', 'Suifenhe North Gate', 'Суйфэньхэ Северные ворота'),
    region: 'CN-HL-SF',
    street: texts('通天路 27 号', '27 Tongtian Road', 'Тунтянь-Лу, 27'),
    at: [44.3965, 131.1525],
    since: 2010,
    tier: 'gold',
    brands: [9, 7, 16],
    scope: BOTH,
    markets: ['RUS000000'],
    contact: '高鹏',
  },
  {
    name: texts('霍尔果斯丝路汽车', 'Khorgos Silk Road Motors', 'Хоргос Шёлковый путь'),
    region: 'CN-XJ-KH',
    street: texts('亚欧路 16 号', '16 Yaou Road', 'Яоу-Лу, 16'),
    at: [44.2124, 80.4155],
    since: 2015,
    tier: 'gold',
    brands: [3, 5, 4],
    scope: BOTH,
    markets: ASIA,
    contact: '阿依努尔',
  },
  {
    name: texts('深圳前海新能源车行', 'Shenzhen Qianhai EV', 'Шэньчжэнь Цяньхай EV'),
    region: 'CN-GD-SZ-NS',
    street: texts('临海大道 59 号', '59 Linhai Avenue', 'Линьхай-Дадао, 59'),
    at: [22.5161, 113.8984],
    since: 2019,
    tier: 'advanced',
    brands: [3, 20],
    scope: BOTH,
    markets: GULF,
    contact: '林志远',
  },
  {
    name: texts('重庆两江车城', 'Chongqing Liangjiang Motors', 'Чунцин Лянцзян Моторс'),
    region: 'CN-CQ-CQ-YB',
    street: texts('金开大道 1003 号', '1003 Jinkai Avenue', 'Цзинькай-Дадао, 1003'),
    at: [29.6412, 106.5678],
    since: 2012,
    tier: 'silver',
    brands: [4],
    scope: BOTH,
    markets: ASIA,
    contact: '冉静',
  },
  {
    name: texts('天津滨海平行进口', 'Tianjin Binhai Import', 'Тяньцзинь Биньхай Импорт'),
    region: 'CN-TJ-TJ-BH',
    street: texts('海滨八路 101 号', '101 Haibin 8th Road', 'Хайбинь Балу, 101'),
    at: [38.9961, 117.7613],
    since: 2008,
    tier: 'advanced',
    brands: [14, 2, 16],
    scope: ['used_car', 'parallel_import'],
    markets: ['RUS000000', 'GEO000000'],
    contact: '赵志刚',
  },
  {
    name: texts('苏州吴中精选二手车', 'Suzhou Select Cars', 'Сучжоу Селект'),
    region: 'CN-JS-SZ-WZ',
    street: texts('迎春南路 112 号', '112 Yingchun South Road', 'Инчунь-Наньлу, 112'),
    at: [31.2433, 120.6319],
    since: 2016,
    tier: 'advanced',
    brands: [11, 17],
    scope: USED,
    markets: ['RUS000000', 'KAZ000000'],
    contact: '顾佳',
  },
  {
    name: texts('佛山顺德商用车', 'Foshan Shunde Commercial', 'Фошань Шуньдэ Коммершл'),
    region: 'CN-GD-FS-SD',
    street: texts('广珠路 45 号', '45 Guangzhu Road', 'Гуанчжу-Лу, 45'),
    at: [22.8053, 113.2937],
    since: 2013,
    tier: 'advanced',
    brands: [12, 19],
    scope: BOTH,
    markets: ['EGY000000', 'MEX000000', 'SAU000000'],
    contact: '黄伟强',
  },
  {
    name: texts('南京江宁新车直供', 'Nanjing Direct', 'Нанкин Директ'),
    region: 'CN-JS-NJ-JN',
    street: texts('秣周东路 9 号', '9 Mozhou East Road', 'Мочжоу-Дунлу, 9'),
    at: [31.8711, 118.8309],
    since: 2020,
    tier: 'advanced',
    brands: [6, 5],
    scope: BOTH,
    markets: RUSSIA,
    contact: '许言',
    isSilent: true,
  },
  {
    name: texts('济南泉城车贸', 'Jinan Springs Auto', 'Цзинань Спрингс Авто'),
    region: 'CN-SD-JN-LX',
    street: texts('经十路 8000 号', '8000 Jingshi Road', 'Цзинши-Лу, 8000'),
    at: [36.6512, 117.1093],
    since: 2015,
    tier: 'silver',
    brands: [9, 10],
    scope: BOTH,
    markets: ['MNG000000', 'RUS000000'],
    contact: '宋磊',
  },
  {
    name: texts('乌鲁木齐天山汽车', 'Urumqi Tianshan Auto', 'Урумчи Тянь-Шань Авто'),
    region: 'CN-XJ-UR-XS',
    street: texts('迎宾路 320 号', '320 Yingbin Road', 'Инбинь-Лу, 320'),
    at: [43.8961, 87.5487],
    since: 2012,
    tier: 'silver',
    brands: [5, 8],
    scope: BOTH,
    markets: ASIA,
    contact: '艾力',
  },
  {
    name: texts('义乌国际车市', 'Yiwu International Car Market', 'Иу Интернэшнл Кар Маркет'),
    region: 'CN-ZJ-YW',
    street: texts('四海大道 508 号', '508 Sihai Avenue', 'Сыхай-Дадао, 508'),
    at: [29.3361, 120.1053],
    since: 2017,
    tier: 'advanced',
    brands: [19, 17],
    scope: USED,
    markets: GULF,
    contact: '金晓东',
  },
  {
    name: texts('深圳龙岗精品车行', 'Shenzhen Longgang Prime', 'Шэньчжэнь Лунган Прайм'),
    region: 'CN-GD-SZ-LG',
    street: texts('龙岗大道 2188 号', '2188 Longgang Avenue', 'Лунган-Дадао, 2188'),
    at: [22.7201, 114.2472],
    since: 2018,
    tier: 'silver',
    brands: [1, 14],
    scope: USED,
    markets: ['ARE000000', 'GEO000000'],
    contact: '罗婷',
  },
  {
    name: texts('Velmor 自营中心', 'Velmor Hangzhou', 'Velmor Ханчжоу'),
    region: 'CN-ZJ-HZ-XS',
    street: texts('市心北路 99 号', '99 Shixin North Road', 'Шисинь-Бэйлу, 99'),
    at: [30.2065, 120.2708],
    since: 2021,
    tier: 'gold',
    isOwn: true,
    brands: [13, 7, 15],
    scope: BOTH,
    markets: [...RUSSIA, 'ARE000000'],
    contact: '顾盼',
  },
  {
    name: texts('杭州滨江试驾中心', 'Hangzhou Binjiang Drive', 'Ханчжоу Биньцзян Драйв'),
    region: 'CN-ZJ-HZ-BJ',
    street: texts('江南大道 3688 号', '3688 Jiangnan Avenue', 'Цзяннань-Дадао, 3688'),
    at: [30.2084, 120.2119],
    since: 2019,
    tier: 'silver',
    isOwn: true,
    brands: [20, 18],
    scope: BOTH,
    markets: RUSSIA,
    contact: '叶青',
  },
]

/**
 * An account that works for one dealer. Main accounts are not listed here: their number comes from
 * `mainPhone`, and each dealer's entry names its contact.
 */
export interface StaffSeed {
  /**
   * Counts from 1, so dealer 9 is `DEALERS[8]`, the one in Khorgos. The type is a plain number: an
   * id past the end of the list would compile too.
   */
  dealerId: number
  /**
   * The test of a dealer's page expects both names of dealer 1 in the order in which they stand
   * here.
   */
  nickname: string
  /**
   * Written out by hand and different for each person. These begin with 138000001, while
   * `mainPhone` gives 138000000 and two digits, as 13800000001 for dealer 1, so the two kinds
   * cannot meet while dealer ids stay below 100.
   */
  phone: string
  /**
   * Buyers read it in the list of members. It grants nothing by itself: the two people in 'sales'
   * have different permissions.
   */
  position: MemberPosition
  /**
   * Has to be complete, as nothing is added for the position. `may` lets somebody pass who holds
   * one of the permissions it names, so an empty list would be refused wherever `may` guards a
   * route.
   */
  permissions: PermissionCode[]
}

/** Staff accounts beside the dealers' own. */
export const STAFF: StaffSeed[] = [
  {
    dealerId: 1,
    nickname: '王磊',
    phone: '13800000101',
    position: 'sales',
    permissions: ['order_manage', 'contract_sign'],
  },
  {
    dealerId: 1,
    nickname: '李娜',
    phone: '13800000102',
    position: 'operations',
    permissions: ['publish', 'edit', 'shop'],
  },
  {
    dealerId: 2,
    nickname: '梁俊',
    phone: '13800000103',
    position: 'sales',
    permissions: ['publish', 'order_manage'],
  },
  {
    dealerId: 4,
    nickname: '钱敏',
    phone: '13800000104',
    position: 'customer_service',
    permissions: ['order_manage'],
  },
  {
    dealerId: 9,
    nickname: '古丽',
    phone: '13800000105',
    position: 'aftersales',
    permissions: ['order_manage', 'service_product'],
  },
]

/** The phone number of a dealer's main account. */
export const mainPhone = (dealerId: number): string =>
  `138000000${String(dealerId).padStart(2, '0')}`
