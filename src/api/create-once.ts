import { randomUuid } from '@/utils/random-id'
import type { WriteFlags } from './http'

/** The reply to a new record. */
export const CreatedRecord = { id: 0 }
export type CreatedRecord = typeof CreatedRecord

/**
 * Sends the form of a new record until an answer comes, and makes one record of it: where an earlier try has come through,
 * that record takes what was changed since.
 *
 * @param change gets what was sent so far, too: others may have changed the record since
 *
 * @example
 * const publish = createOnce(createDealerVehicle, saveListing)
 * await publish(listing)
 */
export function createOnce<Form>(
  create: (flags: WriteFlags) => (form: Form) => Promise<CreatedRecord>,
  change: (id: number, form: Form, sent: Form[]) => Promise<unknown>,
): (form: Form) => Promise<void> {
  const writeId = randomUuid()
  let created = 0
  const sent: Form[] = []

  return async (form) => {
    let isToChange = created > 0
    sent.push(form)
    const send = create({ writeId, onEarlier: () => (isToChange = true) })
    if (!isToChange) created = (await send(form)).id
    if (isToChange) await change(created, form, sent)
  }
}
