/*
 * Builds the seeds of sample articles in Chinese, English and Russian: one for each entry of
 * newSeries, and one for each of the best-priced used cars that a query finds. Small helpers
 * assemble the wording: put fills a template language by language, joined stacks the paragraphs,
 * grouped and yuan write the numbers. View counts and ages are computed from an item's position,
 * so the same data gives the same seeds. Nothing is stored here; carArticles hands the list to its
 * caller. The used cars are read at that moment, so the vehicles table has to be filled
 * beforehand.
 */
import { findModel, type Model, type Series } from '../catalogue/catalogue'
import { PAINT } from '../catalogue/colours'
import { newSeries } from '../catalogue/new-cars'
import type { Backend } from '../core/backend'
import { fill, texts, type Texts } from '../core/texts'
import { DRIVE, ENERGY, type Body, type Colour, type Energy } from '../dictionaries/options'
import { regionTexts } from '../regions/regions'
import type { ArticleSeed } from './sample-articles'

// Articles on single cars: presentations of what is sold new, and the best offers among the used ones.

const AUTHOR = texts('新车速递', 'New Car Desk', 'Новинки')
const DEALS_AUTHOR = texts('好价雷达', 'Deal Radar', 'Радар цен')

/** A large number as each language writes it. */
const grouped = (value: number): Texts => {
  // The 'en' format puts commas between thousands, and the Russian text swaps them for
  // non-breaking spaces so that a number is not split at a line end: 189800 becomes "189,800" and
  // "189 800".
  const text = value.toLocaleString('en')
  return texts(text, text, text.replaceAll(',', '\u00a0'))
}

/**
 * Calls put, which is declared further down. That works because yuan runs only from inside
 * functions, after the module has loaded; a call while the constants above put are being set up
 * would throw.
 */
const yuan = (amount: number): Texts => put(texts('{0} 元', '¥{0}', '¥{0}'), grouped(amount))

/** Puts texts of the three languages together, each from its own parts. */
const put = (template: Texts, ...values: (Texts | string | number)[]): Texts => {
  // Fills the whole template with the values of one language, then keeps only that language of the
  // result. Without the second step an English name would end up in the Chinese sentence. Strings
  // and numbers are the same in each language and pass through unchanged; an object is taken to be
  // a Texts.
  const inLang = (lang: keyof Texts) =>
    fill(template, ...values.map((value) => (typeof value === 'object' ? value[lang] : value)))[
      lang
    ]
  return texts(inLang('zh'), inLang('en'), inLang('ru'))
}

/**
 * Each language is joined on its own, so the parts keep the same order in all three. With the
 * default separator every part becomes a line of its own, which the "- " and "## " marks at the
 * start of the article lines rely on.
 */
const joined = (parts: Texts[], separator = '\n'): Texts =>
  texts(
    parts.map(({ zh }) => zh).join(separator),
    parts.map(({ en }) => en).join(separator),
    parts.map(({ ru }) => ru).join(separator),
  )

/**
 * The Chinese name is written without a space between brand and series; the other two languages
 * need one.
 */
const nameOf = ({ brand, name }: Series) =>
  texts(`${brand.name.zh}${name.zh}`, `${brand.name.en} ${name.en}`, `${brand.name.ru} ${name.ru}`)

/**
 * Taken in turn by the position of the series, so neighbours in the list get different headlines.
 * {0} is the name of the car and {1} its lowest price; a new template has to keep to these two.
 */
const TITLES = [
  texts(
    '{0}：指导价 {1}起，每个版本差在哪里',
    '{0}, list price from {1}: what sets the trims apart',
    '{0}, цена завода от {1}: чем отличаются версии',
  ),
  texts(
    '新款{0}到店，指导价 {1}起',
    'The new {0} is at the dealers, list price from {1}',
    'Новый {0} уже у дилеров, цена завода от {1}',
  ),
  texts(
    '{0}出口版解读：指导价 {1}起，买到什么',
    '{0} for export, list price from {1}: what you get',
    'Экспортный {0}, цена завода от {1}: что за неё дают',
  ),
]

