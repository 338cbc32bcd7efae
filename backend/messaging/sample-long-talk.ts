/*
 * Holds the older history of one buyer with one dealer as separate episodes, and exports them as
 * complete talks. The episodes run from the oldest to the newest, and each may concern another
 * car. Within an episode, times are worked out backwards: hoursAgo fixes the last line, and the
 * minutes in the lines' first argument or in "after" lead back to the first. The opening episode
 * adds up to 33 minutes, so it began 33 minutes before the moment 74.1 days ago. A photo shows the
 * car of its own episode, so a new vehicleId changes the picture as well as the subject.
 */
import { buyer, dealer, type Talk } from './sample-lines'

/**
 * Hours, because hoursAgo is counted in hours: 3.5 * DAY is 84, and 74.1 * DAY is 1778.4. It
 * cannot be swapped for the DAY of core/clock, which the messaging code uses with timeFromNow.
 * Lines have a third unit, minutes, so the pause of 1390 before the inspection result is a little
 * over 23 hours and not a matter of days.
 */
const DAY = 24

/** What the first buyer and the first dealer have said to each other over the orders of the sample data. */
const EPISODES: Omit<Talk, 'buyer' | 'dealerId'>[] = [
  {
    vehicleId: 1094,
    hoursAgo: 74.1 * DAY,
    lines: [
      buyer(
        0,
        '您好！那台灰色的星越 L 还在卖吗？',
        'Hello! Is the gray Monjaro still for sale?',
        'Добрый день! Серый Monjaro ещё продаётся?',
      ),
      { by: 'dealer', after: 3, card: 1094 },
      dealer(
        1,
        '在的，原版原漆，随时可以看车。',
        'It is. The paint is original, and you can see it any time.',
        'Да. Краска родная, показать можем в любой момент.',
      ),
      { by: 'dealer', after: 2, photo: 'side' },
      buyer(7, '变速箱保养过吗？', 'Has the gearbox been serviced?', 'Коробку обслуживали?'),
      dealer(
        4,
        '去年换过变速箱油，单据都在。',
        'Its oil was changed last year, we have the receipts.',
        'Масло меняли в прошлом году, чеки есть.',
      ),
      {
        ...buyer(
          9,
          '妈妈，我今天晚点到。',
          'Mum, I will be late today.',
          'Мам, сегодня буду поздно.',
        ),
        isRecalled: true,
      },
      buyer(
        1,
        '抱歉，发错人了。那我要了，现在下单。',
        'Sorry, that was for somebody else. I will take the car and order now.',
        'Извините, это не вам. Беру, оформляю заказ.',
      ),
      dealer(
        6,
        '收到，合同今天发给您。',
        'Thank you. You will have the contract today.',
        'Спасибо! Договор пришлём сегодня.',
      ),
    ],
  },
  {
    vehicleId: 1093,
    hoursAgo: 44.8 * DAY,
    lines: [
      buyer(
        0,
        'L9 发运前想做一次检测，可以安排吗？',
        'I want the L9 inspected before it ships. Can you arrange that?',
        'Хочу проверить L9 до отправки. Сможете?',
      ),
      { by: 'dealer', after: 4, service: true },
      dealer(
        1,
        '可以，第三方检测师上门，一天出报告。',
        'Yes. An independent inspector comes to us, and the report takes a day.',
        'Да. Приедет независимый эксперт, отчёт будет через день.',
      ),
      buyer(12, '已下单。', 'Ordered.', 'Заказал.'),
      dealer(
        1390,
        '检测做完了，没有问题。行驶证的扫描件也发给您。',
        'The inspection is done, and all is well. Here is a scan of the licence, too.',
        'Проверили, всё в порядке. Заодно отправляю скан свидетельства.',
      ),
      { by: 'dealer', after: 1, paper: 'L9 行驶证.pdf' },
      buyer(25, '谢谢，很清楚。', 'Thanks, I can read it well.', 'Спасибо, всё читается.'),
    ],
  },
  {
    vehicleId: 1092,
    hoursAgo: 30.6 * DAY,
    lines: [
      buyer(
        0,
        '黑色那台到港口了吗？',
        'Is the black Atlas at the port yet?',
        'Чёрный Atlas уже в порту?',
      ),
      { by: 'dealer', after: 14, voice: true },
      { by: 'dealer', after: 2, video: 'port-suv' },
      dealer(
        1,
        '这是装船前拍的，您看一下绑扎。',
        'This is from before loading. Look how it is lashed.',
        'Это перед погрузкой. Посмотрите, как закрепили.',
      ),
      buyer(
        33,
        '绑得很牢。谁来联系我清关？',
        'Well done. Who will call me about customs?',
        'Отлично закрепили. Кто свяжется со мной по таможне?',
      ),
      dealer(
        5,
        '到港前两天，清关公司会给您打电话。',
        'The broker rings you two days before it arrives.',
        'Брокер позвонит за два дня до прибытия.',
      ),
      buyer(3, '明白，我等电话。', 'All right, I will wait.', 'Понял, жду звонка.'),
    ],
  },
  {
    vehicleId: 1093,
    hoursAgo: 16.4 * DAY,
    lines: [
      buyer(
        0,
        'L9 到了，但是后保险杠上有一道划痕。',
        'The L9 is here, but there is a scratch on the rear bumper.',
        'L9 приехал, но на заднем бампере царапина.',
      ),
      { by: 'buyer', after: 1, photo: 'rear34' },
      dealer(
        19,
        '非常抱歉，装车前的照片里没有。请在订单里申请售后。',
        'I am very sorry. It was not there when we loaded the car. Please ask for after-sales service in the order.',
        'Очень жаль. При погрузке её не было. Откройте, пожалуйста, обращение в заказе.',
      ),
      buyer(
        11,
        '已经提交，照片也附上了。',
        'Done, with the photos.',
        'Открыл, фотографии приложил.',
      ),
      { by: 'dealer', after: 16, call: { kind: 'audio', seconds: 214 } },
      dealer(
        2,
        '平台和我们一起处理，有结果马上告诉您。',
        'We are settling it with the platform, and I will tell you at once.',
        'Решаем вместе с платформой, сразу сообщу.',
      ),
    ],
  },
  {
    vehicleId: 1001,
    hoursAgo: 11.8 * DAY,
    lines: [
      buyer(
        0,
        '白色 L7 的订单我先取消，银行转账要等几天。',
        'I have to cancel the order for the white L7, my bank needs some days.',
        'Заказ на белый L7 пока отменяю: банк просит подождать.',
      ),
      dealer(
        8,
        '没关系，有人问这台车，我先告诉您。',
        'No problem. If somebody asks for it, I will tell you first.',
        'Ничего страшного. Если её спросят, сначала напишу вам.',
      ),
    ],
  },
  {
    vehicleId: 1087,
    hoursAgo: 3.5 * DAY,
    lines: [
      buyer(
        0,
        '付款凭证没有通过，是哪里不对？',
        'My receipt was not accepted. What is wrong with it?',
        'Платёжку не приняли. Что с ней не так?',
      ),
      dealer(
        5,
        '照片看不清，请向银行要一张盖章的回单，拍清楚再上传。',
        'The photo cannot be read. Please ask the bank for a stamped receipt and upload a photo of it.',
        'Снимок нечитаемый. Возьмите в банке платёжку с печатью и загрузите её фото.',
      ),
      buyer(
        14,
        '银行说后天才能给。',
        'The bank needs two days for that.',
        'В банке сказали, будет послезавтра.',
      ),
      dealer(
        2,
        '不着急，车给您留着。',
        'No hurry, the car is kept for you.',
        'Не спешите, машину держим за вами.',
      ),
    ],
  },
]

/**
 * Adds the two fields that the episodes leave out, so that the same pair need not be repeated in
 * each. The type of EPISODES forbids both fields there; since the episode is spread last, its own
 * value would win if that type were loosened. A staff member is still allowed in an episode,
 * though none has one, so these talks belong to the dealer's own account. The order is kept, and
 * TALKS puts them before the recent talk of the same buyer and dealer. That one has to start after
 * the last episode here ended, 84 hours ago, or the two would overlap.
 */
export const LONG_TALK: Talk[] = EPISODES.map((episode) => ({
  buyer: 'Alexey Sokolov',
  dealerId: 1,
  ...episode,
}))
