import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'

export const outboxSchema = `
  create table outbox (id integer primary key, channel text, target text, subject text, body text, sentAt text);
`

export interface OutboxMessage {
  id: number
  channel: 'email' | 'sms'
  target: string
  subject: string
  body: string
  sentAt: string
}

/** Puts an e-mail or a text message where the tester reads it; nothing ever leaves this machine. */
export const sendOut = (backend: Backend, message: Omit<OutboxMessage, 'id' | 'sentAt'>) =>
  backend.db.insert('outbox', { ...message, sentAt: timeFromNow(backend) })

export const lastMessages = ({ db }: Backend): OutboxMessage[] =>
  db.all('select * from outbox order by id desc limit 50')
