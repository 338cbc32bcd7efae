/** Fetches a font of the app's stylesheet before a text first needs it. Resolves with the error text, "" for none. */
export async function loadFont(family: string): Promise<string> {
  try {
    await document.fonts.load(`1em "${family}"`)
    return ''
  } catch (error) {
    return String(error)
  }
}
