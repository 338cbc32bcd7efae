/*
 * Checks how nested answers are flattened into a thread, and how threads become the rows of a
 * list, either folded or with one opened in full.
 */
import { expect, test } from 'vitest'
import { PostComment } from '@/api/forum'
import { fillHoles } from '@/utils/record'
import { buildCommentThread, commentListRows } from './comment-rows'

const comment = (id: number, nickname: string, ...replies: PostComment[]): PostComment =>
  fillHoles({ id, author: { nickname }, replies }, PostComment)

/** Ann asks, Bob answers, Cid answers him, and so on. */
const deep = comment(1, 'Ann', comment(2, 'Bob', comment(3, 'Cid', comment(4, 'Dan'))))

test('answers are set in twice at most, and name whom they are for when it is not the first one', () => {
  // Dan is on level 3 but is drawn at depth 2; there the name is needed, as the indent no longer
  // tells whom he answers.
  expect(
    buildCommentThread(deep).map(({ id, depth, replyToName }) => [id, depth, replyToName]),
  ).toEqual([
    [1, 0, ''],
    [2, 1, ''],
    [3, 2, 'Bob'],
    [4, 2, 'Cid'],
  ])
})

test('a thread shows its first two answers until it is opened', () => {
  const threads = [
    deep,
    comment(5, 'Eve', comment(6, 'Ann'), comment(7, 'Eve')),
    comment(8, ''),
  ].map((top) => buildCommentThread(top))
  const rows = commentListRows(threads)
  // Ann's thread has three answers, so "m1" follows the first two, and its count of 3 includes
  // those shown. Eve's has exactly two and needs no such row.
  expect(rows.map(({ key }) => key)).toEqual(['c1', 'c2', 'c3', 'm1', 'c5', 'c6', 'c7', 'c8'])
  expect(rows[3]).toMatchObject({ commentId: 1, replyCount: 3 })
  expect(commentListRows(threads, threads[0]).map(({ key }) => key)).toEqual([
    'c1',
    'c2',
    'c3',
    'c4',
  ])
})
