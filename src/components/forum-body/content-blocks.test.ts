/*
 * Checks both directions of a body: typed text, picture keys and a car become blocks for the
 * backend, and stored blocks become those that are drawn. The folding of neighbouring pictures is
 * tried on drawn blocks, apart from the other two.
 */
import { expect, test } from 'vitest'
import type { ContentBlock } from '@/api/forum'
import {
  buildContentBlocks,
  foldPictures,
  resolveContentBlocks,
  type RenderedBlock,
} from './content-blocks'

test.each<[Parameters<typeof buildContentBlocks>, ContentBlock[]]>([
  [['', [], 0], []],
  [['', [], -1], []],
  [
    ['  ', ['first', '', 'third'], 7],
    [
      { type: 'text', data: { text: '  ' } },
      { type: 'image', data: { url: 'first' } },
      { type: 'image', data: { url: 'third' } },
      { type: 'card', data: { vehicleId: 7 } },
    ],
  ],
])('what is written as %j is sent as blocks', (written, blocks) => {
  // Only an empty text is left out, so two blanks are sent as typed. An empty picture key is
  // dropped, and a vehicle id of 0 or -1 adds no card.
  expect(buildContentBlocks(...written)).toEqual(blocks)
})

test('of a stored body only what says something is shown, a car also without its facts', () => {
  const content = [
    { type: 'text', data: { text: '' } },
    { type: 'image', data: { url: '' } },
    { type: 'image' },
    { type: 'video', data: { url: 'clip' } },
    { type: 'card', data: { title: 'Li Auto L7', price: null } },
    { type: 'text', data: { text: 'Hi' } },
  ] as ContentBlock[]
  // The image without data and the video, which has no drawn form, both drop out; the card stays,
  // with its null price and lacking facts turned into 0 or "".
  expect(resolveContentBlocks(content)).toEqual([
    { kind: 'card', cardTitle: 'Li Auto L7', cardCover: '', cardPrice: 0, cardVehicleId: 0 },
    { kind: 'text', text: 'Hi' },
  ])
})

const image = (imageUrl: string): RenderedBlock => ({ kind: 'image', imageUrl })
const gallery = (...imageUrls: string[]): RenderedBlock => ({ kind: 'gallery', imageUrls })
const text: RenderedBlock = { kind: 'text', text: 'Hi' }

test.each([
  { blocks: [text, image('a'), image('b'), text], folded: [text, gallery('a', 'b'), text] },
  { blocks: [image('a'), image('b'), image('c')], folded: [gallery('a', 'b', 'c')] },
  { blocks: [image('a'), text, image('b')], folded: [image('a'), text, image('b')] },
])('pictures in a row become one gallery: $folded.length of $blocks.length', (row) => {
  // A third picture extends the gallery made of the first two, a text ends the row, and a picture
  // on its own stays an image.
  expect(foldPictures(row.blocks)).toEqual(row.folded)
})