/** For whom a car of that shape is. */
const PURPOSES: Record<Body, Texts> = {
  SUV: texts(
    '空间、离地间隙和坐姿都偏向家庭，周末走一段砂石路也不用担心底盘。',
    'Room, ground clearance and a high seat make it a family car that does not mind a gravel road at the weekend.',
    'Простор, клиренс и высокая посадка: семейная машина, которой не страшна гравийка в выходные.',
  ),
  Sedan: texts(
    '后排宽敞，高速上安静，适合每天通勤、偶尔接待客人。',
    'A roomy back seat and a quiet highway ride suit daily commuters who sometimes carry guests.',
    'Просторный задний ряд и тишина на трассе — для тех, кто каждый день на работу, а иногда с гостями.',
  ),
  Hatchback: texts(
    '车身短、转弯灵活，在老城区停车轻松，放倒后排还能装下一台冰箱。',
    'Short and nimble, easy to park in an old town, and with the seats folded it takes a fridge.',
    'Короткая и юркая, легко паркуется в старом городе, а со сложенными сиденьями увезёт холодильник.',
  ),
  MPV: texts(
    '侧滑门和平整地板让老人孩子上下车都方便，第三排也能坐成年人。',
    'Sliding doors and a flat floor help old and young alike, and adults fit into the third row.',
    'Сдвижные двери и ровный пол удобны и детям, и старикам, а в третьем ряду помещаются взрослые.',
  ),
  Coupe: texts(
    '低重心、直接的转向，价格却接近普通家轿。',
    'Low and direct to steer, for hardly more than a family sedan.',
    'Низкая посадка и острый руль почти по цене обычного седана.',
  ),
  Pickup: texts(
    '平日拉货，周末进山，货箱带防滑涂层，拖钩为标配。',
    'A load during the week and the mountains at the weekend; the bed is lined and the tow hook standard.',
    'В будни груз, в выходные горы; кузов с защитным покрытием, фаркоп в базе.',
  ),
  Van: texts(
    '为每天送货的人准备：车门开度大，地板低，保养简单。',
    'Made for daily deliveries, with wide doors, a low floor and simple upkeep.',
    'Для ежедневной доставки: широкие двери, низкий пол, простое обслуживание.',
  ),
}

/**
 * Shared by the articles on new and on used cars, where it forms the closing paragraph. The Record
 * type makes the compiler ask for an entry when a kind of energy is added.
 */
const ADVICE: Record<Energy, Texts> = {
  Electric: texts(
    '请车商确认充电口标准，并随车附上转接头。发车前电量保持在 40% 左右。',
    'Have the dealer confirm the charging plug and add the adapter you need. The car travels at about 40% charge.',
    'Уточните у дилера тип разъёма и попросите положить переходник. В дорогу машину отправляют с зарядом около 40 %.',
  ),
  'Plug-in hybrid': texts(
    '纯电续航足够一天通勤，长途用油。记得索取电池证明，清关时会用到。',
    'The battery covers a day in town, the engine the long trips. Ask for the battery certificate, customs wants it.',
    'Батареи хватает на день в городе, двигателя — на дальнюю дорогу. Попросите сертификат батареи: его спросит таможня.',
  ),
  'Range extender': texts(
    '发动机只负责发电，低温下建议加装预热。油箱加 95 号即可。',
    'The engine only makes power; in cold countries have preheating fitted. It takes ordinary 95-octane gasoline.',
    'Двигатель только вырабатывает ток; для холодов поставьте подогрев. Заправка — обычный 95-й.',
  ),
  Hybrid: texts(
    '不需要充电，保养与汽油车相同。',
    'It needs no plug and the same service as a gasoline car.',
    'Розетка не нужна, обслуживание как у бензиновой машины.',
  ),
  Gasoline: texts(
    '发动机适应 92 至 95 号汽油，首保五千公里，可由合作商的维修厂完成。',
    'It runs on 92 to 95-octane gasoline. The first service is due at 5,000 km, and the workshops among our partners can do it.',
    'Подходит бензин от 92 до 95. Первое ТО — на 5 000 км, его сделают сервисы партнёров.',
  ),
  Diesel: texts(
    '柴油机扭矩充足，寒冷地区请使用冬季柴油，并按期更换滤芯。',
    'Plenty of torque. In cold countries use winter diesel and change the filter on time.',
    'Тяги много. В холодных регионах заливайте зимнее топливо и вовремя меняйте фильтр.',
  ),
}

