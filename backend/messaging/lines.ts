/*
 * Holds the fixed chat lines, each in Chinese, English and Russian in that order, and the patterns
 * that recognise a question. A topic ties one pattern to two replies, which differ in what they
 * may claim. Four topics are constants of their own as well as entries of TOPICS, so code can
 * compare a topic found in the list with them. Lines with {0} have to be filled in before they are
 * sent. BUYERS_TALK is a sequence, and BUYER_RINGS_AFTER counts into it from zero: 2 is the line
 * that announces a call, so the two change together.
 */
import { texts, type Texts } from '../core/texts'

// What simulated people say, and what the assistant proposes to real ones. Everybody writes in their own language, and
// the assistant knows these lines in all three.

/** What buyers ask about. */
export interface Topic {
  /** Words by which the question is known. */
  asked: RegExp
  /** What a simulated dealer answers. */
  answer: Texts
  /** What a real dealer could answer without having looked anything up. */
  proposal: Texts
}

/**
 * Both replies have the same type, so swapping them still compiles: first comes the simulated
 * dealer's, then the one proposed to a real dealer. The patterns carry no g flag, so test() keeps
 * no position from one message to the next.
 */
const topic = (asked: RegExp, answer: Texts, proposal: Texts): Topic => ({
  asked,
  answer,
  proposal,
})

/**
 * Only the English "call" stands between word boundaries, which keep out words like "recall". In
 * JavaScript \b knows Latin letters, digits and the underscore alone, so it would not work around
 * Russian or Chinese words; those are matched as stems anywhere in the text. The answer says that
 * a call comes now, which is true only if ringing follows it.
 */
export const CALL_ME = topic(
  /позвон|созвон|звон|видеосвяз|\bcall\b|phone|电话|视频|通话/i,
  texts('好的，我现在打给您。', 'All right, I am calling you now.', 'Хорошо, сейчас вам позвоню.'),
  texts('好的，现在可以通话。', 'Yes, we can talk now.', 'Да, сейчас можно созвониться.'),
)

/**
 * Stems catch the inflected forms: "сним" finds both "снимите" and "снимок". The answer speaks of
 * photos that are already there, so it needs pictures to go with it, while the proposal only says
 * that they will be taken.
 */
export const PHOTOS = topic(
  /фото|сним|photo|picture|照片|图片/i,
  texts(
    '这是刚拍的照片，您看一下。',
    'Here are photos from just now.',
    'Вот фото, только что сделали.',
  ),
  texts(
    '稍等，我现在去拍。',
    'One moment, I will take some now.',
    'Минутку, сейчас сфотографирую.',
  ),
)

/**
 * The replies differ in substance: the answer says that an order is what locks the car, the
 * proposal offers to keep it until Friday without one. "Can you hold the car?" from BUYERS_NEXT is
 * known by "hold".
 */
export const HOLD_IT = topic(
  /брон|заброн|подерж|reserve|hold|keep it|预留|留一下|锁/i,
  texts(
    '下单以后车就为您锁定了，不会再卖给别人。',
    'Your order locks the car, and nobody else can buy it.',
    'Заказ закрепит машину за вами, другим её не продадут.',
  ),
  texts(
    '可以为您保留到周五。',
    'I can keep it for you until Friday.',
    'Могу придержать её для вас до пятницы.',
  ),
)

/**
 * The i flag ignores case but does not treat "ё" and "е" as one letter, so the Russian word is
 * listed in both spellings. The first of OPENINGS matches in every language: by "还在", "available"
 * and "продаётся". The answer states that the car is in the shop, so it suits only a car that can
 * still be bought; NOT_FREE is for the others.
 */
export const STILL_THERE = topic(
  /продаётся|продается|в наличии|ещё есть|available|still there|in stock|还在|有货|现车/i,
  texts(
    '在的，车就停在店里，手续齐全，随时可以发车。',
    'Yes, it stands here with all its papers and can leave any day.',
    'Да, машина стоит у нас, документы готовы, можем отправить в любой день.',
  ),
  texts('这台车还在。', 'The car is still here.', 'Машина ещё в наличии.'),
)

