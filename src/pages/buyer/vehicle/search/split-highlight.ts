export interface HighlightPiece {
  text: string
  /** It is part of what was typed. */
  hit: boolean
}

/**
 * The name in pieces, so that what was typed can stand out: a Latin word or a number as a whole, everything else
 * character by character.
 */
export function splitHighlight(name: string, keyword: string): HighlightPiece[] {
  const typed = keyword.trim().toLowerCase()
  const start = typed ? name.toLowerCase().indexOf(typed) : -1
  if (start < 0) return [{ text: name, hit: false }]
  const end = start + typed.length
  return [...name.matchAll(/[0-9a-z]+|./gisu)].map(({ 0: text, index }) => {
    return { text, hit: index < end && index + text.length > start }
  })
}
