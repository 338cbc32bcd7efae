/*
 * Builds the list of services with which the sample dealers are filled. Hand-written entries come
 * first, each naming its own dealers. The rest are made from three tables of ports, countries and
 * fittings, whose rows pass through one helper that gives them to a single large shop. Templates
 * with a gap {0} are filled while the module loads, so SERVICES is complete as soon as it is
 * imported. Texts stand in the order Chinese, English, Russian throughout.
 */
import { fill, texts, type Texts } from '../core/texts'
import type { CarView } from '../pictures'
import { portTexts } from '../regions/ports'
import { regionTexts } from '../regions/regions'

/**
 * One service as it is offered, before any dealer has it. A single seed can stand for the same
 * offer at several shops: the full inspection below lists six dealers.
 */
export interface ServiceSeed {
  /**
   * Not a key: 404 stands on two of the common services and on every fitting, and 402 and 403 are
   * shared with the generated rows as well.
   */
  categoryId: number
  /**
   * The texts() calls take Chinese, English and Russian in that order. All three are strings, so
   * the compiler doesn't notice when two of them are swapped.
   */
  title: Texts
  description: Texts
  /**
   * A bare number without a currency. The values here run from 380 for the battery check to 8800
   * for the protection film.
   */
  price: number
  /** What of a car its picture shows. */
  picture: CarView | 'paper'
  /** A page outside the app that shows more of it. */
  externalUrl?: string
  /** The dealers who sell it. */
  dealers: number[]
}

/**
 * Offers that several dealers have in common. Dealer 1 is named in three of them, the inspection,
 * the battery check and the display language, so it ends up with those besides everything that is
 * generated for the large shop.
 */
const COMMON_SERVICES: ServiceSeed[] = [
  {
    categoryId: 411,
    title: texts('整车 168 项检测', 'Full inspection, 168 points', 'Полная проверка, 168 пунктов'),
    description: texts(
      '第三方检测师上门检测，含漆膜、底盘、电控与路试，24 小时内出具中英俄三语报告。',
      'An independent inspector checks paint, underside, electronics and the drive itself. The report comes within 24 hours, in Chinese, English and Russian.',
      'Независимый эксперт проверит краску, днище, электронику и ходовые качества. Отчёт на трёх языках — в течение суток.',
    ),
    price: 680,
    picture: 'engine',
    externalUrl: 'https://example.com/inspection/sample-report',
    dealers: [1, 3, 4, 8, 13, 20],
  },
  {
    categoryId: 412,
    title: texts('动力电池健康检测', 'Battery health check', 'Проверка тяговой батареи'),
    description: texts(
      '读取电池容量、压差与充电记录，出具健康度证书。',
      'Capacity, cell balance and charging history are read out, and you get a certificate of the battery’s health.',
      'Считываем ёмкость, разброс ячеек и историю зарядок, выдаём сертификат состояния батареи.',
    ),
    price: 380,
    picture: 'dials',
    dealers: [1, 10, 21],
  },
  {
    categoryId: 402,
    title: texts(
      '出口文件全套代办',
      'Export papers, complete',
      'Полный пакет экспортных документов',
    ),
    description: texts(
      '含出口许可证、注销证明、报关单与原产地证，三个工作日办妥。',
      'Export licence, deregistration, customs declaration and certificate of origin, ready within three working days.',
      'Экспортная лицензия, снятие с учёта, декларация и сертификат происхождения за три рабочих дня.',
    ),
    price: 1200,
    picture: 'side',
    dealers: [2, 5, 6, 9, 12, 16],
  },
  {
    categoryId: 403,
    title: texts('国内板车运输至港口', 'Car carrier to the port', 'Автовоз до порта'),
    description: texts(
      '全国主要城市至宁波、上海、天津、广州港，含运输保险。适用于您自行安排运输的车辆。',
      'From any larger city to Ningbo, Shanghai, Tianjin or Guangzhou, insured on the way. For cars whose transport you arrange yourself.',
      'Из любого крупного города в Нинбо, Шанхай, Тяньцзинь или Гуанчжоу, со страховкой. Для автомобилей, перевозку которых вы организуете сами.',
    ),
    price: 2400,
    picture: 'rear34',
    dealers: [3, 6, 11, 14],
  },
  {
    categoryId: 404,
    title: texts(
      '车机语言切换与 App 安装',
      'Display in English or Russian',
      'Русификация мультимедиа',
    ),
    description: texts(
      '切换车机系统语言，安装导航与常用应用，保留原厂升级。',
      'We set the car’s display to your language and install maps and apps. Maker’s updates keep working.',
      'Переведём интерфейс, установим карты и приложения. Заводские обновления сохранятся.',
    ),
    price: 950,
    picture: 'screen',
    dealers: [1, 7, 8, 20],
  },
  {
    categoryId: 404,
    title: texts(
      '冬季套装：预热器与四季胎',
      'Winter kit: heater and tires',
      'Зимний пакет: предпусковой подогрев и шины',
    ),
    description: texts(
      '加装燃油或电动预热器，更换四季轮胎，发运前完成。',
      'A fuel or electric pre-heater and all-season tires, fitted before the car ships.',
      'Установим топливный или электрический подогреватель и всесезонные шины до отправки.',
    ),
    price: 3800,
    picture: 'wheel',
    dealers: [8, 17],
  },
]

