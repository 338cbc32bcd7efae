import { displayUrl } from '../files/display-url'

/** Loads a font for the whole app. Resolves with the error text, "" when the font can be used. */
export async function loadFont(family: string, path: string): Promise<string> {
  try {
    document.fonts.add(await new FontFace(family, `url("${displayUrl(path)}")`).load())
    return ''
  } catch (error) {
    return String(error)
  }
}
