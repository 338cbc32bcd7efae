import { isSameContent } from '@/utils/same-content'
import { isUnsaved, sendVersion } from './form-versions'

/** How a field that was changed here and there comes together, as `keepNewerParts` does it. */
export type Merges<Form> = {
  [Field in keyof Form]?: (stored: Form[Field], versions: readonly Form[Field][]) => Form[Field]
}

/**
 * What is sent when a form is saved: what its user has changed, and all else as the record has it by now, so that he
 * takes nothing back that somebody else has saved since he opened it.
 *
 * @param stored the record as it is now, in the shape of the form
 * @param versions the form as it was filled, as earlier tries have sent it, and as it is to be saved: a try without an
 * answer may have come through, so that what is put back after it is a change, too
 * @param units fields that only tell something together
 * @param merges the fields that come together; of all others the user's value counts
 */
export function keepNewer<Form extends object>(
  stored: Form,
  versions: readonly Form[],
  units: readonly (readonly (keyof Form)[])[],
  merges: Merges<Form> = {},
): Form {
  const form = versions.at(-1)!
  const versionsOf = <Field extends keyof Form>(field: Field) =>
    versions.map((version) => version[field])
  const isChanged = (field: keyof Form) => isUnsaved(form[field], versionsOf(field))
  const changed = (Object.keys(form) as (keyof Form)[]).filter((field) =>
    (units.find((unit) => unit.includes(field)) ?? [field]).some(isChanged),
  )
  const merged = <Field extends keyof Form>(field: Field) =>
    merges[field] ? merges[field](stored[field], versionsOf(field)) : form[field]
  return { ...stored, ...Object.fromEntries(changed.map((field) => [field, merged(field)])) }
}

/**
 * The same for a list whose parts are changed one by one, as the days of a week: what was added, changed or taken out is the
 * user's, and all else is as it is stored by now. The order is the user's as long as nobody else has changed the list.
 *
 * @param isSame tells which parts of two versions are the same one
 */
export function keepNewerParts<Part>(
  stored: readonly Part[],
  versions: readonly (readonly Part[])[],
  isSame: (one: Part, other: Part) => boolean = Object.is,
): Part[] {
  const form = versions.at(-1)!
  if (versions.some((version) => isSameContent(version, stored))) return [...form]
  const find = (list: readonly Part[], part: Part) => list.find((other) => isSame(other, part))
  const isChanged = (part: Part) =>
    isUnsaved(
      find(form, part),
      versions.map((version) => find(version, part)),
    )
  const isAdded = (part: Part) => versions.some((version) => !find(version, part))
  return [
    ...stored.flatMap((part) => (isChanged(part) ? (find(form, part) ?? []) : part)),
    // What is only changed here was taken out there, and stays out.
    ...form.filter((part) => !find(stored, part) && isAdded(part)),
  ]
}

/**
 * Saves a form with `keepNewer`, and gives what was sent. While it cannot be told what others have saved meanwhile, nothing
 * is sent, and the form stays for another try.
 *
 * @example
 * await saveChanges(listing, {
 *   versions, // the form as it was filled; each try is added
 *   units: [['countryCode', 'cityCode']],
 *   merges: { tagIds: keepNewerParts },
 *   read: async () => storedListing(await fetchDealerVehicle(id)),
 *   update: (newer) => updateDealerVehicle(id, newer),
 * })
 */
export async function saveChanges<Form extends object>(
  form: Form,
  {
    versions,
    units = [],
    merges,
    read,
    update,
  }: {
    versions: Form[]
    units?: Parameters<typeof keepNewer<Form>>[2]
    merges?: Merges<Form>
    /** Gives nothing when the record is gone, which is for the backend to say. */
    read: () => Promise<Form | undefined>
    update: (newer: Form) => Promise<unknown>
  },
): Promise<Form> {
  const stored = await read()
  const newer = keepNewer(stored ?? form, [...versions, form], units, merges)
  await sendVersion(form, versions, () => update(newer))
  return newer
}
