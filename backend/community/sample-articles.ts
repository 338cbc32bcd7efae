/*
 * Supplies seventeen ready-made articles as plain data, written in Chinese, English and Russian,
 * with no function here that works on them. The imported texts helper joins the three languages of
 * a passage, and its arguments are told apart by position alone: Chinese first, then English, then
 * Russian. Four author names are built that way once and shared by the records of ARTICLES. That
 * array is filled a single time, when the module loads, so whatever it reads has to be ready above
 * it. Records give their age in days and their categories and topics as numbers, so no calendar
 * date or label has to be kept up to date here.
 */
import { texts, type Texts } from '../core/texts'
import type { CarLook, CarScene, CarView } from '../pictures'

/**
 * One article as written by hand, without an id, a publication date or the address of a picture.
 * Every field but cover is required, so the compiler reports a record that lacks, say, its
 * summary. The text of the last record is made with String.raw: its backslashes each stand before
 * a space, and an ordinary template would read that pair as a space alone and drop them without an
 * error. Substitutions still work in a raw template, but a written escape would stay as six
 * visible characters, which is why the no-break space comes in through NBSP.
 */
export interface ArticleSeed {
  /**
   * A single id, where topics takes a list, so an article stands in one category. The type is a
   * bare number and a mistyped id compiles. For the articles table, published.ts looks categories
   * up with the type 'article' and not 'video', so a new number should come from the article
   * categories. The records use six ids: 104 five times, 101 four times, and 105, 111, 112 and 113
   * twice each. A change of one record in the last four leaves that category with one article.
   */
  category: number
  /**
   * Ids without repeats, one to three for a record, and not sorted: [501, 512, 521] and [512, 501,
   * 521] both occur. The tag filter in listPublished asks whether an id is among the values of a
   * JSON list, for which order and repeats make no difference. An empty list is allowed by the
   * type; under such a filter it matches no tag, so the article would be listed while no tag is
   * asked for and vanish as soon as one is.
   */
  topics: number[]
  /**
   * A name in three languages, not a reference to a user, so nothing checks that the author
   * exists. The records take it from the constants below instead of calling texts themselves, and
   * a corrected spelling thus reaches all the articles of that author. It is chosen for each
   * article and can't be worked out from the category: of the two records in 113, one is signed by
   * CUSTOMS and the other by FREIGHT.
   */
  author: Texts
  /**
   * A number set by hand, not worked out from the age: the article of 30 days has 5180, the one of
   * 5 days 1730, the lowest of all. Sorted by these numbers the list begins with 15260, 12840 and
   * 11050, which are the fifth, the first and the eighth record. Where views are equal,
   * listPublished puts the lower id first; no two records here have the same number, so among
   * themselves they don't need that second key.
   */
  views: number
  /**
   * Age in whole days, so a larger number means an older article. The values run from 1 to 30 with
   * gaps, and none occurs twice. The array is not in this order: 12 is followed by 3 and then 11,
   * and the last record has 5, which makes it the fifth newest. Don't take the place in the array
   * for the place in time. Two records of the same age would have nothing but their place in the
   * array to tell which comes first.
   */
  daysAgo: number
  /**
   * Describes a car to be shown, not a file. With a cover, look is required, while view and scene
   * can each be left out: nine records give a scene alone, four a view alone, one both and two
   * neither. The last record has no cover, so test for it before reading look. The colour is six
   * hexadecimal digits without a leading "#", and the seeds go from 201 to 216 in array order, one
   * for each cover. The four records whose text contains "[photo]" all have a cover; keep it so,
   * as the mark stands for that car.
   */
  cover?: { look: CarLook; view?: CarView; scene?: CarScene }
  /**
   * One line without the "## " and "- " marks that text uses. It has to make sense by itself,
   * because readPublished gives the articles before and behind the current one as id and title
   * alone. The three versions are written freely, not word for word: the one on rail transport
   * names Minsk in English and Russian, but the trains between China and Europe in Chinese.
   * English titles use the typographic apostrophe, as in "month’s"; a straight one would end the
   * single-quoted string.
   */
  title: Texts
  /**
   * One or two sentences that often depend on the title and the text, so change the three
   * together. The article on used electric cars promises four numbers in its title, names the four
   * here and explains them in a list of four items. A fifth item would mean an edit of title,
   * summary and text in three languages, nine strings in all. The same holds for the six things to
   * fit for cold countries and the five steps to a vehicle passport, where the title gives the
   * length of the list.
   */
  summary: Texts
  /** As `articleHtml` reads it; "[photo]" is a picture of the car on the cover. */
  text: Texts
}

/**
 * This and the three names after it must stay above ARTICLES. The array literal reads them while
 * the module loads, and a const that is read before its declaration has run throws a
 * ReferenceError, so the whole module would fail to load. EDITORS signs six articles, three in
 * category 101 and three in 104, among them the two with the most views after that of CUSTOMS is
 * left aside: 15260 and 11050.
 */
const EDITORS = texts('Velmor 编辑部', 'Velmor editors', 'Редакция Velmor')
/**
 * Since texts is called once here, the three records that name FREIGHT hold the very same value,
 * and so do those of the other authors. To give one article another author, put a new value into
 * its field; changing the shared one in place would rename the author in the other records too.
 * Two of the three are in category 105 and one is in 113, and all three carry topic 502.
 */
