import { malformed, tooLong } from './failures'
import { plainFigures } from './spelling'

/** Reads one value that came from outside, or refuses it by its name. */
export type Reader<T> = (value: unknown, name: string) => T

/** A reader whose value may be missing. */
export interface OptionalReader<T> extends Reader<T> {
  optional: true
}

/** One reader for each field of a record; what a request holds beyond them is never seen. */
export type Fields<T> = {
  [Name in keyof T]-?: undefined extends T[Name] ? OptionalReader<T[Name]> : Reader<T[Name]>
}

const LONGEST_TEXT = 20_000

export const textUpTo =
  (length: number): Reader<string> =>
  (value, name) => {
    if (typeof value !== 'string') throw malformed(`${name}: a text is expected`)
    if (value.length > length) throw tooLong(length)
    // The database would cut the text there.
    return value.replaceAll('\0', '')
  }

export const text = textUpTo(LONGEST_TEXT)

const LONGEST_KEYWORD = 200

/** What somebody looks for. A whole page of text would keep the search busy, and everybody waiting, for half a second. */
export const keyword: Reader<string> = (value, name) =>
  plainFigures(text(value, name)).slice(0, LONGEST_KEYWORD)

/** Queries carry numbers as text. */
export const number: Reader<number> = (value, name) => {
  const read = typeof value === 'string' && value.trim() ? Number(value) : value
  if (typeof read !== 'number' || !Number.isFinite(read))
    throw malformed(`${name}: a number is expected`)
  return read
}

export const whole: Reader<number> = (value, name) => {
  const read = number(value, name)
  if (!Number.isSafeInteger(read)) throw malformed(`${name}: a whole number is expected`)
  return read
}

export const flag: Reader<boolean> = (value, name) => {
  if (value === true || value === 'true') return true
  if (value === false || value === 'false') return false
  throw malformed(`${name}: true or false is expected`)
}

export const oneOf =
  <const T extends string | number>(...choices: T[]): Reader<T> =>
  (value, name) => {
    const choice = choices.find((choice) => choice === value || String(choice) === value)
    if (choice === undefined) throw malformed(`${name}: expected one of ${choices.join(', ')}`)
    return choice
  }

/** A query with one item cannot tell that it is a list. */
export const list =
  <T>(item: Reader<T>, longest = 200): Reader<T[]> =>
  (value, name) => {
    const items = Array.isArray(value) ? value : typeof value === 'string' ? [value] : undefined
    if (!items) throw malformed(`${name}: a list is expected`)
    if (items.length > longest) throw malformed(`${name}: at most ${longest} items`)
    return items.map((each, index) => item(each, `${name}[${index}]`))
  }

export const record =
  <T>(fields: Fields<T>): Reader<T> =>
  (value, name) => {
    if (typeof value !== 'object' || value === null || Array.isArray(value))
      throw malformed(`${name}: a record is expected`)
    const read = {} as T
    for (const key in fields) {
      const field = Object.hasOwn(value, key) ? value[key as keyof typeof value] : undefined
      const result = fields[key](field, key)
      if (result !== undefined) read[key] = result as T[typeof key]
    }
    return read
  }

const asOptional = <T>(reader: Reader<T>): OptionalReader<T> =>
  Object.assign(reader, { optional: true as const })

/** A value that may be missing; null says so as well. */
export const optional = <T>(reader: Reader<T>): OptionalReader<T | undefined> =>
  asOptional((value, name) =>
    value === undefined || value === null ? undefined : reader(value, name),
  )

/** A filter of a query, for which an empty text stands for any value. */
export const filter = <T>(reader: Reader<T>): OptionalReader<T | undefined> =>
  asOptional((value, name) =>
    value === undefined || value === '' ? undefined : reader(value, name),
  )

/** A value that may be missing, which leaves things as they are, or null, which empties them. */
export const nullable = <T>(reader: Reader<T>): OptionalReader<T | null | undefined> =>
  asOptional((value, name) => (value === undefined || value === null ? value : reader(value, name)))

/** The paging fields that list queries share. */
export const paging = { page: filter(whole), pageSize: filter(whole) }
