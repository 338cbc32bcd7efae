/*
 * Plays two threads through the routes of a test world, one below a post and one on a car, and
 * reads after the deletions what is left of them. A deleted comment with an authored answer
 * somewhere below it stays as a placeholder; once no such answer is left, its row goes too.
 * Notifications are read alongside, since they carry the words of a comment as well. The steps of
 * a test build on each other, so the ids and counts further down hold only after the deletions
 * above them.
 */
import { expect, test } from 'vitest'
import type { ContentBlock, PostComment } from '../../src/api/forum'
import { deleteUser } from '../accounts/deletion'
import { startWorld, type Client } from '../testing/world'
import { nameToldComments } from './taken-comments'

const says = (text: string): { content: ContentBlock[] } => ({
  content: [{ type: 'text', data: { text } }],
})

const toldOf = async (reader: Client) =>
  (await reader('GET /user/notifications', { cat: 'interact' })).list.map(({ content }) => content)

const idOf = async (client: Client) => (await client('GET /common/auth/me')).userId

/** What is said below each other, and by whom. */
const outline = (comments: PostComment[]): unknown[] =>
  comments.map(({ author, content, replies, canDelete, isDeleted }) => {
    const text = content[0]!.data!.text
    // Checked in here so that reading a thread also proves that its placeholders name nobody and
    // offer no deletion.
    if (isDeleted) expect([author, canDelete]).toEqual([null, false])
    // A comment without answers becomes its bare text, one with answers a pair: 'I did' with one
    // answer below it reads ['I did', ['Me too']].
    return replies.length ? [text, outline(replies)] : text
  })

test('a comment on a post that is taken back leaves the answers to it, as long as there are any', async () => {
  const { backend, signIn } = await startWorld()
  const [author, ann, bob, cid] = ['alexey', 'timur', 'omar', 'marina'].map((name) =>
    signIn(`${name}@example.com`),
  ) as [Client, Client, Client, Client]
  const post = { title: 'For sale', categoryId: 202, tagIds: [], ...says('A BYD Song') }
  const { id } = await author('POST /common/post/posts', post)
  const count = async () => (await ann('GET /common/post/posts/:id', { id }))!.replyCount
  const thread = async (reader = ann) =>
    outline((await reader('GET /common/post/posts/:id/comments', { id })).list)
  // The highest id belongs to the comment just written, so it has to be read before anybody writes
  // the next one.
  const newest = () => backend.db.one<{ id: number }>('select max(id) as id from postComments')!.id
  const answer = (client: Client, commentId: number, text: string) =>
    client('POST /common/post/posts/:id/comments/:commentId/reply', { id, commentId }, says(text))

  await ann('POST /common/post/posts/:id/comments', { id }, says('Call me: +7 900 123'))
  const first = newest()
  await answer(bob, first, 'I did')
  const second = newest()
  await answer(cid, second, 'Me too')
  const third = newest()
  expect(await toldOf(author)).toContain('Call me: +7 900 123')
  // Notices of before were stored without the comment that they tell of.
  backend.db.run('update notices set commentId = null')
  // Without this step the deletions below would leave the notices standing: they look them up by
  // commentId, and null is in no list.
  nameToldComments(backend)

  await ann('DELETE /common/post/comments/:commentId', { commentId: first })
  // The second comment still has its author and names the first as its parent, which keeps the
  // first in the thread without its words.
  expect(await thread()).toEqual([['Comment deleted', [['I did', ['Me too']]]]])
  expect((await thread(signIn('timur@example.com', 'ru')))[0]).toContain('Комментарий удалён')
  expect(await count()).toBe(3)
  expect(await toldOf(author)).not.toContain('Call me: +7 900 123')
  expect(await toldOf(ann)).toContain('I did')
  await expect(answer(bob, first, 'Hello?')).rejects.toMatchObject({ code: 65 })
  await expect(
    ann('DELETE /common/post/comments/:commentId', { commentId: first }),
  ).rejects.toMatchObject({ code: 65 })

  // Who deletes the account takes back all comments alike.
  deleteUser(backend, await idOf(bob))
  // Only the third comment has an author now. It holds its parent, the second, and through that
  // one also the first.
  expect(await thread()).toEqual([['Comment deleted', [['Comment deleted', ['Me too']]]]])
  expect(await toldOf(author)).not.toContain('I did')
  // Nothing is below this answer, so its row is deleted outright and the count falls from 4 back
  // to 3.
  await answer(ann, third, 'Sold?')
  await ann('DELETE /common/post/comments/:commentId', { commentId: newest() })
  expect(await count()).toBe(3)

  // Nobody's words are left in the thread.
  await cid('DELETE /common/post/comments/:commentId', { commentId: third })
  // With the last author gone nothing holds the two placeholders any more, so this one deletion
  // removes three rows.
  expect([await thread(), await count()]).toEqual([[], 0])

  await ann('POST /common/post/posts/:id/comments', { id }, says('Call me again'))
  await author('DELETE /common/post/posts/:id', { id })
  expect(await toldOf(author)).not.toContain('Call me again')
})

test('so does a comment on a car, whose thread goes on', async () => {
  const { backend, signIn } = await startWorld()
  const [dealer, ann, bob] = ['13800000007', 'timur@example.com', 'omar@example.com'].map((name) =>
    signIn(name),
  ) as [Client, Client, Client]
  const id = 1006
  const thread = async () =>
    (await ann('GET /common/vehicles/:id/comments', { id })).list.map((comment) =>
      [comment, ...comment.replies].map(({ userId, content }) => [userId > 0, content]),
    )
  const say = async (client: Client, parentId: number, content: string) =>
    (await client('POST /common/vehicles/:id/comments', { id }, { parentId, content })).id
  const takeBack = (client: Client, commentId: number) =>
    client('DELETE /common/vehicles/:id/comments/:commentId', { id, commentId })

  const first = await say(ann, 0, 'Call me: +7 900 123')
  const second = await say(dealer, first, 'I did')
  await takeBack(ann, first)
  expect(await toldOf(dealer)).not.toContain('Call me: +7 900 123')
  expect(await toldOf(ann)).toContain('I did')
  expect((await ann('GET /user/comments')).list.map((comment) => comment.id)).not.toContain(first)
  // Unlike a placeholder below a post, one on a car still takes answers.
  const third = await say(bob, first, 'And me?')
  expect(await thread()).toEqual([
    [
      [false, 'Comment deleted'],
      [true, 'I did'],
      [true, 'And me?'],
    ],
  ])

  await takeBack(bob, third)
  expect((await thread())[0]).toHaveLength(2)
  // This was the last answer with an author, so the placeholder above it goes along.
  await takeBack(dealer, second)
  expect(await thread()).toEqual([])

  const fourth = await say(ann, 0, 'Still there?')
  await say(bob, fourth, 'Yes')
  deleteUser(backend, await idOf(ann))
  expect(await toldOf(dealer)).not.toContain('Still there?')
  // Read from the table itself, to show that the author is gone from the row and not just hidden
  // by the route. Two rows in all also mean that nothing of the first thread was left behind.
  expect(
    await backend.db.all('select userId is null as isEmpty from comments where vehicleId = :id', {
      id,
    }),
  ).toEqual([{ isEmpty: 1 }, { isEmpty: 0 }])
})
