import type { MessageKey } from '@/locale/locale'

/** A value that a screen names. */
export interface ValueRowDef<Key extends string = string> {
  key: Key
  labelKey: MessageKey
  /** The one that counts most. */
  strong?: boolean
}

export interface ValueRow<Key extends string = string> extends ValueRowDef<Key> {
  value: string
  strong: boolean
}

/** The values that there are, each with its name, in the order of the definitions. */
export function buildValueRows<Key extends string>(
  defs: readonly ValueRowDef<Key>[],
  values: Partial<Record<Key, string>>,
): ValueRow<Key>[] {
  return defs
    .map((def) => ({ ...def, value: values[def.key] ?? '', strong: def.strong === true }))
    .filter(({ value }) => value !== '')
}
