/*
 * Supplies written conversations between buyers and dealers, and short exchanges to fill further
 * ones. TALKS begins with LONG_TALK, whose last episode ended 84 hours ago. The talk after it,
 * between the same two, has pauses of 2261 minutes in all and ended 0.4 hours ago, so it began
 * about 38 hours ago and does not overlap. Longer pauses there must keep within that gap. The list
 * is not sorted by time: 50 hours stands before 31. A talk with staff is a separate one, even
 * where buyer and dealer are the same. A call of 0 seconds is one that was missed, as the dealer's
 * apology after it shows.
 */
import { texts, type Texts } from '../core/texts'
import { buyer, dealer, type Talk } from './sample-lines'
import { LONG_TALK } from './sample-long-talk'

/** Conversations worth reading. */
export const TALKS: Talk[] = [
  ...LONG_TALK,
  {
    buyer: 'Alexey Sokolov',
    dealerId: 1,
    vehicleId: 1001,
    hoursAgo: 0.4,
    lines: [
      buyer(
        0,
        '您好！白色那台 L7 还在吗？',
        'Hello! Is the white L7 still there?',
        'Здравствуйте! Белый L7 ещё есть?',
      ),
      { by: 'dealer', after: 2, card: 1001 },
      dealer(
        1,
        '您好！在的，车就停在展厅，一手车。',
        'Hello! Yes, it stands in the showroom. One owner.',
        'Здравствуйте! Да, стоит в шоуруме. Один владелец.',
      ),
      buyer(4, '太好了。有事故记录吗？', 'Great. Any accidents?', 'Отлично. Аварии были?'),
      dealer(
        3,
        '没有事故，右后门补过一次漆，可以拍细节给您。',
        'None. The right rear door was repainted once, I can show it up close.',
        'Нет. Один раз красили правую заднюю дверь, могу показать вблизи.',
      ),
      buyer(
        6,
        '能发几张内饰照片吗？',
        'Could you send photos of the cabin?',
        'Пришлите фото салона, пожалуйста.',
      ),
      { by: 'dealer', after: 5, photo: 'interior' },
      { by: 'dealer', after: 1, photo: 'boot' },
      dealer(1, '座椅几乎没有磨损。', 'The seats are hardly worn.', 'Сиденья почти как новые.'),
      { by: 'dealer', after: 2, video: 'suv-white' },
      buyer(
        15,
        '空气悬架工作正常吗？',
        'Does the air suspension work well?',
        'Пневмоподвеска исправна?',
      ),
      dealer(
        4,
        '正常，可以视频给您演示升降。',
        'Yes. I can show it going up and down in a video call.',
        'Да, могу показать по видео, как поднимается и опускается.',
      ),
      buyer(2, '好的，我现在有空。', 'Good, I have time now.', 'Давайте, я сейчас свободен.'),
      { by: 'dealer', after: 1, call: { kind: 'video', seconds: 372 } },
      buyer(
        8,
        '看得很清楚，谢谢！',
        'I could see everything, thank you!',
        'Всё видно отлично, спасибо!',
      ),
      dealer(
        2,
        '不客气。还有什么想了解的吗？',
        'You are welcome. Anything else?',
        'Пожалуйста. Есть ещё вопросы?',
      ),
      buyer(
        1440,
        '运到符拉迪沃斯托克一共多少钱？',
        'What would it be to Vladivostok, all together?',
        'Сколько выйдет до Владивостока со всем?',
      ),
      dealer(
        9,
        '车价加滚装运费，您在订单里能看到明细，到港大约 14 天。',
        'The car plus Ro-Ro freight. Your order shows each part. About 14 days to the port.',
        'Машина плюс доставка паромом, в заказе всё по строкам. До порта около 14 дней.',
      ),
      buyer(
        5,
        '俄语菜单什么时候装？',
        'When do you install the Russian menu?',
        'Когда поставите русское меню?',
      ),
      dealer(
        2,
        '发车前两天装好，会拍视频给您。',
        'Two days before shipping. I will send you a video.',
        'За два дня до отправки, пришлю видео.',
      ),
      { by: 'dealer', after: 25, contract: 1085 },
      dealer(
        1,
        '星越 L 的合同出好了，请您签字。',
        'The contract for the Monjaro is ready for you to sign.',
        'Договор на Monjaro готов, подпишите, пожалуйста.',
      ),
      buyer(6, '晚上看完就签。', 'I will read and sign it tonight.', 'Вечером прочитаю и подпишу.'),
      buyer(
        610,
        '黑色 L7 我也下单了，麻烦拍一段启动发动机的视频。',
        'I have ordered the black L7, too. Please film how the engine starts.',
        'Чёрный L7 тоже заказал. Снимите, пожалуйста, запуск двигателя.',
      ),
      { by: 'buyer', after: 1, order: 1084 },
      dealer(
        5,
        '好的，明天一早拍。',
        'Gladly, first thing tomorrow.',
        'Хорошо, завтра с утра сниму.',
      ),
      buyer(
        48,
        '我的报关行需要电池证明。',
        'My broker wants the battery certificate.',
        'Моему брокеру нужен сертификат батареи.',
      ),
      dealer(
        6,
        '没问题，我发在聊天里。',
        'No problem, I will send it here in the chat.',
        'Без проблем, пришлю сюда, в чат.',
      ),
      { by: 'buyer', after: 30, call: { kind: 'audio', seconds: 0 } },
      dealer(
        11,
        '抱歉刚才在开车，您说。',
        'Sorry, I was driving. Please go on.',
        'Извините, был за рулём. Слушаю вас.',
      ),
      buyer(
        3,
        '有电池报告吗？报关行在等。',
        'Do you have a battery report? My broker needs it.',
        'Есть отчёт по батарее? Брокер ждёт.',
      ),
      dealer(
        2,
        '有的，电池健康度 97%，报告今天发给您。',
        'Yes, battery health is 97%. I will send you the report today.',
        'Да, ёмкость батареи 97 %. Отчёт пришлю сегодня.',
      ),
    ],
  },
  {
    buyer: 'Alexey Sokolov',
    dealerId: 2,
    vehicleId: 1011,
    hoursAgo: 3,
    lines: [
      buyer(
        0,
        '炮的货箱有防护层吗？',
        'Is the bed of the Poer lined?',
        'У Poer кузов с покрытием?',
      ),
      dealer(7, '有，原厂喷涂的。', 'Yes, sprayed at the factory.', 'Да, заводское.'),
      dealer(
        140,
        '皮卡到堆场了，今晚发照片给您。',
        'The Poer is at the yard, photos this evening.',
        'Poer уже на площадке, вечером пришлю фото.',
      ),
    ],
  },
  {
    buyer: 'Екатерина Лунина',
    dealerId: 1,
    vehicleId: 1001,
    hoursAgo: 5,
    lines: [
      buyer(
        0,
        '您好！后排能装三个儿童座椅吗？',
        'Hello! Do three child seats fit in the back?',
        'Здравствуйте! Сзади встанут три детских кресла?',
      ),
      dealer(
        3,
        '两个很宽松，三个要选窄一点的。',
        'Two easily, three if they are narrow.',
        'Два — свободно, три — если узкие.',
      ),
      buyer(
        20,
        '可以预留到周五吗？',
        'Can you keep it until Friday?',
        'Можно забронировать до пятницы?',
      ),
    ],
  },
  {
    buyer: 'Rashid Aliyev',
    dealerId: 1,
    hoursAgo: 20,
    lines: [
      buyer(
        0,
        '我们公司想买两台，有优惠吗？',
        'We would take two for our company. Is there a discount?',
        'Возьмём две машины на компанию. Будет скидка?',
      ),
      dealer(
        12,
        '两台可以免国内运费。',
        'For two cars transport within China is free.',
        'За две машины доставка по Китаю бесплатно.',
      ),
      buyer(9, '请把形式发票发给我。', 'Please send the invoice.', 'Пришлите, пожалуйста, инвойс.'),
      dealer(
        30,
        '好的，公司抬头和税号发我一下。',
        'Of course. I need the company’s name and tax number.',
        'Конечно. Пришлите название компании и налоговый номер.',
      ),
    ],
  },
  {
    buyer: 'Khalid Al Mansoori',
    dealerId: 1,
    staff: '王磊',
    vehicleId: 1001,
    hoursAgo: 26,
    lines: [
      buyer(
        0,
        '这台车符合海湾标准吗？',
        'Does the car meet the Gulf standards?',
        'Машина соответствует стандартам стран Залива?',
      ),
      dealer(
        5,
        '轮胎需要更换，我们发车前处理。',
        'The tires have to be changed, we do that before shipping.',
        'Нужно сменить шины, сделаем до отправки.',
      ),
      { by: 'dealer', after: 1, photo: 'front34' },
      buyer(
        40,
        '谢谢，明天给您答复。',
        'Thanks, I will answer tomorrow.',
        'Спасибо, отвечу завтра.',
      ),
    ],
  },
  {
    buyer: 'Alexey Sokolov',
    dealerId: 1,
    staff: '王磊',
    hoursAgo: 50,
    lines: [
      buyer(
        0,
        '除了 L7，店里有没有七座车？',
        'Besides the L7, do you have anything with seven seats?',
        'Кроме L7, есть что-нибудь на семь мест?',
      ),
      dealer(
        4,
        '下周到一台，到了告诉您。',
        'One comes next week, I will tell you.',
        'На следующей неделе придёт одна, сообщу.',
      ),
    ],
  },
  {
    buyer: 'Omar Haddad',
    dealerId: 20,
    vehicleId: 1005,
    hoursAgo: 31,
    lines: [
      buyer(
        0,
        '坦克 300 跑过沙漠吗？',
        'Has the Tank 300 been in the desert?',
        'Tank 300 бывал в пустыне?',
      ),
      { by: 'dealer', after: 6, card: 1005 },
      dealer(
        1,
        '没有，一直在杭州市区开。',
        'No, it has only been driven in Hangzhou.',
        'Нет, ездил только по Ханчжоу.',
      ),
      { by: 'dealer', after: 3, photo: 'engine' },
      buyer(15, '发动机舱很干净。', 'The engine bay is very clean.', 'Под капотом чисто.'),
    ],
  },
]

