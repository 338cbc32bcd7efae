/*
 * Feeds small pieces of HTML to htmlToArticleBlocks and compares the blocks, in order, in the
 * short notation of read.
 */
import { expect, test } from 'vitest'
import { htmlToArticleBlocks } from './article-blocks'

/** Blocks as short texts: "# " before a heading, an address in brackets for a picture. */
const read = (html: string) =>
  htmlToArticleBlocks(html).map((block) =>
    block.kind === 'image' ? `[${block.url}]` : (block.kind === 'head' ? '# ' : '') + block.text,
  )

// The less obvious rules: h1 becomes plain text, while h2 and h3 become headings. A picture
// without quotes around its address yields no block but still parts the text. A comment ends at
// its first ">", so a tag inside leaves "x -->" behind. Decimal references are decoded unless they
// name no character: 0, the surrogate 55296 and 9999999, which is beyond Unicode, stay as typed.
test.each([
  [
    'paragraphs, a heading and a line break',
    '<p>Hello&nbsp;&nbsp;world</p><h2>Title</h2><p>a <br>b</p>',
    ['Hello  world', '# Title', 'a\nb'],
  ],
  ['a heading that is partly bold', '<h3>What <b>it</b> costs</h3>', ['# What it costs']],
  ['a heading of the page', '<h1>Top</h1><p>text</p>', ['Top', 'text']],
  ['lists and quotes', '<ul><li>a</li><li>b</li></ul><blockquote>c</blockquote>', ['a', 'b', 'c']],
  ['white space', '<div> one\n\t two <span>three</span> four </div>', ['one two three four']],
  ['text before a heading', 'intro<h2>Title</h2>', ['intro', '# Title']],
  [
    'pictures',
    `a<img class="x" src='one.jpg'/>b<IMG src="two.jpg">`,
    ['a', '[one.jpg]', 'b', '[two.jpg]'],
  ],
  ['an address without quotes', 'a<img src=one.jpg>b', ['a', 'b']],
  ['references', 'a&amp;b &lt;c&gt; &#65;&#128663; &quot;&apos;&#39;', [`a&b <c> A🚗 "''`]],
  [
    'references that stay',
    '&euro; &#x41; &AMP; &#0; &#55296; &#9999999; a & b;',
    ['&euro; &#x41; &AMP; &#0; &#55296; &#9999999; a & b;'],
  ],
  ['a comment', '<!-- note --><p>text</p>', ['text']],
  ['a comment with a tag in it', '<!-- <b>x</b> --><p>text</p>', ['x -->', 'text']],
  ['a tag that never ends', '<p>text</p>more <a href="', ['text', 'more']],
  ['nothing', ' <p> </p><br> ', []],
])('reads %s', (_, html, blocks) => {
  expect(read(html)).toEqual(blocks)
})
