export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/**
 * The record in a JSON text, as far as it is there; undefined for any other text. What others have written is to be looked
 * at field by field, what the app has stored itself can be named by its type.
 *
 * `const { savedAt = 0 } = readJsonRecord<Draft>(readText(STORAGE_KEY_DRAFT)) ?? {}`
 */
export function readJsonRecord<Stored = Record<string, unknown>>(
  text: string,
): Partial<Stored> | undefined {
  try {
    const value: unknown = JSON.parse(text)
    return isRecord(value) ? (value as Partial<Stored>) : undefined
  } catch {
    return undefined
  }
}
