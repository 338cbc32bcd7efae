import { randomUuid } from '@/utils/random-id'
import type { WriteFlags } from './http'
import { sendTries } from './write-tries'

/** The reply to a new record. */
export const CreatedRecord = { id: 0 }
export type CreatedRecord = typeof CreatedRecord

/**
 * Sends the form of a new record until an answer comes, and makes one record of it: where an earlier try has come through,
 * that record takes what was changed since.
 *
 * @example
 * const publish = createOnce(createDealerVehicle, updateDealerVehicle)
 * await publish(listing)
 */
export function createOnce<Form>(
  create: (flags: WriteFlags) => (form: Form) => Promise<CreatedRecord>,
  change: (id: number, form: Form) => Promise<unknown>,
): (form: Form) => Promise<void> {
  const send = create({ writeId: randomUuid() })
  let tries: readonly Form[] = []
  let created = 0

  return async (form) => {
    if (!created) {
      tries = [form, ...tries]
      const { taken, reply } = await sendTries(tries, send)
      created = reply.id
      if (taken === form) return
    }
    await change(created, form)
  }
}
