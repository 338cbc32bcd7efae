/*
 * Checks how list entries become slides, which of them count as videos, and where an index beyond
 * the list ends up.
 */
import { expect, test } from 'vitest'
import { clampIndex, isSwiperVideo, toSwiperSlides } from './swiper-slides'

// The query is cut off before the last dot is looked for, and a bare 'mp4' has no dot and so no
// extension.
test.each([
  ['/clip.MP4?w=1#t=2', true],
  ['/photo.jpg?from=clip.mp4', false],
  ['mp4', false],
  [{ value: '/photo.jpg', type: 'video' }, true],
  [{ value: '/clip.mp4', type: 'image' }, false],
  [{ value: '/clip.mov', type: 'other' }, true],
  [null, false],
])('%o is a video: %s', (entry, expected) => {
  expect(isSwiperVideo(entry, 'value')).toBe(expected)
})

test('reads plain addresses and records alike', () => {
  // The last record is no video, so its poster is dropped.
  const list = ['/a.jpg', { url: '/b.mp4', poster: '/b.jpg', title: 'B' }, { poster: '/c.jpg' }]
  const slides = toSwiperSlides<unknown>(list, 'url', 'title')
  expect(slides.map(({ source, poster, caption }) => [source, poster, caption])).toEqual([
    ['/a.jpg', '', ''],
    ['/b.mp4', '/b.jpg', 'B'],
    ['', '', ''],
  ])
})

// An index too high goes to the start however far it is: in a loop 5 gives 0, not 5 % 3 = 2.
test.each([
  { index: 1, loop: true, gives: 1 },
  { index: 5, loop: true, gives: 0 },
  { index: 5, loop: false, gives: 2 },
  { index: -1, loop: true, gives: 2 },
  { index: -1, loop: false, gives: 0 },
])('$index of three, loop $loop: $gives', ({ index, loop, gives }) => {
  expect(clampIndex(index, 3, loop)).toBe(gives)
})
