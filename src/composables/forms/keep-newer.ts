import { isUnsaved, sendVersion } from './form-versions'

/**
 * What is sent when a form is saved: what its user has changed, and all else as the record has it by now, so that he
 * takes nothing back that somebody else has saved since he opened it.
 *
 * @param stored the record as it is now, in the shape of the form
 * @param versions the form as it was filled, as earlier tries have sent it, and as it is to be saved: a try without an
 * answer may have come through, so that what is put back after it is a change, too
 * @param units fields that only tell something together
 */
export function keepNewer<Form extends object>(
  stored: Form,
  versions: readonly Form[],
  units: readonly (readonly (keyof Form)[])[],
): Form {
  const form = versions.at(-1)!
  const isChanged = (field: keyof Form) =>
    isUnsaved(
      form[field],
      versions.map((version) => version[field]),
    )
  const changed = (Object.keys(form) as (keyof Form)[]).filter((field) =>
    (units.find((unit) => unit.includes(field)) ?? [field]).some(isChanged),
  )
  return { ...stored, ...Object.fromEntries(changed.map((field) => [field, form[field]])) }
}

/**
 * The same for a list whose parts are changed one by one, as the days of a week: what was added, changed or taken out is the
 * user's, and all else is as it is stored by now.
 *
 * @param isSame tells which parts of two versions are the same one
 */
export function keepNewerParts<Part>(
  stored: readonly Part[],
  versions: readonly (readonly Part[])[],
  isSame: (one: Part, other: Part) => boolean,
): Part[] {
  const form = versions.at(-1)!
  const find = (list: readonly Part[], part: Part) => list.find((other) => isSame(other, part))
  const isChanged = (part: Part) =>
    isUnsaved(
      find(form, part),
      versions.map((version) => find(version, part)),
    )
  return [
    ...stored.flatMap((part) => (isChanged(part) ? (find(form, part) ?? []) : part)),
    ...form.filter((part) => !find(stored, part) && isChanged(part)),
  ]
}

/**
 * Saves a form with `keepNewer`, and gives what was sent. While it cannot be told what others have saved meanwhile, nothing
 * is sent, and the form stays for another try.
 *
 * @example
 * await saveChanges(listing, {
 *   versions, // the form as it was filled; each try is added
 *   units: [['coverImage', 'images']],
 *   read: async () => storedListing(await fetchDealerVehicle(id)),
 *   update: (newer) => updateDealerVehicle(id, newer),
 * })
 */
export async function saveChanges<Form extends object>(
  form: Form,
  {
    versions,
    units,
    read,
    update,
  }: {
    versions: Form[]
    units: Parameters<typeof keepNewer<Form>>[2]
    /** Gives nothing when the record is gone, which is for the backend to say. */
    read: () => Promise<Form | undefined>
    update: (newer: Form) => Promise<unknown>
  },
): Promise<Form> {
  const stored = await read()
  const newer = keepNewer(stored ?? form, [...versions, form], units)
  await sendVersion(form, versions, () => update(newer))
  return newer
}