/** The shop that offers more than fits on a page. */
const LARGE_SHOP = [1]

/**
 * The gap {0} takes the name of the port. It is filled from texts rather than from a plain string,
 * so that each language can show its own name for the port.
 */
const CARRIER = texts('杭州至{0}板车', 'Car carrier: Hangzhou – {0}', 'Автовоз: Ханчжоу — {0}')
/**
 * Here {0} is the number of days. English and Russian put it after a colon, so the sentence needs
 * no plural form: "Days to the port: 1" reads as well as "Days to the port: 8".
 */
const CARRIER_TERMS = texts(
  '每周发车，含运输保险，约 {0} 天送达港口。适用于您自行安排运输的车辆。',
  'Leaves every week, insured on the way. Days to the port: {0}. For cars whose transport you arrange yourself.',
  'Отправка каждую неделю, со страховкой. Дней в пути: {0}. Для автомобилей, перевозку которых вы организуете сами.',
)
/**
 * One row gives one service. ['CNTAO', 3, 2300] becomes a carrier from Hangzhou to that port with
 * 3 in the terms and a price of 2300. Days and price are both numbers, so a swapped pair compiles
 * and shows up only in the app. The code has to be one that portTexts can look up.
 */
const CARRIERS: [portCode: string, days: number, price: number][] = [
  ['CNNGB', 1, 900],
  ['CNSHA', 1, 1100],
  ['CNTAO', 3, 2300],
  ['CNTSN', 3, 2900],
  ['CNNSA', 4, 3100],
  ['CNMLX', 6, 5600],
  ['CNHRG', 8, 8600],
]

/**
 * Filled with the name of the country, as the carrier's title is with the port. Keep {0} in all
 * three languages, or the offers for different countries get the same title in the one that lacks
 * it.
 */
const PAPERS = texts('出口文件：{0}', 'Export papers: {0}', 'Экспортные документы: {0}')
/**
 * Takes the working days from the row. The wording names no country, so it must hold for each row
 * of the table below.
 */
const PAPERS_TERMS = texts(
  '出口许可、注销、报关，以及目的国要求的证明与译文，{0} 个工作日办妥。',
  'Export licence, deregistration, customs declaration, and the certificates and translations that the country asks for. Working days: {0}.',
  'Лицензия, снятие с учёта, декларация, а также сертификаты и переводы, которых требует страна. Рабочих дней: {0}.',
)
/**
 * The columns match those of CARRIERS: code, days, price. The code goes to regionTexts as it
 * stands, with its six zeros. ['KAZ000000', 3, 1350] gives the papers for that country in 3
 * working days at 1350.
 */
const PAPER_COUNTRIES: [countryCode: string, days: number, price: number][] = [
  ['RUS000000', 5, 1800],
  ['KAZ000000', 3, 1350],
  ['BLR000000', 5, 1700],
  ['KGZ000000', 3, 1300],
  ['UZB000000', 4, 1450],
  ['ARE000000', 4, 1500],
]

