/** A person's name without the e-mail address in brackets that some carry at their end. */
export function cleanPeerName(name: string): string {
  const trimmed = name.trim()
  const bracket = Math.max(trimmed.lastIndexOf('('), trimmed.lastIndexOf('（'))
  const head = trimmed.slice(0, Math.max(bracket, 0)).trim()
  return head && trimmed.slice(bracket).includes('@') ? head : trimmed
}
