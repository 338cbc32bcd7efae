const escape = (text: string): string =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;')

/**
 * The HTML of an article whose text is written a paragraph a line: "## " begins a heading, "- " an item of a list, and
 * "[photo]" stands for the picture with that object key.
 */
export function articleHtml(text: string, photoKey: string): string {
  const html = text.split('\n').map((line) => {
    if (line === '[photo]') return `<p><img src="${photoKey}" alt=""></p>`
    if (line.startsWith('## ')) return `<h2>${escape(line.slice(3))}</h2>`
    if (line.startsWith('- ')) return `<li>${escape(line.slice(2))}</li>`
    return `<p>${escape(line)}</p>`
  })
  return html
    .join('\n')
    .replace(/(<li>.*<\/li>\n?)+/g, (items) => `<ul>\n${items.trimEnd()}\n</ul>\n`)
}