// prettier-ignore
const FITTINGS: [price: number, picture: CarView, title: Texts, description: Texts][] = [
  [1600, 'wheel', texts('底盘防锈', 'Rust protection for the underside', 'Антикоррозийная обработка днища'),
    texts('清洗、烘干后喷涂蜡基涂层，适合撒盐路面。', 'Washed, dried and coated with wax: made for salted winter roads.', 'Мойка, сушка и восковое покрытие: для дорог, которые зимой посыпают солью.')],
  [8800, 'front34', texts('全车漆面保护膜', 'Paint protection film, whole car', 'Защитная плёнка на весь кузов'),
    texts('透明膜，五年不黄变，施工两天。', 'Clear film that stays clear for five years. Takes two days.', 'Прозрачная плёнка, пять лет не желтеет. Работа занимает два дня.')],
  [680, 'interior', texts('行车记录仪，含安装', 'Dash camera, fitted', 'Видеорегистратор с установкой'),
    texts('前后双摄，隐藏走线，菜单可选俄语。', 'Front and rear camera with hidden wiring; the menu speaks English and Russian.', 'Камеры спереди и сзади, скрытая проводка, меню на русском.')],
  [480, 'rear', texts('发运前精洗', 'Deep clean before shipping', 'Химчистка перед отправкой'),
    texts('外观、内饰与发动机舱清洁，附清洁后照片。', 'Outside, cabin and engine bay. You get photos of the clean car.', 'Кузов, салон и подкапотное пространство. Пришлём фото после чистки.')],
  [1350, 'dials', texts('增配遥控钥匙', 'Another remote key', 'Второй ключ с пультом'),
    texts('原厂钥匙匹配，随车寄出。', 'An original key, programmed to the car and sent along with it.', 'Оригинальный ключ, привязанный к автомобилю; едет вместе с ним.')],
  [1280, 'front', texts('欧标充电转接头', 'Charging adapter, Type 2', 'Переходник для зарядки Type 2'),
    texts('国标车辆可用欧标交流桩，最高 7 kW。', 'Lets a Chinese car charge at European AC points, up to 7 kW.', 'Позволяет заряжать китайский автомобиль на европейских станциях AC, до 7 кВт.')],
  [2600, 'wheel', texts('四条冬季轮胎', 'Four winter tires', 'Четыре зимние шины'),
    texts('按车型配齐，装车发运，原胎随车。', 'In the size of your car, fitted before it ships; the summer tires travel inside.', 'По размеру автомобиля, установим до отправки; летние шины поедут в салоне.')],
  [560, 'boot', texts('随车配件包', 'Travel kit', 'Дорожный набор'),
    texts('三角警示牌、灭火器、急救包、拖车绳与脚垫。', 'Warning triangle, fire extinguisher, first-aid kit, tow rope and floor mats.', 'Знак аварийной остановки, огнетушитель, аптечка, трос и коврики.')],
]

/**
 * Turns one row into a seed for the large shop. The order of the arguments differs from that of
 * the tables: picture comes before price here, while FITTINGS starts with the price. Title and
 * description have the same type, so their order needs care too. All seeds made here share the one
 * LARGE_SHOP array, so changing the dealers of one would change them for all.
 */
const ofLargeShop = (
  categoryId: number,
  picture: ServiceSeed['picture'],
  price: number,
  title: Texts,
  description: Texts,
): ServiceSeed => ({ categoryId, picture, price, title, description, dealers: LARGE_SHOP })

/**
 * The 6 common services are followed by 7 carriers, 6 sets of papers and 8 fittings, 27 in all.
 * Dealer 1 sells 24 of them: the 21 generated ones and three of the common ones. A new row in a
 * table is enough to add an offer; no other place needs a change.
 */
export const SERVICES: ServiceSeed[] = [
  ...COMMON_SERVICES,
  ...CARRIERS.map(([port, days, price]) =>
    ofLargeShop(403, 'side', price, fill(CARRIER, portTexts(port)), fill(CARRIER_TERMS, days)),
  ),
  ...PAPER_COUNTRIES.map(([country, days, price]) =>
    ofLargeShop(402, 'paper', price, fill(PAPERS, regionTexts(country)), fill(PAPERS_TERMS, days)),
  ),
  ...FITTINGS.map(([price, picture, title, description]) =>
    ofLargeShop(404, picture, price, title, description),
  ),
]
