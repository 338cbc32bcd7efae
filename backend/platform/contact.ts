/*
 * Supplies the contact details and message topics that the app shows, and turns a visitor's
 * message into an email to the support address. takeContactMessage refuses blank input first, then
 * fills in the sender from the account and hands the mail to sendOut, whose id it returns.
 */
import type { ContactInfo, ContactMessageRequest } from '../../src/api/platform'
import { refusal } from '../core/failures'
import type { Call } from '../core/route'
import { texts } from '../core/texts'
import { sendOut } from '../outbox/messages'

const SUPPORT = 'support@velmor.example'

export const contactInfo: ContactInfo = {
  phone: '+86 571 8795 2160',
  email: SUPPORT,
  wechat: 'velmor-service',
  ins: 'velmor.cars',
  telegram: '@velmor_support',
  whatsapp: '+86 138 5810 2160',
  max: '',
}

const TOPICS = [
  texts('购车咨询', 'Buying a car', 'Покупка автомобиля'),
  texts('物流与清关', 'Shipping and customs', 'Доставка и таможня'),
  texts('付款问题', 'Payments', 'Оплата'),
  texts('售后服务', 'After-sale service', 'Послепродажное обслуживание'),
  texts('商家入驻', 'Becoming a dealer', 'Стать дилером'),
  texts('其他', 'Something else', 'Другое'),
]

export const messageTopics = (lang: Call['lang']): string[] => TOPICS.map((topic) => topic[lang])

/** Passes a message on to the operators, whose mail lands in the outbox. */
export function takeContactMessage(call: Call, message: ContactMessageRequest): { id: number } {
  const { subject, content } = message
  // Text of nothing but spaces is refused as well, though what passes is sent on untrimmed.
  if (!subject.trim() || !content.trim())
    throw refusal('请填写留言内容', 'Please enter your message', 'Введите сообщение')
  // What was typed wins over the account. With || instead of ?? an empty field falls through too,
  // here to the nickname, below to the email and then the phone.
  const name = message.name || call.user?.nickname || ''
  const contact = message.contact || call.user?.email || call.user?.phone || ''
  const body = `${content}\n\n${name}, ${contact}`
  return { id: sendOut(call, { channel: 'email', target: SUPPORT, subject, body }) }
}
