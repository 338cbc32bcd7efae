import { mayPass } from '@/api/api-error'
import { isSameContent } from '@/utils/same-content'

/**
 * Whether a form holds what was not saved. Its versions are what it was filled with, then what saves without an answer have
 * sent: one of those may have come through, so that what is put back after it is a change, too.
 */
export const isUnsaved = <Form>(form: Form, versions: readonly Form[]): boolean =>
  versions.some((version) => !isSameContent(version, form))

/** Sends a form, which is one of its versions until a save is answered, and the only one once it is saved. */
export async function sendVersion<Form>(
  form: Form,
  versions: Form[],
  send: (form: Form) => Promise<unknown>,
): Promise<void> {
  versions.push(form)
  try {
    await send(form)
    versions.splice(0, versions.length, form)
  } catch (failure) {
    if (!mayPass(failure)) versions.splice(versions.indexOf(form), 1)
    throw failure
  }
}
