import type { PaymentStatus } from '@/api/payments'
import type { OrderTone } from '@/components/order-card/order-status-view'

/** How far a payment has come, on an order's page. Each side has a text of its own for the word. */
export const PAYMENT_STATES = {
  PENDING: { word: 'poPending', tone: 'todo' },
  PAYING: { word: 'poPaying', tone: 'active' },
  REVIEW: { word: 'poReview', tone: 'active' },
  REJECTED: { word: 'poRejected', tone: 'todo' },
  PAID: { word: 'poPaid', tone: 'closed' },
  FAILED: { word: 'poFailed', tone: 'todo' },
  VOIDED: { word: 'poVoided', tone: 'closed' },
} as const satisfies Record<PaymentStatus, { word: string; tone: OrderTone }>