const FREIGHT = texts('物流周报', 'Freight Weekly', 'Логистика недели')
/**
 * Signs six articles in four categories: two each in 111 and 112, one each in 113 and 104. Each of
 * them has topic 501 or 512, and four have both. The reverse doesn't hold, as the free zone
 * article has 501 and is signed by FREIGHT, so a search by topic is no way to find the records of
 * this author. The one record without a cover is among the six.
 */
const CUSTOMS = texts('关务笔记', 'Customs Notes', 'Таможенные заметки')
/**
 * Signs two articles, the list for cold countries in category 104 and the parts stores in 101. The
 * English name brings its own "The", which the other languages have no need of, so a sentence
 * built around an author's name shouldn't add an article. A further author is best added as a
 * constant next to these, above the array: a texts call inside a record works as well, but the
 * spelling then has to be repeated, and corrected, in each record that uses it.
 */
const WORKSHOP = texts('维修车间', 'The Workshop', 'Мастерская')

/** Keeps a number with its sign. */
const NBSP = '\u00a0'

/** Articles that people of the trade would write. Those on single cars are made from the catalogue. */
export const ARTICLES: ArticleSeed[] = [
  {
    category: 111,
    topics: [501, 512, 521],
    author: CUSTOMS,
    views: 12840,
    daysAgo: 1,
    cover: { look: { body: 'van', colour: '3f7f86', seed: 201 }, scene: 'port' },
    title: texts(
      '符拉迪沃斯托克查验提速：三天变两天，前提是文件齐全',
      'Vladivostok clears cars in two days instead of three, if the papers are complete',
      'Во Владивостоке машины из Китая оформляют за два дня вместо трёх — если бумаги в порядке',
    ),
    summary: texts(
      '周一起港口新增第二条查验线，最先受益的是文件准备充分的买家。',
      'A second inspection lane has been open since Monday. Those with complete papers feel it first.',
      'В понедельник открылась вторая линия осмотра. Первыми это заметят те, у кого документы собраны заранее.',
    ),
    text: texts(
      `此前每台车卸船后要在堆场等待，再与查验员约时间。现在新能源车和混动车走单独的通道，平均停留时间从三天降到两天。
## 提前准备什么
- 电池证明，上面的序列号要与铭牌一致
- 出口登记证照片和俄文翻译件
- 发票与合同中的车架号逐位核对
[photo]
## 哪些情况仍然会慢
改装过的车辆、缺少铭牌的车辆，以及收货人信息与申报单不一致的车辆仍走人工通道。建议在付款前就把收货人写准确。`,
      `Until now every car waited in the yard after unloading and then for an appointment with an inspector. Electric cars and hybrids now have a lane of their own, and the average stay has gone from three days to two.
## What to prepare
- The battery certificate, with the same serial number as on the plate
- A photo of the export registration certificate and its translation
- The VIN, compared letter by letter in invoice and contract
[photo]
## What still takes long
Modified cars, cars without their plates and declarations with another consignee than the contract still go to an inspector. Have the consignee right before you pay.`,
      `До прошлой недели каждая машина после выгрузки стояла на площадке, а потом ждала своей очереди к инспектору. Теперь у электромобилей и гибридов своя линия, и средний срок сократился с трёх дней до двух.
## Что подготовить
- Сертификат батареи с тем же номером, что на табличке
- Фото свидетельства об экспортной регистрации и его перевод
- VIN, сверенный по буквам в инвойсе и договоре
[photo]
## Что по-прежнему долго
Переделанные машины, машины без табличек и декларации, где получатель не совпадает с договором, идут к инспектору. Проверьте получателя до оплаты.`,
    ),
  },
  {
    category: 105,
    topics: [502, 521],
    author: FREIGHT,
    views: 9120,
    daysAgo: 2,
    cover: { look: { body: 'suv', colour: '2b3d63', seed: 202 }, scene: 'port' },
    title: texts(
      '本月滚装船运价：远东持平，波斯湾小幅上涨',
      'Ro-Ro rates this month: the Far East stays, the Gulf rises a little',
      'Ставки на паром в этом месяце: Дальний Восток без изменений, Персидский залив чуть дороже',
    ),
    summary: texts(
      '上海到符拉迪沃斯托克每周两班，舱位充足；杰贝阿里方向建议提前两周订舱。',
      'Two sailings a week to Vladivostok have room. For Jebel Ali, book two weeks ahead.',
      'На Владивосток два рейса в неделю, места есть. На Джебель-Али бронируйте за две недели.',
    ),
    text: texts(
      `远东航线运力增加，抵消了燃油附加费的上调，整车运价与上月持平。波斯湾方向因为展会集中发运，舱位偏紧，均价上涨约 4%。
## 三条省钱的办法
- 避开月底，车商都赶在月底发车
- 两台车一起订舱，港口操作费只算一次
- 车辆油量控制在四分之一以内，可以免去抽油费
## 集装箱还是滚装船
价格较高的车辆更适合集装箱，车身不会沾上盐雾；普通家用车走滚装船，到港后彻底清洗一次即可。`,
      `More ships on the Far East line have made up for the higher price of fuel, and a car costs what it did last month. Towards the Gulf many cars leave for the fairs, space is short and the average has risen by about 4%.
## Three ways to pay less
- Avoid the end of the month, when every dealer ships
- Book two cars together and pay the port charges once
- Leave no more than a quarter of a tank, and nobody charges you for draining it
## Container or car carrier
For an expensive car a container is worth it, as no salt gets to the paint. A family car travels well on a carrier and wants one thorough wash afterwards.`,
      `На дальневосточной линии стало больше судов, и это перекрыло подорожание топлива: доставка стоит столько же, сколько в прошлом месяце. В сторону залива машины везут к выставкам, мест мало, и средняя ставка выросла примерно на 4 %.
## Три способа сэкономить
- Не отправляйте в конце месяца, когда отправляют все
- Бронируйте две машины вместе: портовые сборы платятся один раз
- Оставьте не больше четверти бака, тогда не придётся платить за слив
## Контейнер или паром
Дорогой машине нужен контейнер: соль не попадёт на краску. Семейная хорошо доедет на пароме, после него её нужно один раз тщательно вымыть.`,
    ),
  },
  {
    category: 112,
    topics: [501, 512, 521],
    author: CUSTOMS,
    views: 6310,
    daysAgo: 4,
    cover: { look: { body: 'suv', colour: 'e4e7ea', seed: 203 }, scene: 'street' },
    title: texts(
      '霍尔果斯口岸：电子预约上线，周三最空',
      'Khorgos now books by the hour, and Wednesday is the quiet day',
      'Хоргос: электронная очередь заработала, свободнее всего в среду',
    ),
    summary: texts(
      '预约到小时，迟到两小时内仍然有效。',
      'A slot holds for two hours, so a late truck no longer loses its day.',
      'Время держится два часа, и опоздавший автовоз не теряет день.',
    ),
    text: texts(
      `过去司机凌晨排队，现在由承运人在网上选择时段，系统给出车道编号。上线两周，小轿车的平均等待时间从六天降到四天。
## 买家需要做什么
把收货人的护照首页和税号发给车商，由车商随预约一起提交。周一和周五最忙，周三几乎不用等。
## 常见的退单原因
- 税号少一位
- 车辆颜色与登记证不一致
- 保险生效日期晚于入境日期`,
      `Drivers used to queue from before dawn. Now the carrier picks an hour online and gets the number of a lane. After two weeks a car waits four days on average, not six.
## What buyers do
Send the dealer the first page of the consignee’s passport and the tax number; both go in with the booking. Mondays and Fridays are full, on a Wednesday one hardly waits.
## Why bookings come back
- A digit of the tax number is missing
- The color differs from the registration
- The insurance begins after the day of entry`,
      `Раньше водители вставали в очередь до рассвета. Теперь перевозчик выбирает час на сайте и получает номер полосы. За две недели среднее ожидание сократилось с шести дней до четырёх.
## Что нужно от покупателя
Отправьте дилеру первую страницу паспорта получателя и налоговый номер: их подают вместе с бронью. В понедельник и пятницу тесно, в среду почти не ждут.
## Почему бронь возвращают
- Не хватает цифры в налоговом номере
- Цвет не совпадает со свидетельством
- Страховка начинается позже дня въезда`,
    ),
  },
  {
    category: 113,
    topics: [512, 501, 521],
    author: CUSTOMS,
    views: 4870,
    daysAgo: 6,
    cover: { look: { body: 'suv', colour: 'd9722e', seed: 204 }, scene: 'port' },
    title: texts(
      '出口海湾国家：一张清单讲清合格证明',
      'Cars for the Gulf: the conformity papers on one page',
      'Машины для стран Залива: сертификаты соответствия на одной странице',
    ),
    summary: texts(
      '轮胎温度等级是最常见的退运原因，发车前就能解决。',
      'Most cars are held for their tires, which are easily changed before shipping.',
      'Чаще всего машину задерживают из-за шин, а сменить их легко до отправки.',
    ),
    text: texts(
      `海湾国家对高温工况有额外要求。同一款车，国内版与出口版的空调压缩机和轮胎可能不同，这正是查验的重点。
## 发车前核对
- 轮胎温度等级不低于 B
- 厂家出具的年份证明原件
- 空调制冷剂标签清晰可读
[photo]
如果车商在本平台有“检测”服务，可以让检测师一并拍照存档，费用比到港后补办低得多。`,
      `The Gulf states ask for more because of the heat. The same model may have another compressor and other tires at home than for export, and that is what inspectors look at.
## Check before shipping
- Tires of temperature class B or better
- The maker’s letter for the year of build, in the original
- A readable label for the refrigerant
[photo]
If the dealer offers an inspection here, have the inspector take these photos as well. It costs far less than doing it in the port.`,
      `Из-за жары страны Залива требуют большего. У одной и той же модели компрессор и шины для Китая и для экспорта могут различаться, на это и смотрят инспекторы.
## Проверьте до отправки
- Температурный класс шин не ниже B
- Оригинал письма завода о годе выпуска
- Читаемую табличку хладагента
[photo]
Если у дилера есть услуга проверки, пусть эксперт сделает и эти фото. Это намного дешевле, чем оформлять в порту.`,
    ),
  },
  {
    category: 104,
    topics: [503, 504, 521],
    author: EDITORS,
    views: 15260,
    daysAgo: 7,
    cover: { look: { body: 'hatchback', colour: '2f5fb3', seed: 205 }, view: 'dials' },
    title: texts(
      '买二手电动车，先看这四个数字',
      'Four numbers to read before you buy a used electric car',
      'Четыре цифры, на которые смотрят, покупая электромобиль с пробегом',
    ),
    summary: texts(
      '健康度、压差、快充次数和最低温度，比里程表更说明问题。',
      'Health, cell balance, fast charges and the coldest day tell more than the odometer.',
      'Ёмкость, разброс ячеек, число быстрых зарядок и самый холодный день говорят больше, чем одометр.',
    ),
    text: texts(
      `里程表只说明车跑了多远，电池报告才说明它被怎样对待。让车商提供不超过两周的报告，并在视频里当场读一次。
## 怎么读报告
- 健康度：三年以内的车应在 92% 以上
- 单体压差：满电时不超过 30 毫伏
- 快充占比：低于一半最理想
- 最低温度：长期在零下 25 度以下使用的车要多问几句
## 价格怎么谈
健康度每低一个百分点，合理的折让约为车价的 0.7%。把报告发在聊天里再谈价格，双方都省时间。`,
      `The odometer says how far a car went, the battery report says how it was treated. Ask for one that is no older than two weeks, and have it read again during a video call.
## How to read it
- Health: above 92% for a car of up to three years
- Cell balance: no more than 30 millivolts apart at full charge
- Fast charges: fewer than half of all
- Coldest day: ask more about a car that lived below −25 °C
## What it means for the price
A point of health is worth about 0.7% of the price. Put the report into the chat before you bargain, and it will take half the time.`,
      `Одометр говорит, сколько машина проехала, а отчёт о батарее — как с ней обращались. Попросите отчёт не старше двух недель и пусть его считают ещё раз во время видеозвонка.
## Как его читать
- Ёмкость: для машины до трёх лет — выше 92 %
- Разброс ячеек: не больше 30 милливольт при полном заряде
- Быстрые зарядки: меньше половины всех
- Самый холодный день: о машине, жившей при −25 °C, спросите подробнее
## Что это значит для цены
Один процент ёмкости — примерно 0,7 % цены. Отправьте отчёт в чат до торга, и разговор будет вдвое короче.`,
    ),
  },
  {
    category: 104,
    topics: [509, 521],
    author: EDITORS,
    views: 8430,
    daysAgo: 9,
    cover: { look: { body: 'sedan', colour: 'a9afb6', seed: 206 } },
    title: texts(
      '从下单到付款：每一步谁在等谁',
      'From order to payment: who waits for whom at each step',
      'От заказа до оплаты: кто кого ждёт на каждом шаге',
    ),
    summary: texts(
      '先确认车辆，再签合同，最后付款。顺序不对就停下来问。',
      'The car is confirmed, then the contract is signed, then you pay. If anyone changes this sequence, stop and ask.',
      'Сначала подтверждают машину, потом подписывают договор, потом платят. Если порядок меняют — остановитесь и уточните.',
    ),
    text: texts(
      `下单后车辆立即锁定，其他买家无法再下单。车商核对车辆与价格，平台随即生成三份文件。
## 签字之前
仔细核对车架号、总价和目的港。双方签署之后订单不能再取消，因此有疑问要在签字前提出。
## 付款
合同盖章之后再付款。收款账户写在订单的形式发票和付款页上。任何人在聊天里发来的账户都不要使用，请直接联系平台客服。
- 转账附言写付款单号
- 上传回单，平均一个工作日完成核对
- 分两次付款时，每次都要上传回单`,
      `An order locks the car at once, and nobody else can buy it. The dealer checks car and price, and three documents appear.
## Before you sign
Compare the VIN, the total and the port. Once both sides have signed, the order can no longer be cancelled, so ask your questions before you sign.
## Paying
Pay once the contract is sealed. The bank details are on the order’s invoice and on its payment page. Never use an account that somebody sends you in a chat; write to support instead.
- Give the payment number as the reference
- Upload the receipt; checking takes a working day on average
- If you pay in two parts, upload both receipts`,
      `Заказ сразу закрепляет машину, другой покупатель её уже не купит. Дилер проверяет машину и цену, и появляются три документа.
## До подписи
Сверьте VIN, сумму и порт. Когда подпишут обе стороны, отменить заказ будет нельзя, поэтому все вопросы задайте до подписи.
## Оплата
Платите, когда на договоре стоит печать. Реквизиты указаны в инвойсе и на странице оплаты заказа. Не платите на счёт, который прислали в чате, — напишите в поддержку.
- В назначении укажите номер платежа
- Загрузите чек: проверка занимает в среднем рабочий день
- При оплате двумя частями загрузите оба чека`,
    ),
  },
  {
    category: 104,
    topics: [511, 503, 521],
    author: WORKSHOP,
    views: 5920,
    daysAgo: 12,
    cover: { look: { body: 'suv', colour: 'a9afb6', seed: 207 }, view: 'wheel', scene: 'street' },
    title: texts(
      '给寒冷地区的买家：发车前就该装好的六样东西',
      'For cold countries: six things to have fitted before the car leaves',
      'Для холодных регионов: шесть вещей, которые ставят до отправки',
    ),
    summary: texts(
      '在国内加装的费用通常只有当地的三分之一。',
      'Fitted in China they cost about a third of what your own garage asks.',
      'В Китае установка стоит примерно втрое дешевле, чем дома.',
    ),
    text: texts(
      `车到了零下三十度的城市才想起来加装，既贵又要等配件。下面这些让车商在发车前完成，随车带一张清单。
- 低温玻璃水和防冻液
- 前挡风玻璃加热丝
- 冬季轮胎，随车放在后备厢
- 橡胶脚垫，边缘要高
- 电池预热功能开启并演示一次
- 门锁除冰剂，放在包里而不是车里
[photo]
让车商录一段开机视频，把每一项都拍到，既是验收也是保修凭证。`,
      `In a city at −30 °C these things are expensive and the parts take weeks. Have the dealer do them before shipping, with a list that travels in the car.
- Washer fluid and coolant for deep frost
- A heated windshield
- Winter tires, sent along in the trunk
- Rubber mats with a high edge
- Battery preheating, switched on and shown to you once
- De-icer for the locks, in your bag and not in the car
[photo]
Ask for one video that shows every item. It is your acceptance and your warranty in one.`,
      `В городе, где −30 °C, всё это дорого, а детали едут неделями. Пусть дилер сделает это до отправки и положит список в машину.
- Омывайка и антифриз для сильного мороза
- Подогрев лобового стекла
- Зимние шины — поедут в багажнике
- Резиновые коврики с высоким бортом
- Подогрев батареи: включить и один раз показать
- Размораживатель замков — в сумке, а не в машине
[photo]
Попросите одно видео, где видно каждый пункт. Это и приёмка, и гарантия.`,
    ),
  },
  {
    category: 101,
    topics: [503, 521],
    author: EDITORS,
    views: 11050,
    daysAgo: 3,
    cover: { look: { body: 'coupe', colour: 'a81e2b', seed: 208 } },
    title: texts(
      '上月出口数据：每三台新车中就有一台新能源',
      'Last month’s exports: one new car in three has a plug',
      'Экспорт за прошлый месяц: каждая третья новая машина заряжается от розетки',
    ),
    summary: texts(
      '混动车增长最快，中亚和中东是主要目的地。',
      'Plug-in hybrids grow fastest, most of them for Central Asia and the Middle East.',
      'Быстрее всего растут подключаемые гибриды, большинство едет в Центральную Азию и на Ближний Восток.',
    ),
    text: texts(
      `与去年同期相比，纯电车出口增长平稳，插电混动的增幅接近一倍。原因很简单：充电桩还在建设中，而加油站到处都有。
## 买家在选什么
紧凑型 SUV 仍占一半以上，七座车的询盘明显增加。二手车里，一到两年的准新车最受欢迎，平均价格比新车低三成。
## 接下来看什么
季末是车商冲量的时候，库存车的优惠通常提前两周开始。如果不急，可以把心仪的车先收藏，降价时会看到。`,
      `Electric cars grew steadily against last year, plug-in hybrids nearly doubled. The reason is plain: chargers are still being built, and gas stations are everywhere.
## What buyers choose
More than half are compact SUVs, and many more people ask for seven seats. Among used cars those of one or two years sell best, at about 30% below the price of a new one.
## What comes next
Dealers want their figures for the quarter, so cars in stock get cheaper two weeks before its end. If you have time, keep your favorites and watch their prices.`,
      `Электромобили росли ровно, а подключаемые гибриды почти удвоились. Причина проста: зарядки ещё строят, а заправки есть везде.
## Что выбирают
Больше половины — компактные кроссоверы, и заметно чаще спрашивают семь мест. Среди машин с пробегом лучше всего продаются годовалые и двухлетние: они примерно на 30 % дешевле новых.
## Чего ждать
Дилерам нужны итоги квартала, поэтому за две недели до его конца складские машины дешевеют. Если не спешите, добавьте машины в избранное и следите за ценой.`,
    ),
  },
  {
    category: 101,
    topics: [508],
    author: WORKSHOP,
    views: 3980,
    daysAgo: 11,
    cover: { look: { body: 'mpv', colour: '24262b', seed: 209 }, view: 'engine' },
    title: texts(
      '海外配件仓扩建，常用件三天送达',
      'Parts stores abroad are growing: common parts arrive in three days',
      'Склады запчастей за рубежом растут: ходовые детали приходят за три дня',
    ),
    summary: texts(
      '阿拉木图、迪拜和符拉迪沃斯托克的仓库已覆盖四百种常用配件。',
      'Almaty, Dubai and Vladivostok now keep four hundred common parts.',
      'В Алматы, Дубае и Владивостоке держат четыреста ходовых позиций.',
    ),
    text: texts(
      `滤芯、刹车片、车灯和后视镜占到维修订单的八成。把它们放在离车主近的地方，比空运快得多，也便宜得多。
## 怎么查有没有货
在合作商页面按“配件供应”筛选，直接把零件号发给对方。没有零件号时，车架号后八位也可以。
不常用的配件仍从国内发货，跟随下一批整车运输，平均十二天。`,
      `Filters, brake pads, lamps and mirrors are eight of ten repairs. Keeping them near the drivers is faster than flying them in, and far cheaper.
## How to find a part
Choose “Parts” among the partners and send them the number of the part. Without it the last eight characters of the VIN will do.
Rare parts still come from China, with the next cars that are shipped, in twelve days on average.`,
      `Фильтры, колодки, фары и зеркала — это восемь ремонтов из десяти. Держать их рядом с водителем быстрее и намного дешевле, чем везти самолётом.
## Как найти деталь
Среди партнёров выберите «Запчасти» и отправьте номер детали. Если его нет, хватит последних восьми знаков VIN.
Редкие детали по-прежнему едут из Китая с ближайшей партией машин, в среднем двенадцать дней.`,
    ),
  },
  {
    category: 101,
    topics: [510, 521],
    author: EDITORS,
    views: 4410,
    daysAgo: 15,
    cover: { look: { body: 'suv', colour: '45604d', seed: 210 }, view: 'screen' },
    title: texts(
      '车机语言：厂家开始在出厂时提供俄语和阿拉伯语',
      'Makers now build in Russian and Arabic menus at the factory',
      'Заводы начали ставить русское и арабское меню сразу',
    ),
    summary: texts(
      '不再需要第三方改装，升级后也不会恢复成中文。',
      'No more workshop software that turns back to Chinese after an update.',
      'Больше никаких прошивок, которые после обновления возвращают китайский.',
    ),
    text: texts(
      `过去车商在发车前自行安装语言包，升级一次就可能失效。今年下半年起，多家厂家在出口批次中直接预装多种语言。
## 怎么确认
在视频看车时请车商打开设置页面，切换一次语言。能切换、重启后仍保留，就是原厂语言。
二手车仍以改装为主，价格一般已包含在车价里，下单前在聊天中写清楚。`,
      `Dealers used to install a language themselves, and the next update could take it away. Since summer several makers deliver their export cars with a choice of languages.
## How to make sure
Ask the dealer to switch the language during a video call and to restart the car. If it stays, it is the maker’s own.
In used cars it is still added by the dealer, mostly within the price. Write it down in the chat before you order.`,
      `Раньше язык ставили сами дилеры, и очередное обновление могло его стереть. С лета несколько заводов выпускают экспортные машины с выбором языков.
## Как убедиться
Попросите дилера во время видеозвонка сменить язык и перезапустить машину. Если язык остался — он заводской.
В машинах с пробегом его по-прежнему ставит дилер, обычно за ту же цену. Зафиксируйте это в чате до заказа.`,
    ),
  },
  {
    category: 111,
    topics: [512, 521],
    author: CUSTOMS,
    views: 7350,
    daysAgo: 18,
    cover: { look: { body: 'suv', colour: '767c86', seed: 211 }, scene: 'street' },
    title: texts(
      '俄罗斯电子车辆护照：五步办完',
      'The electronic vehicle passport in Russia, in five steps',
      'ЭПТС на ввезённую машину: пять шагов',
    ),
    summary: texts(
      '实验室只需要车一天，其余时间都在等文件。',
      'The laboratory needs the car for one day. The rest is waiting for papers.',
      'Лаборатории машина нужна на один день, остальное — ожидание бумаг.',
    ),
    text: texts(
      `电子护照是上牌的前提，可以自己办，也可以委托合作商中的报关公司。
- 完成清关，拿到关税单
- 预约实验室，准备车架号和发动机号照片
- 安装紧急呼叫装置
- 取得安全结论
- 在系统中生成电子护照
## 需要多久
自己办理通常九到十二天。委托办理价格更高，但不需要请假。`,
      `Without the passport there are no plates. You can do it yourself or give it to one of the customs firms among the partners.
- Clear the car and get the customs receipt
- Book a laboratory, with photos of the VIN and the engine number
- Have the emergency call button fitted
- Receive the safety certificate
- Have the passport issued in the register
## How long it takes
Nine to twelve days if you do it yourself. A firm costs more, but no days off.`,
      `Без ЭПТС не поставить машину на учёт. Можно оформить самому или поручить таможенной компании из раздела партнёров.
- Растаможить машину и получить ордер
- Записаться в лабораторию, подготовить фото VIN и номера двигателя
- Установить кнопку экстренного вызова
- Получить заключение о безопасности
- Оформить паспорт в системе
## Сколько это занимает
Самостоятельно — девять-двенадцать дней. Компания возьмёт дороже, зато не придётся отпрашиваться с работы.`,
    ),
  },
  {
    category: 105,
    topics: [502],
    author: FREIGHT,
    views: 3560,
    daysAgo: 14,
    cover: { look: { body: 'pickup', colour: 'b49a72', seed: 212 }, scene: 'port' },
    title: texts(
      '中欧班列运整车：比海运快两周，适合哪些车',
      'Cars by rail to Minsk: two weeks faster than the sea, and right for some',
      'Машины поездом до Минска: на две недели быстрее моря, но не для всех',
    ),
    summary: texts(
      '铁路对高度有限制，皮卡和厢式车要先量尺寸。',
      'Rail cars limit the height, so measure pickups and vans first.',
      'У платформ есть предел по высоте: пикап и фургон сначала измерьте.',
    ),
    text: texts(
      `从重庆到明斯克平均十九天，其中口岸换装两天。班列按固定时刻发车，比海运更容易安排提车时间。
## 适合
- 价格较高、希望尽快到手的车辆
- 电池电量可以保持在 40% 左右的新能源车
## 不适合
- 高度超过 1.95 米的车辆
- 需要在途中多次转运的目的地
报价页面可以直接比较两种方式，记得看有效期。`,
      `From Chongqing to Minsk takes nineteen days on average, two of them for changing wagons at the border. Trains leave by timetable, so the day of delivery is easier to plan than at sea.
## Good for
- Expensive cars that are wanted soon
- Electric cars that can travel at about 40% charge
## Not for
- Cars higher than 1.95 m
- Places that need several more changes
The freight page compares both. Check how long a quote is valid.`,
      `От Чунцина до Минска в среднем девятнадцать дней, из них два — смена вагонов на границе. Поезда идут по расписанию, и день выдачи легче спланировать, чем при доставке морем.
## Подходит
- Дорогим машинам, которые ждут скоро
- Электромобилям, которые могут ехать с зарядом около 40 %
## Не подходит
- Машинам выше 1,95 м
- Городам, куда нужны ещё пересадки
Страница тарифов сравнивает оба способа. Проверьте, до какого числа действует тариф.`,
    ),
  },
  {
    category: 112,
    topics: [501, 509],
    author: CUSTOMS,
    views: 2890,
    daysAgo: 21,
    cover: { look: { body: 'sedan', colour: '2f5fb3', seed: 213 }, scene: 'street' },
    title: texts(
      '乌兹别克斯坦：个人进口车辆的费用怎么算',
      'Uzbekistan: what a private import costs, line by line',
      'Узбекистан: из чего складывается ввоз машины для себя',
    ),
    summary: texts(
      '关税、消费税、增值税和手续费，用一台混动车举例。',
      'Duty, excise, VAT and fees, worked out for one hybrid.',
      'Пошлина, акциз, НДС и сборы на примере одного гибрида.',
    ),
    text: texts(
      `费用取决于车龄、动力类型和申报价格。混动车的税率低于汽油车，三年以内的车低于更旧的车。
## 举例
一台一年车龄的混动 SUV，合同价 12 万元，运费 8 千元。税基是两者之和，各项费用合计约为税基的三成。
- 保留运费发票，它会计入税基
- 合同价格与转账金额必须一致
- 付款凭证翻译成俄文或乌兹别克文
最终金额以海关计算为准，清关公司可以提前给出书面估算。`,
      `It depends on age, engine and declared price. Hybrids pay less than gasoline cars, and cars of up to three years less than older ones.
## An example
A hybrid SUV, one year old, for ¥120,000 with ¥8,000 of freight. Both together are the base, and all charges come to about a third of it.
- Keep the freight invoice, as it is part of the base
- The price in the contract must be the amount you transferred
- Have the proof of payment translated into Russian or Uzbek
Customs has the last word; a broker gives you a written estimate before.`,
      `Всё зависит от возраста, двигателя и заявленной цены. Гибриды платят меньше бензиновых, машины до трёх лет — меньше, чем старше.
## Пример
Годовалый гибридный кроссовер за 120 000 юаней и доставка за 8 000. База — их сумма, все платежи вместе составят около трети от неё.
- Сохраните счёт за доставку, он входит в базу
- Цена в договоре должна совпадать с суммой перевода
- Переведите платёжный документ на русский или узбекский
Окончательную сумму считает таможня, брокер заранее даст письменную оценку.`,
    ),
  },
  {
    category: 104,
    topics: [505, 521],
    author: EDITORS,
    views: 6740,
    daysAgo: 24,
    cover: { look: { body: 'mpv', colour: 'e4e7ea', seed: 214 }, view: 'interior' },
    title: texts(
      '视频看车：十分钟里该看什么',
      'Seeing a car by video call: what to ask for in ten minutes',
      'Машина по видеосвязи: что успеть посмотреть за десять минут',
    ),
    summary: texts(
      '让车商从冷车启动开始拍，一镜到底。',
      'Have the dealer begin with a cold start and film without a cut.',
      'Пусть дилер начнёт с холодного пуска и снимает без остановок.',
    ),
    text: texts(
      `照片只展示车商想让你看到的角度，视频则由你来决定。约一个双方都白天的时间，光线比清晰度更重要。
## 顺序
- 冷车启动，听声音
- 绕车一圈，停在每个接缝处
- 底盘和减震器
- 仪表盘、故障灯和里程
- 车架号，与行驶证放在同一画面
[photo]
通话结束后，请车商把录像和保养记录发在聊天里，方便日后核对。`,
      `Photos show what the dealer wants to show; in a call you decide. Choose a time when it is day for both of you, as light matters more than sharpness.
## The order
- A cold start, and listen
- Once around the car, with a stop at each gap
- Underside and shock absorbers
- Instruments, warning lights and mileage
- The VIN, in one picture with the registration
[photo]
Afterwards ask for the recording and the service records in the chat, so that you can look again.`,
      `Фото показывают то, что хочет показать дилер, а в звонке решаете вы. Выберите время, когда у обоих день: свет важнее чёткости.
## Порядок
- Холодный пуск — слушаем
- Один круг вокруг машины с остановкой у каждого зазора
- Днище и амортизаторы
- Приборы, лампы ошибок и пробег
- VIN в одном кадре со свидетельством
[photo]
Потом попросите прислать в чат запись и сервисную историю, чтобы можно было пересмотреть.`,
    ),
  },
  {
    category: 113,
    topics: [502, 501],
    author: FREIGHT,
    views: 2470,
    daysAgo: 27,
    cover: { look: { body: 'suv', colour: 'b49a72', seed: 215 }, scene: 'port' },
    title: texts(
      '杰贝阿里自贸区：先入区再清关，能省多少',
      'Jebel Ali free zone: storing first and clearing later',
      'Свободная зона Джебель-Али: сначала хранение, потом растаможка',
    ),
    summary: texts(
      '适合一次进口多台、分批销售的买家。',
      'Worth it for those who bring several cars and sell them one by one.',
      'Выгодно тем, кто ввозит несколько машин и продаёт их по одной.',
    ),
    text: texts(
      `车辆进入自贸区后暂不缴税，卖出时再逐台清关。堆存费按天计算，前十天免费。
## 什么时候划算
三台以上、预计两个月内售出。单台自用车直接清关更省事，总费用也更低。
- 提前登记公司贸易许可
- 每台车单独开具装箱单
- 电动车需停放在指定区域`,
      `In the zone a car pays no duty until it is sold. Storage is charged by the day, after ten free ones.
## When it pays
For three cars or more that will be sold within two months. A single car of your own is cheaper to clear at once.
- Register the company’s trade licence first
- Have a packing list for each car
- Electric cars stand in an area of their own`,
      `Пока машина в зоне, пошлину не платят, каждую растаможивают при продаже. Хранение считают по дням, первые десять бесплатно.
## Когда выгодно
Если машин три и больше и они продадутся за два месяца. Одну машину для себя дешевле оформить сразу.
- Заранее зарегистрируйте торговую лицензию
- На каждую машину — свой упаковочный лист
- Электромобили стоят на отдельной площадке`,
    ),
  },
  {
    category: 101,
    topics: [504, 521],
    author: EDITORS,
    views: 5180,
    daysAgo: 30,
    cover: { look: { body: 'suv', colour: 'a81e2b', seed: 216 }, scene: 'studio-light' },
    title: texts(
      '增程、插混还是油混：三种混动一次讲清',
      'Range extender, plug-in or full hybrid: the three kinds in plain words',
      'Последовательный, подключаемый, обычный: три вида гибридов простыми словами',
    ),
    summary: texts(
      '先看每天开多远，再看家里能不能充电。',
      'First look at how far you drive a day, then at whether you can charge at home.',
      'Сначала посчитайте, сколько ездите в день, потом — есть ли дома розетка.',
    ),
    text: texts(
      `增程车由电机驱动，发动机只发电，市区安静，高速油耗略高。插电混动两种动力都能直接驱动车轮，长途更省。油混不需要充电，也享受不到低价电。
## 怎么选
- 每天五十公里以内、家里能充电：插电混动
- 市区为主、偶尔长途：增程
- 没有充电条件：油混
## 二手车要注意
插电车型要看电池报告，增程车型还要看发动机运行小时数，它比里程更能反映磨损。`,
      `In a range extender the wheels are driven by the motor alone and the engine makes power: quiet in town, a little thirstier on the highway. In a plug-in hybrid both can drive, which saves fuel on long trips. A full hybrid needs no plug, and gets no cheap power either.
## How to choose
- Up to 50 km a day and a socket at home: a plug-in
- Mostly in town, long trips now and then: a range extender
- No place to charge: a full hybrid
## Used ones
Read the battery report of a plug-in. For a range extender also ask for the engine’s hours, which tell more than the mileage.`,
      `В последовательном гибриде колёса крутит только мотор, а двигатель вырабатывает ток: в городе тихо, на трассе расход чуть выше. В подключаемом ведут оба, и в дальней дороге он экономнее. Обычный не заряжают от сети, но и дешёвого тока он не получает.
## Как выбрать
- До 50 км в день и розетка дома — подключаемый
- В основном город, иногда дальняя дорога — последовательный
- Заряжать негде — обычный
## С пробегом
У подключаемого смотрите отчёт о батарее. У последовательного спросите ещё и моточасы двигателя: они говорят больше, чем километры.`,
    ),
  },
  {
    category: 104,
    topics: [501, 512],
    author: CUSTOMS,
    views: 1730,
    daysAgo: 5,
    title: texts(
      '收货人怎么写，海关才不会退回',
      'How to write the consignee so that customs take it',
      'Как указать получателя, чтобы таможня не вернула',
    ),
    summary: texts(
      '三个国家的写法，照抄即可。',
      'The form that three countries expect, ready to copy.',
      'Образцы для трёх стран — можно переписать.',
    ),
    text: texts(
      String.raw`收货人在合同、发票和申报单上必须一字不差。"差不多"不算一致：少一个字母，车就要在堆场多等一周。
## 按国家抄写
### 俄罗斯
SOKOLOV ALEXEY IVANOVICH \ ul. Svetlanskaya, 12, kv. 34 \ 690091 Vladivostok \ ИНН №${NBSP}250000000000
### 哈萨克斯坦
TOO "Altyn Auto & Co" \ пр. Абая, 44 \ 050000 Алматы \ БИН 000000000000
### 格鲁吉亚
GIORGI MAISURADZE \ 7 Rustaveli Ave. \ 6000 Batumi
## 最常见的三个错误
- 护照写 ALEXEY，合同写 ALEKSEI
- 公司名称里漏掉引号或 &
- 地址写了公司，收货人写了个人
拿不准时，把护照首页发给车商，请对方照着打字。`,
      String.raw`Contract, invoice and declaration must name the consignee letter by letter. "Almost the same" is not the same: one missing letter costs a week in the yard.
## Ready to copy
### Russia
SOKOLOV ALEXEY IVANOVICH \ ul. Svetlanskaya, 12, kv. 34 \ 690091 Vladivostok \ ИНН №${NBSP}250000000000
### Kazakhstan
TOO "Altyn Auto & Co" \ пр. Абая, 44 \ 050000 Алматы \ БИН 000000000000
### Georgia
GIORGI MAISURADZE \ 7 Rustaveli Ave. \ 6000 Batumi
## Three common mistakes
- ALEXEY in the passport, ALEKSEI in the contract
- A company's name without its quotation marks or its &
- A firm's address with a person's name
If in doubt, send the dealer the first page of your passport and let them copy it.`,
      String.raw`В договоре, инвойсе и декларации получатель должен совпадать буква в букву. "Почти так же" не считается: одна пропавшая буква — неделя на площадке.
## Образцы
### Россия
SOKOLOV ALEXEY IVANOVICH \ ul. Svetlanskaya, 12, kv. 34 \ 690091 Vladivostok \ ИНН №${NBSP}250000000000
### Казахстан
TOO "Altyn Auto & Co" \ пр. Абая, 44 \ 050000 Алматы \ БИН 000000000000
### Грузия
GIORGI MAISURADZE \ 7 Rustaveli Ave. \ 6000 Batumi
## Три частые ошибки
- В паспорте ALEXEY, в договоре ALEKSEI
- Название компании без кавычек или без &
- Адрес фирмы, а получатель — человек
Сомневаетесь — отправьте дилеру первую страницу паспорта, пусть перепишет с неё.`,
    ),
  },
]