/**
 * A pair is simpler than a Line: it has no speaker, no minutes and no car, so whoever builds a
 * talk from it must supply them. The buyer asks and the dealer answers. The pairs below name no
 * model, price or town, which lets them stand in a talk about one car as well as another. A new
 * pair should keep to that, and should not lean on a pair before it, since nothing here ties them
 * to an order.
 */
interface Exchange {
  /**
   * Has to make sense with nothing said before it. Only the first question of the list opens with
   * a hello, so the others also fit into the middle of a talk.
   */
  question: Texts
  /**
   * Fits its own question alone. "Two, both here." means nothing except after the question about
   * keys, so the two are kept in one object and must be moved or removed together.
   */
  answer: Texts
}

/**
 * Both parameters are of the same type, so the compiler does not notice when they are swapped; the
 * dealer would then ask and the buyer answer. The same goes for the three strings of texts, which
 * are told apart by place alone: Chinese, English, Russian. A sentence in the wrong place would be
 * shown to readers of another language.
 */
const exchange = (question: Texts, answer: Texts): Exchange => ({ question, answer })

/** Short questions with their answers, of which the rest of the conversations are made. */
export const EXCHANGES: Exchange[] = [
  exchange(
    texts(
      '您好，车身做过漆面保护吗？',
      'Hello, has the paint been protected?',
      'Здравствуйте, кузов оклеен плёнкой?',
    ),
    texts(
      '贴过隐形车衣，还有三年质保。',
      'It has a clear film with three years of warranty left.',
      'Да, прозрачная плёнка, гарантия ещё три года.',
    ),
  ),
  exchange(
    texts('请问有几把钥匙？', 'How many keys are there?', 'Сколько ключей в комплекте?'),
    texts('两把，都在。', 'Two, both here.', 'Два, оба на месте.'),
  ),
  exchange(
    texts(
      '最快什么时候能发车？',
      'When could it leave at the earliest?',
      'Когда самое раннее сможете отправить?',
    ),
    texts(
      '付款后三个工作日内。',
      'Within three working days of payment.',
      'В течение трёх рабочих дней после оплаты.',
    ),
  ),
  exchange(
    texts(
      '保养都在 4S 店做的吗？',
      'Was it serviced by the brand’s own workshops?',
      'Обслуживали у официалов?',
    ),
    texts(
      '是的，每次都有记录，最近一次是上个月。',
      'Always, with records. The last time was a month ago.',
      'Да, все записи есть. Последний раз — месяц назад.',
    ),
  ),
  exchange(
    texts(
      '冬季轮胎可以一起发吗？',
      'Can you send winter tires along?',
      'Можно отправить зимние шины вместе с машиной?',
    ),
    texts(
      '可以，放在后备厢里，不另收运费。',
      'Yes, in the trunk, at no extra freight.',
      'Да, положим в багажник, доставка та же.',
    ),
  ),
  exchange(
    texts('能开发票给公司吗？', 'Can you invoice a company?', 'Выставите счёт на компанию?'),
    texts(
      '可以，下单时填公司名称就行。',
      'Yes, just enter its name when you order.',
      'Да, укажите её название в заказе.',
    ),
  ),
  exchange(
    texts('里程是真实的吗？', 'Is the mileage genuine?', 'Пробег честный?'),
    texts(
      '真实，保养记录里有历年里程。',
      'It is. The service records show it year by year.',
      'Да, он записан в сервисной истории по годам.',
    ),
  ),
  exchange(
    texts('玻璃有裂纹吗？', 'Any cracks in the glass?', 'Стёкла без трещин?'),
    texts('没有，全车原厂玻璃。', 'None, all of it original.', 'Без трещин, все стёкла заводские.'),
  ),
]

/**
 * Spoken by the buyer, and fitting after whichever answer came last. It stands apart from
 * EXCHANGES because an Exchange needs an answer, and this closes the matter. Thanks like these
 * also touch the reply times: waitedForAnswer counts from the first buyer's message since the
 * dealer last wrote, unless more than six hours lie before a later one. After thanks at 10:00, a
 * question at 12:00 is counted from 10:00, but one at 17:00 from 17:00.
 */
export const THANKS: Texts = texts('明白了，谢谢！', 'I see, thank you!', 'Понятно, спасибо!')
