/*
 * Checks that comment threads become one flat list of trimmed rows, without blank entries.
 */
import { expect, test } from 'vitest'
import type { CommentReply } from '@/api/vehicle-comments'
import { buildUsedCommentRows } from './used-comment-rows'

const entry = (id: number, content: string): CommentReply => {
  return { id, userId: 7, userName: 'Anna', userAvatar: '', content, createdAt: '' }
}

test('replies follow their comment, also one that says nothing', () => {
  const rows = buildUsedCommentRows([
    { ...entry(5, '  '), replies: [entry(6, ' Yes. '), entry(8, '')] },
    { ...entry(3, 'Any rust?'), replies: [] },
  ])
  // Comment 5 and reply 8 are blank and drop out, yet reply 6 keeps 5 as its root.
  expect(rows.map(({ id, rootId, isReply, text }) => [id, rootId, isReply, text])).toEqual([
    [6, 5, true, 'Yes.'],
    [3, 3, false, 'Any rust?'],
  ])
})
