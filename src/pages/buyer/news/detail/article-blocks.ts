/** A piece of an article: a paragraph, a heading or a picture. */
export type ArticleBlock =
  | { kind: 'text' | 'head'; text: string }
  | {
      kind: 'image'
      /** As the article has it: an object key or an address. */
      url: string
    }

/** The tags that end the running text. */
const ARTICLE_BLOCK_TAGS = 'p h2 h3 h4 li div blockquote ul ol section tr'.split(' ')

/** Their closing tag makes a heading of it. */
const ARTICLE_HEAD_TAGS = ['h2', 'h3', 'h4']

const HTML_ENTITIES: Readonly<Record<string, string>> = {
  '&nbsp;': ' ',
  '&amp;': '&',
  '&lt;': '<',
  '&gt;': '>',
  '&quot;': '"',
  '&#39;': "'",
  '&apos;': "'",
}

/** A tag, a "<" that none closes, a character reference, white space, and what lies between them. */
const TOKENS = /<[^>]*>|<|&(?:[a-z]+|#\d{1,7});|[ \t\n\r]+|[^<& \t\n\r]+|&/g

const isCharacter = (code: number) =>
  code > 0 && code <= 0x10ffff && !(code >= 0xd800 && code <= 0xdfff)

/** The text of a character reference, "" for one that is not known. */
function decodeHtmlEntity(reference: string): string {
  const code = Number(/^&#(\d+);$/.exec(reference)?.[1])
  return HTML_ENTITIES[reference] ?? (isCharacter(code) ? String.fromCodePoint(code) : '')
}

/** The lower-case name of a tag, given what stands between "<" and ">"; "" for a comment or a declaration. */
const htmlTagName = (tag: string) =>
  /^\/?([^!?\s/][^\s/]*)/.exec(tag.trim())?.[1]!.toLowerCase() ?? ''

/** The quoted value that follows the first occurrence of the name, "" when there is none. */
function htmlAttrValue(tag: string, name: string): string {
  const [, ...rest] = tag.split(name)
  return /^[ \t=]*(["'])(.*?)\1/s.exec(rest.join(name))?.[2] ?? ''
}

/** Reads the body of an article. Only its texts and pictures are taken, so that nothing in it can act. */
export function htmlToArticleBlocks(html: string): ArticleBlock[] {
  const blocks: ArticleBlock[] = []
  let text = ''
  let hasSpaceBefore = false

  function append(piece: string) {
    text += hasSpaceBefore && text ? ` ${piece}` : piece
    hasSpaceBefore = false
  }

  function flush(kind: 'text' | 'head') {
    if (text.trim()) blocks.push({ kind, text: text.trim() })
    text = ''
    hasSpaceBefore = false
  }

  function readTag(tag: string) {
    const name = htmlTagName(tag)
    if (name === 'br') {
      text += '\n'
      hasSpaceBefore = false
    } else if (name === 'img') {
      flush('text')
      const url = htmlAttrValue(tag, 'src')
      if (url) blocks.push({ kind: 'image', url })
    } else if (ARTICLE_BLOCK_TAGS.includes(name)) {
      const endsHead = tag.trim().startsWith('/') && ARTICLE_HEAD_TAGS.includes(name)
      flush(endsHead ? 'head' : 'text')
    }
  }

  for (const [token] of html.matchAll(TOKENS)) {
    if (token === '<') break
    if (token.startsWith('<')) readTag(token.slice(1, -1))
    else if (/^[ \t\n\r]/.test(token)) hasSpaceBefore = true
    else append(decodeHtmlEntity(token) || token)
  }
  flush('text')
  return blocks
}
