/** A problem with the value at a path of the model. */
export interface ValidationIssue {
  readonly path: readonly (string | number)[]
  readonly message: string
}

type Issues = readonly ValidationIssue[] | null | undefined

/** How a page checks what a form edits. */
export interface FormSchema<Model> {
  validate: (model: Model) => Issues | Promise<Issues>
  /** Whether the field with this dotted path, such as "address.city", gets the required mark. */
  isRequired?: (prop: string) => boolean
}

/** When a field is checked by itself: at each change, or when it is left. */
export type ValidateTrigger = 'change' | 'blur' | 'submit'

/** What is wrong with a field, by the prop of the row that shows it. */
export interface FieldError {
  readonly prop: string
  readonly message: string
}

/** Whether one of two dotted paths leads to the other, as "address" does to "address.city". */
export function onSamePath(one: string, other: string): boolean {
  return one === other || one.startsWith(`${other}.`) || other.startsWith(`${one}.`)
}

/** The value at a dotted path; undefined where the path ends early. */
export function valueAtPath(model: unknown, prop: string): unknown {
  return prop
    .split('.')
    .reduce<unknown>((value, key) => (value as Record<string, unknown> | null)?.[key], model)
}

/**
 * The problems that a row can show, in the schema's order. Each goes to the row of its own path, or else to the first
 * one on the way to it. Requested props leave out what does not concern them.
 */
export function matchIssues(
  issues: Issues,
  rows: readonly string[],
  requested: readonly string[],
): FieldError[] {
  return (issues ?? []).flatMap(({ path, message }) => {
    const prop = path.join('.')
    if (!prop || !message) return []
    if (requested.length && !requested.some((one) => onSamePath(one, prop))) return []
    const row = rows.includes(prop) ? prop : rows.find((one) => onSamePath(one, prop))
    return row ? [{ prop: row, message }] : []
  })
}

/** The first problem of each row, in the order of the rows. */
export function firstOfEachRow(errors: readonly FieldError[], rows: readonly string[]) {
  return [...new Set(rows)].flatMap((row) => errors.find(({ prop }) => prop === row) ?? [])
}