/**
 * Patterns overlap, so the order matters to a search that stops at the first match. "Is there an
 * inspection report?" fits the third entry by "inspect" and "report", but also the fifth, on
 * delivery, because "report" contains "port". "What does it cost with delivery?" fits price, the
 * fourth, before delivery. Thanks come last, so that "Thanks, how long does it take?" counts as a
 * question about delivery. Place a new topic with such overlaps in mind, and try short stems
 * against the words of the others.
 */
export const TOPICS: Topic[] = [
  CALL_ME,
  PHOTOS,
  topic(
    /батаре|отч[её]т|провер|battery|report|inspect|电池|报告|检测/i,
    texts(
      '可以请第三方检测，一天出报告。',
      'An independent inspector can check the car. The report takes a day.',
      'Машину может проверить независимый эксперт, отчёт будет через день.',
    ),
    texts(
      '可以安排第三方检测。',
      'We can have the car inspected.',
      'Можем организовать независимую проверку.',
    ),
  ),
  topic(
    /цен|скид|дешевле|стоит|price|discount|cheaper|cost|价格|便宜|优惠|多少钱/i,
    texts(
      '标的是出口价，已经很实在了。全款的话，我们送一套冬季轮胎。',
      'That is the export price already. If you pay in full, we add a set of winter tires.',
      'Это уже экспортная цена. При полной оплате добавим комплект зимних шин.',
    ),
    texts(
      '我算一下含运费的总价发给您。',
      'I will work out the total with freight for you.',
      'Посчитаю вам сумму с доставкой.',
    ),
  ),
  topic(
    /достав|срок|сколько дней|порт|ship|deliver|how long|port|运输|多久|发货|港/i,
    texts(
      '到符拉迪沃斯托克大约 14 天，到阿拉木图 7 到 10 天。',
      'About 14 days to Vladivostok, 7 to 10 to Almaty.',
      'До Владивостока около 14 дней, до Алматы 7–10.',
    ),
    texts(
      '请问您在哪个城市收车？',
      'In which city will you receive the car?',
      'В каком городе будете получать?',
    ),
  ),
  topic(
    /оплат|плат[её]ж|задат|счёт|pay|deposit|account|付款|定金|转账/i,
    texts(
      '收款账户在订单的形式发票和付款页上，请只向这个账户付款。',
      'The bank details are on the invoice and the payment page of your order. Please pay to that account only.',
      'Реквизиты указаны в инвойсе и на странице оплаты заказа. Платите только по ним.',
    ),
    texts(
      '请按订单里的账户付款。',
      'Please pay to the account in the order.',
      'Оплатите, пожалуйста, по реквизитам в заказе.',
    ),
  ),
  topic(
    /документ|птс|document|papers|certificate|文件|手续|登记证/i,
    texts(
      '登记证、出口许可和发票都齐全，可以在聊天里发给您。',
      'Registration, export licence and invoice are ready. I can send them here in the chat.',
      'Свидетельство, экспортная лицензия и инвойс готовы, могу прислать их в чат.',
    ),
    texts(
      '文件都齐全，可以发您照片。',
      'The papers are complete, I can send photos.',
      'Документы готовы, могу прислать фото.',
    ),
  ),
  HOLD_IT,
  topic(
    /русс|язык|меню|language|english|menu|语言|俄语|英语|车机/i,
    texts(
      '车机可以装俄语或英语，发车前免费装好。',
      'We install Russian or English menus before shipping, free of charge.',
      'Русское или английское меню поставим перед отправкой бесплатно.',
    ),
    texts('可以，发车前装好。', 'Yes, before it is shipped.', 'Да, поставим перед отправкой.'),
  ),
  STILL_THERE,
  topic(
    /спасибо|благодар|thank|谢谢|感谢/i,
    texts(
      '不客气，有问题随时找我。',
      'You are welcome. Write to me any time.',
      'Пожалуйста! Пишите в любое время.',
    ),
    texts('不客气！', 'You are welcome!', 'Пожалуйста!'),
  ),
]

/**
 * States that the car is in the shop without naming it, so it can be sent as it is, but only in a
 * talk that is about a car.
 */
export const GREETING = texts(
  '您好！这台车在店里，您想先了解什么？',
  'Hello! The car is here. What would you like to know first?',
  'Здравствуйте! Машина у нас. Что вас интересует?',
)

