/** Where the app's page is; outside a browser, where pure logic is tested, a stand-in. */
export const appAddress = (): string => globalThis.document?.baseURI ?? 'http://localhost/'

/** Tells the browser and screen readers which language the app speaks. */
export function setDocumentLanguage(language: string): void {
  if (globalThis.document) document.documentElement.lang = language
}
