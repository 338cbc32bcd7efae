/** Fetches a font of the app's stylesheet before a text first needs it. Resolves with the error text, "" for none. */
export async function loadFont(family: string): Promise<string> {
  try {
    await document.fonts.load(`1em "${family}"`)
    return ''
  } catch (error) {
    return String(error)
  }
}

const LONGEST_WAIT_MS = 30_000

const unquoted = (family: string) => family.replace(/^["']|["']$/g, '')

/** The rules of a stylesheet that did not come are kept from everybody. */
function rulesOf(sheet: CSSStyleSheet): CSSRule[] {
  try {
    return [...sheet.cssRules]
  } catch {
    return []
  }
}

/** The browser asks but once for the font of a rule. Put in anew, it is another rule. */
function renewRules(families: ReadonlySet<string>): void {
  for (const sheet of document.styleSheets) {
    for (const [index, rule] of rulesOf(sheet).entries()) {
      if (!(rule instanceof CSSFontFaceRule)) continue
      if (!families.has(unquoted(rule.style.getPropertyValue('font-family')))) continue
      sheet.insertRule(rule.cssText, index)
      sheet.deleteRule(index + 1)
    }
  }
}

/** Has fonts that did not come asked for again, for the rest of the run: icons would stay boxes until the next start. */
export function retryLostFonts(): void {
  let waitMs = 1000
  document.fonts.addEventListener('loadingerror', ({ fontfaces }) => {
    waitMs = Math.min(2 * waitMs, LONGEST_WAIT_MS)
    setTimeout(renewRules, waitMs, new Set(fontfaces.map(({ family }) => unquoted(family))))
  })
}
