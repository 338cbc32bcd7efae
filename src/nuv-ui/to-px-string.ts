/** A length for a style: a plain number counts in px, any other text stays, nothing gives an empty text. */
export function toPxString(length: number | string = ''): string {
  return /^[-+.\d]+$/.test(String(length)) ? `${length}px` : String(length)
}
