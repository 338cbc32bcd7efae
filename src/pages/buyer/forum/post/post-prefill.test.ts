/*
 * Checks how a stored post is spread over the editor's fields. Its blocks become one text and one
 * list of pictures, and its single category id is split into a main key and a sub key.
 */
import { expect, test } from 'vitest'
import { CategoryNode } from '@/api/dictionaries'
import { PostDetail } from '@/api/forum'
import { fillHoles } from '@/utils/record'
import { buildPostPrefill } from './post-prefill'

const categories = [
  { id: 2, children: [{ id: 21 }] },
  { id: 3, children: [] },
].map((category) => fillHoles(category, CategoryNode))

const prefillOf = (post: object) => buildPostPrefill(fillHoles(post, PostDetail), categories)

test('texts between pictures become one, pictures keep their order, cars stay behind', () => {
  const content = [
    { type: 'text', data: { text: ' One' } },
    { type: 'image', data: { url: 'posts/first.jpg' } },
    { type: 'card', data: { vehicleId: 7 } },
    { type: 'text', data: { text: 'Two\n' } },
    { type: 'image', data: { url: 'https://elsewhere.example/second.jpg' } },
  ]
  // The texts are joined by a line break and keep their own white space. A picture hosted
  // elsewhere has its whole address as key, and the topics keep the post's order, 9 before 5.
  expect(prefillOf({ title: 'Winter', content, tags: [{ id: 9 }, { id: 5 }] })).toMatchObject({
    title: 'Winter',
    contentText: ' One\nTwo\n',
    images: [
      { url: 'posts/first.jpg', key: 'posts/first.jpg' },
      {
        url: 'https://elsewhere.example/second.jpg',
        key: 'https://elsewhere.example/second.jpg',
      },
    ],
    topicIds: [9, 5],
  })
})

// 3 is a main category, so the sub key stays "0", the value for all. 21 is found among the
// children of 2. Neither 99 nor 0 is in the tree, so no category is chosen.
test.each([
  [3, '3', '0'],
  [21, '2', '21'],
  [99, '', '0'],
  [0, '', '0'],
])('category %i is chosen as "%s" and "%s"', (id, categoryKey, subCategoryKey) => {
  expect(prefillOf({ category: { id } })).toMatchObject({ categoryKey, subCategoryKey })
})