/**
 * The place of each value matters: {0} is the trim, {1} its price, {2} the power and {3} the
 * drive. All three templates count on this order.
 */
const trimLine = ({ name, guidePrice, powerHp, driveType }: Model): Texts =>
  put(
    texts('- {0}：{1}，{2} 马力，{3}', '- {0}: {1}, {2} hp, {3}', '- {0}: {1}, {2} л. с., {3}'),
    name,
    yuan(guidePrice),
    powerHp,
    DRIVE[driveType],
  )

/** From this price on a new car makes headlines. */
const MAJOR = 200_000

/**
 * Position sets the age and the views: the first series is 1.5 days old with 900 views, the second
 * 3.9 days with 3,611. The remainder keeps views below 9,100 however long the list grows. Topic
 * 523 is added as soon as one trim costs MAJOR or more, exactly 200,000 included.
 */
const newCarArticles = (): ArticleSeed[] =>
  newSeries.map((series, index) => {
    // The first trim speaks for the whole series in energy type, advice and picture seed, while
    // the lowest price and lowest power are looked up across all trims and may belong to different
    // ones. A series therefore needs at least one model: with none, reading first throws.
    const { models, size, seats } = series
    const [first] = models
    const name = nameOf(series)
    const price = yuan(Math.min(...models.map(({ guidePrice }) => guidePrice)))
    return {
      category: 102,
      topics: [
        ...(first!.energyType === 'Electric' ? [503] : []),
        ...(series.body === 'Pickup' ? [506] : []),
        ...(seats > 5 ? [505] : []),
        ...(models.some(({ guidePrice }) => guidePrice >= MAJOR) ? [523] : []),
      ],
      author: AUTHOR,
      views: 900 + ((index * 2711) % 8200),
      daysAgo: 1.5 + index * 2.4,
      cover: {
        look: {
          body: series.shape,
          colour: PAINT[series.colours[0]!],
          seed: Math.floor(first!.id / 10),
        },
      },
      title: put(TITLES[index % TITLES.length]!, name, price),
      summary: put(
        texts(
          '{0}，{1} 座，{2} 马力起。版本、价格与出口须知。',
          '{0}, {1} seats, from {2} hp: trims, prices and what to know before export.',
          '{0}, мест — {1}, от {2} л. с. Версии, цены и что знать перед экспортом.',
        ),
        ENERGY[first!.energyType],
        seats,
        Math.min(...models.map(({ powerHp }) => powerHp)),
      ),
      text: joined([
        put(
          texts(
            '{0}车长 {1} 毫米，{2} 座，动力为{3}。{4}',
            'The {0} is {1} mm long and seats {2}. Powertrain: {3}. {4}',
            '{0}: длина {1} мм, мест — {2}, тип двигателя — {3}. {4}',
          ),
          name,
          size[0],
          seats,
          ENERGY[first!.energyType],
          PURPOSES[series.body],
        ),
        texts('[photo]', '[photo]', '[photo]'),
        texts('## 版本与厂家指导价', '## Trims and the maker’s prices', '## Версии и цены завода'),
        ...models.map(trimLine),
        texts('## 出口买家须知', '## If you buy for export', '## Если берёте на экспорт'),
        ADVICE[first!.energyType],
      ]),
    }
  })

/**
 * One row of the query in dealArticles. Its fields have to match the selected columns by name,
 * since the type is merely asserted and not checked at run time.
 */
