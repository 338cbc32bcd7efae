const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
  '№': '&#8470;',
  '\u00a0': '&nbsp;',
}

const escape = (text: string): string => text.replace(/[&<>"'№\u00a0]/g, (sign) => ENTITIES[sign]!)

const elementOf = (tag: string, text: string) => `<${tag}>${escape(text)}</${tag}>`

/**
 * The HTML of an article whose text is written a paragraph a line: "## " begins a heading, "### " a smaller one, "- " an
 * item of a list, " \ " breaks the line, and "[photo]" stands for the picture with that object key.
 */
export function articleHtml(text: string, photoKey: string): string {
  const html = text.split('\n').map((line) => {
    if (line === '[photo]') return `<p><img src="${photoKey}" alt=""></p>`
    if (line.startsWith('### ')) return elementOf('h3', line.slice(4))
    if (line.startsWith('## ')) return elementOf('h2', line.slice(3))
    if (line.startsWith('- ')) return elementOf('li', line.slice(2))
    return elementOf('p', line).replaceAll(' \\ ', '<br>')
  })
  return html
    .join('\n')
    .replace(/(<li>.*<\/li>\n?)+/g, (items) => `<ul>\n${items.trimEnd()}\n</ul>\n`)
}
