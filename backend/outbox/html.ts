/**
 * Builds pages as strings, with this class marking text that is already markup. The html tag sends
 * each value of a template through put, which keeps the text of an Html as it is and escapes the
 * rest, so templates can be nested without being escaped twice. Calling the constructor by hand
 * skips the escaping, so it suits only text written in the code, such as the style sheet. deskPage
 * wraps the content of a page in the common head and tabs and returns a plain string, ready to be
 * sent.
 */
class Html {
  constructor(readonly text: string) {}
}

/**
 * Turns a character into its numeric reference: & becomes &#38; and < becomes &#60;. One pass does
 * it, so the & of a new reference is not escaped again. With both quotes covered, a value can also
 * stand inside a quoted attribute.
 */
const escape = (text: string) =>
  text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`)

/**
 * Lists are joined without commas, at any depth, so the result of a map can be put straight into a
 * template. Null and undefined leave nothing, but false would be printed as the word, which is why
 * optional parts are written with a ternary that ends in an empty string.
 */
const put = (value: unknown): string => {
  if (Array.isArray(value)) return value.map(put).join('')
  return value instanceof Html ? value.text : escape(String(value ?? ''))
}

/** HTML in which every value is text, unless it is made by this function itself. */
export const html = (parts: TemplateStringsArray, ...values: unknown[]): Html =>
  new Html(String.raw({ raw: parts }, ...values.map(put)))

/**
 * Goes into the page through new Html, because browsers do not decode character references inside
 * a style element: an escaped > or quote would break its rule.
 */
const STYLE = `
  :root { color-scheme: dark; font: 16px/1.5 system-ui, sans-serif; background: #161616; color: #d8d8dc }
  body { max-width: 720px; margin: 0 auto; padding: 24px 16px 64px }
  h1 { font-size: 20px; color: #fff; margin: 24px 0 12px }
  nav { display: flex; flex-wrap: wrap; gap: 8px 20px; white-space: nowrap; border-bottom: 1px solid #333; padding-bottom: 12px }
  a { color: #ff7a92 } nav [aria-current] { color: #fff; text-decoration: none }
  article, tr { border-bottom: 1px solid #2a2a2d } article { padding: 12px 0 }
  p { margin: 0 } small, th { color: #a6a6ab; font-weight: 400 }
  table { width: 100%; border-collapse: collapse } td, th { padding: 10px 8px 10px 0; text-align: left }
  label { display: block; margin: 12px 0; color: #a6a6ab }
  input:not([type=radio]), textarea { width: 100%; box-sizing: border-box; margin-top: 4px }
  input, textarea, button { font: inherit; color: #fff; background: #29292c; border: 0; border-radius: 8px; padding: 10px 12px }
  button { cursor: pointer } button.main { background: #e31942 }
`

/**
 * The keys are both the links of the navigation and the only paths that deskPage accepts, so a new
 * page needs an entry here. The tabs appear in this order.
 */
const TABS = {
  '/outbox': 'Messages',
  '/outbox/version': 'App version',
  '/outbox/accounts': 'Accounts',
  '/outbox/log': 'App log',
}

/** A page of the tester's desk. */
export const deskPage = (path: keyof typeof TABS, content: Html, refresh = false): string =>
  `<!doctype html>${
    html`<html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        ${refresh ? html`<meta http-equiv="refresh" content="5" />` : ''}
        <link rel="icon" href="data:," />
        <title>${TABS[path]} · Velmor outbox</title>
        <style>
          ${new Html(STYLE)}
        </style>
      </head>
      <body>
        <nav>
          ${Object.entries(TABS).map(
            ([href, title]) =>
              html`<a href="${href}" ${href === path ? html`aria-current="page"` : ''}
                >${title}</a
              >`,
          )}
        </nav>
        ${content}
      </body>
    </html>`.text
  }`