interface Offer {
  /**
   * JSON of a Texts, parsed before use.
   */
  title: string
  modelId: number
  id: number
  year: number
  /**
   * Counted in units of 10,000 km, so 3.2 is printed as 32,000 km.
   */
  mileage: number
  price: number
  suggestedPrice: number
  cityCode: string
  colorExterior: Colour
}

/**
 * An upper limit: when fewer cars match, there are fewer articles.
 */
const DEALS = 14

/**
 * Sorts by price as a share of the list price, the deepest discount first, and the first gets the
 * youngest article, 0.6 days old. The factor 1.0 forces a fractional division; where a database
 * divides integers as integers, each ratio would be 0, as the price is below the list price, and
 * the order would be lost.
 */
const dealArticles = ({ db }: Backend): ArticleSeed[] =>
  db
    .all<Offer>(
      `select title, modelId, id, year, mileage, price, suggestedPrice, cityCode, colorExterior from vehicles
       where status = 1 and auditStatus = 1 and not lockedBy and suggestedPrice > price and year >= 2021
       order by 1.0 * price / suggestedPrice limit :most`,
      { most: DEALS },
    )
    .map((car, index) => {
      // The facts array feeds both title and summary, each picking by number: 0 title, 1 year, 2
      // price, 3 percent saved. A car at 150,000 with a list price of 200,000 saves 25. The year
      // goes in as a plain number, because grouped would write 2,023. The body text has its own
      // values, where {2} is the list price and {3} the asking price.
      const { energyType, series } = findModel(car.modelId)!
      const title = JSON.parse(car.title) as Texts
      const saved = Math.round((1 - car.price / car.suggestedPrice) * 100)
      const facts = [title, car.year, yuan(car.price), saved]
      return {
        category: 104,
        topics: [522, ...(energyType === 'Electric' ? [503] : [])],
        author: DEALS_AUTHOR,
        views: 1200 + ((index * 1933) % 5100),
        daysAgo: 0.6 + index * 2.1,
        cover: { look: { body: series.shape, colour: PAINT[car.colorExterior], seed: car.id } },
        title: put(
          texts(
            '{1} 款 {0}：比新车指导价低 {3}%',
            '{0}, {1}: {3}% below the list price',
            '{0}, {1}: на {3} % ниже цены завода',
          ),
          ...facts,
        ),
        summary: put(
          texts(
            '现价 {2}，已检测，可立即出口。',
            'Now {2}, inspected and ready for export.',
            'Сейчас {2}, проверена и готова к экспорту.',
          ),
          ...facts,
        ),
        text: joined([
          put(
            texts(
              '这台车在{0}，行驶 {1} 公里。同款新车指导价 {2}，现在 {3}就能带走。',
              'The car stands in {0} and has done {1} km. The list price of the same trim is {2}; this one costs {3}.',
              'Город: {0}, пробег {1} км. Цена завода на ту же версию — {2}, эта машина стоит {3}.',
            ),
            regionTexts(car.cityCode),
            grouped(Math.round(car.mileage * 10_000)),
            yuan(car.suggestedPrice),
            yuan(car.price),
          ),
          texts('[photo]', '[photo]', '[photo]'),
          texts('## 为什么便宜', '## Why it costs less', '## Почему дешевле'),
          texts(
            '第一年的折旧由前任车主承担了。车商需要在季末前周转库存，因此愿意让价。',
            'The first owner has paid for the steepest year, and the dealer wants the space before the quarter ends.',
            'Самый дорогой год оплатил первый владелец, а дилеру до конца квартала нужно место на площадке.',
          ),
          texts('## 下单前核对', '## Before you order', '## До заказа'),
          ADVICE[energyType],
        ]),
      }
    })

/**
 * New cars come before the offers, but the order of the list does not decide the dates; each seed
 * carries its own daysAgo.
 */
export const carArticles = (backend: Backend): ArticleSeed[] => [
  ...newCarArticles(),
  ...dealArticles(backend),
]
