/*
 * Gives sample accounts the announcements that the platform made before they first signed in. Each
 * entry of the list is written once for every account on the side it is meant for, through
 * addPastNotice, so no event or push goes out. The entries stand from oldest to newest, and are
 * inserted in that order.
 */
import type { Backend } from '../core/backend'
import { DAY, timeFromNow } from '../core/clock'
import { texts } from '../core/texts'
import { addPastNotice, type Notice } from './notify'

/**
 * Carries no refId, since an announcement is about no order, post or car; 0 is filled in on
 * insertion.
 */
interface PlatformNotice extends Pick<Notice, 'title' | 'content'> {
  /**
   * The prefix keeps these apart from order and comment types, so they are listed under 'sys'.
   */
  type: `sys_${string}`
  /**
   * May be a fraction, to set the time of day. It also decides the read state: addPastNotice
   * leaves what is under 3 days old unread, so the one of 1.6 days is new and the one of 12 is
   * read.
   */
  daysAgo: number
  /** Both sides, when it is not said. */
  only?: 'buyers' | 'dealers'
}

/** What the platform has told everybody in the weeks before. */
const NOTICES: PlatformNotice[] = [
  {
    type: 'sys_welcome',
    daysAgo: 96.5,
    only: 'buyers',
    title: texts('欢迎来到 VELMOR', 'Welcome to VELMOR', 'Добро пожаловать в VELMOR'),
    content: texts(
      '从搜索车辆开始，有问题可以直接在聊天里问车商。',
      'Start with a search. If you have questions about a car, ask the dealer in the chat.',
      'Начните с поиска. Есть вопросы о машине? Спросите дилера в чате.',
    ),
  },
  {
    type: 'sys_payment',
    daysAgo: 40,
    only: 'buyers',
    title: texts(
      '请只向订单中的账户付款',
      'Pay to the account in your order only',
      'Платите только по реквизитам из заказа',
    ),
    content: texts(
      '车商不会在聊天里更换收款账户。收到这样的消息，请联系我们。',
      'Dealers never change bank details in a chat. If you get such a message, please tell us.',
      'Дилеры не меняют реквизиты в чате. Если вам прислали новые, сообщите нам.',
    ),
  },
  {
    type: 'sys_export',
    daysAgo: 33,
    only: 'dealers',
    title: texts(
      '出口新能源车请附电池证明',
      'Electric cars need a battery certificate',
      'Для электромобилей нужен сертификат батареи',
    ),
    content: texts(
      '请在聊天中发给买家，序列号须与铭牌一致。',
      'Please send it to the buyer in the chat. Its serial number must match the plate.',
      'Отправьте его покупателю в чате. Номер должен совпадать с табличкой.',
    ),
  },
  {
    type: 'sys_freight',
    daysAgo: 12,
    title: texts(
      '符拉迪沃斯托克新增滚装船班次',
      'One more sailing a week to Vladivostok',
      'Во Владивосток — ещё один рейс в неделю',
    ),
    content: texts(
      '宁波出发，每周四开船，运价不变。',
      'It leaves Ningbo on Thursdays, at the same rate.',
      'Отправление из Нинбо по четвергам, тариф прежний.',
    ),
  },
  {
    type: 'sys_maintenance',
    daysAgo: 1.6,
    title: texts('今晚系统维护', 'Maintenance tonight', 'Сегодня ночью технические работы'),
    content: texts(
      '北京时间 2:00 至 2:30 无法付款和签署，聊天不受影响。',
      'From 2:00 to 2:30, Beijing time, you cannot pay or sign. Chats go on.',
      'С 2:00 до 2:30 по Пекину нельзя платить и подписывать документы. Чаты работают.',
    ),
  },
]

/** Gives them to the accounts as which somebody can sign in. */
export function samplePlatformNotices(backend: Backend): void {
  // In SQL || joins strings and binds tighter than <>, so one of the two is enough to sign in. A
  // null in either makes the whole null and drops the account.
  const users = backend.db.all<{ id: number; dealerId: number }>(
    "select id, dealerId from users where isSample and email || phone <> ''",
  )
  // Takes daysAgo and only out of the entry, because the rest is spread into the inserted row and
  // the table has no such columns. An account with a dealerId above 0 is on the dealers' side: an
  // entry for 'buyers' compares false with true there and is skipped.
  for (const { daysAgo, only, ...notice } of NOTICES)
    for (const { id, dealerId } of users)
      if (!only || (only === 'dealers') === dealerId > 0)
        addPastNotice(backend, id, { ...notice, refId: 0 }, timeFromNow(backend, -daysAgo * DAY))
}