/** Where the talk is about no car yet. */
export const GREETING_OF_SHOP = texts(
  '您好！请问您想了解什么？',
  'Hello! What would you like to know?',
  'Здравствуйте! Что вас интересует?',
)

/** Where another buyer has ordered the car, or it is no longer on sale. */
export const NOT_FREE = texts(
  '抱歉，这台车目前无法购买。',
  'Sorry, this car is not available at the moment.',
  'К сожалению, сейчас эту машину купить нельзя.',
)

/** To anything else. */
export const WILL_ASK = texts(
  '收到，我跟同事确认一下，尽快回复您。',
  'Noted. I will check with a colleague and come back to you.',
  'Понял, уточню у коллег и скоро отвечу.',
)

/**
 * Names no order, so it makes sense only where the buyer can tell which one is meant; the lines
 * below that need the number take it as {0}.
 */
export const ORDER_SEEN = texts(
  '看到您的订单了，我马上处理。',
  'I see your order and will take care of it now.',
  'Вижу ваш заказ, сейчас займусь.',
)

/** About a service whose order does not say so, by the number of the order. */
export const WHICH_CAR = texts(
  '关于订单 {0}：请问是哪台车？请发车名或车架号，以及我们需要知道的其他信息。',
  'About order {0}: which car is it for? Please send its name or VIN, and what else we have to know.',
  'По заказу {0}: о какой машине речь? Пришлите название или VIN и всё, что нам важно знать.',
)

/** By the number of the order and the car. */
export const SERVICE_DONE = texts(
  '服务已完成：{0}',
  'The service is done: {0}',
  'Услуга оказана: {0}',
)

/**
 * Here {0} is the number of the order, as there is no car to name. A translation that drops the
 * placeholder would leave its readers without the number.
 */
export const SERVICE_DONE_FOR_NO_CAR = texts(
  '订单 {0} 的服务已完成，但您没有告诉我们是哪台车。如有遗漏，请联系我们。',
  'The service of order {0} is done, but you have not told us for which car. If anything is missing, please write to us.',
  'Услуга по заказу {0} оказана, но вы не сказали, для какой машины. Если чего-то не хватает, напишите нам.',
)

/** To a buyer who has complained about an order. */
export const WHAT_SETTLES_IT = texts(
  '关于订单 {0}：很抱歉出现这样的问题。您希望我们怎样解决？',
  'About order {0}: we are sorry for the trouble. What would settle it for you?',
  'По заказу {0}: нам жаль, что так вышло. Какое решение вас устроит?',
)

/** What a buyer could say next. */
export const BUYERS_NEXT: Texts[] = [
  texts('谢谢，我等您的消息。', 'Thank you, I will wait', 'Спасибо, жду'),
  texts('可以帮我留一下这台车吗？', 'Can you hold the car?', 'Можете придержать машину?'),
  texts('可以视频看车吗？', 'Can I see it in a video call?', 'Можно посмотреть по видеосвязи?'),
  texts('运到我这里要多久？', 'How long does delivery take?', 'Сколько идёт доставка?'),
]

/** How a simulated buyer begins, about a car of the shop. */
export const OPENINGS: Texts[] = [
  texts(
    '您好！{0} 还在售吗？',
    'Hello! Is the {0} still available?',
    'Здравствуйте! {0} ещё продаётся?',
  ),
  texts(
    '您好，想了解一下 {0}。',
    'Hello, I am interested in the {0}.',
    'Добрый день! Интересует {0}.',
  ),
]

/** What the buyer says to each answer after that. */
export const BUYERS_TALK: Texts[] = [
  texts('有检测报告吗？', 'Is there an inspection report?', 'Есть отчёт о проверке?'),
  texts('连运费一共多少钱？', 'What does it cost with delivery?', 'Сколько выйдет с доставкой?'),
  texts(
    '方便视频看一下车吗？我现在打给您。',
    'May I see the car? I am calling you now.',
    'Можно посмотреть машину? Сейчас вам позвоню.',
  ),
  texts(
    '谢谢！我考虑一下，再联系您。',
    'Thank you! I will think it over and write again.',
    'Спасибо! Подумаю и напишу.',
  ),
]
/** After which of these the buyer rings. */
export const BUYER_RINGS_AFTER = 2
