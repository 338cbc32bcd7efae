import type { Backend } from '../core/backend'
import { DAY, timeFromNow } from '../core/clock'
import type { OrderSeed } from './sample-data'

/** The road of an order, and on which of its days each step is taken. */
export const STEPS = {
  PENDING_PAYMENT: 0,
  PENDING_CONTRACT: 0.2,
  PENDING_CONTRACT_REVIEW: 0.9,
  PAYMENT_REVIEW: 1.2,
  PAID: 2.5,
  PAID_OUT: 4,
  SHIPPED: 5,
  DELIVERED: 30,
  COMPLETED: 33,
}
export type Step = keyof typeof STEPS

/** What has happened to a sample order by now. */
export interface Story extends OrderSeed {
  hasCome: (step: Step) => boolean
  /** When a step was taken, '' for those to come. */
  timeOf: (step: Step) => string
  /** A time on that day of the order. */
  onDay: (day: number) => string
  /** The step at which it stands, or stood when it left the road. */
  last: Step
}

export function storyOf(backend: Backend, seed: OrderSeed): Story {
  const { status, daysAgo } = seed
  const last =
    status === 'CANCELLED' ? 'PENDING_CONTRACT' : status === 'DISPUTED' ? 'DELIVERED' : status
  const onDay = (day: number) => timeFromNow(backend, (day - daysAgo) * DAY)
  const hasCome = (step: Step) => STEPS[step] <= STEPS[last]
  const timeOf = (step: Step) => (hasCome(step) ? onDay(STEPS[step]) : '')
  return { ...seed, last, onDay, hasCome, timeOf }
}
