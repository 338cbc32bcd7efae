import type { Domain } from '../core/backend'
import { outboxSchema } from './messages'
import { outboxPages } from './pages'

/** What would leave this machine, and pages from which a tester steers the backend. */
export const outbox: Domain = { schema: outboxSchema, pages: outboxPages }
