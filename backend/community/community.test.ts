/*
 * Drives the forum, articles and videos through their routes, as clients of a world that each test
 * starts anew. A client comes from signIn, or is the guest, and takes a route with its parameters
 * and body. What one call writes is checked by what later calls read, so the order of steps inside
 * a test matters. Where thousands of comments are needed, rows go straight into the database
 * instead. The helpers at the top are the only things that tests share.
 */
import { expect, test } from 'vitest'
import type { ContentBlock, PostComment, PostCreateRequest } from '../../src/api/forum'
import { startWorld } from '../testing/world'

/**
 * Wrapped in an object with `content`, so that it serves as the body of a comment and can also be
 * spread over a post to replace its blocks.
 */
const says = (text: string): { content: ContentBlock[] } => ({
  content: [{ type: 'text', data: { text } }],
})

/**
 * The spaces around the title are there to be trimmed, tag 9 is unknown and must be dropped, and
 * the card names a car by its id alone.
 */
const post = {
  title: ' Monjaro in Vladivostok ',
  categoryId: 202,
  tagIds: [505, 9],
  content: [
    ...says('Two days at the port.').content,
    { type: 'card' as const, data: { vehicleId: 1002 } },
  ],
}

test('a post is discussed by its readers, whom it tells of each answer', async () => {
  const { signIn, pass } = await startWorld()
  const author = signIn('alexey@example.com')
  const reader = signIn('omar@example.com')
  await author('POST /common/post/posts', post)
  // The post just written comes first, as the default order puts the highest id on top among posts
  // that are not pinned.
  const { list, total } = await reader('GET /common/post/posts', { categoryId: 202, tagId: 505 })
  // A smaller total than without filters proves that section and tag do narrow the list.
  expect(total).toBeLessThan((await reader('GET /common/post/posts')).total)
  const { id } = list[0]!
  // The list of tags must match in length too, so this also checks that 9 is gone. The card has no
  // text and adds nothing to the summary.
  expect(list[0]).toMatchObject({
    title: 'Monjaro in Vladivostok',
    summary: 'Two days at the port.',
    tags: [{ name: 'Family cars' }],
  })

  // Cards are filled in by the backend.
  const { content, canEdit } = (await reader('GET /common/post/posts/:id', { id }))!
  // The price was never sent: it is looked up by the car's id when the post is read.
  expect(content[1]).toMatchObject({ type: 'card', data: { vehicleId: 1002, price: 134200 } })
  expect(canEdit).toBe(false)

  await reader('POST /common/post/posts/:id/comments', { id }, says('Which port?'))
  // A function, since the thread is read again after each change below.
  const comments = async () => (await reader('GET /common/post/posts/:id/comments', { id })).list
  const [question] = await comments()
  // Names the post and the comment that is answered; both are part of the route.
  const answered = { id, commentId: question!.id }
  await author(
    'POST /common/post/posts/:id/comments/:commentId/reply',
    answered,
    says('The main one'),
  )
  const [answer] = (await comments())[0]!.replies
  await reader(
    'POST /common/post/posts/:id/comments/:commentId/reply',
    { id, commentId: answer!.id },
    says('Thanks'),
  )
  // Question, answer and thanks stand three levels deep: the thanks lie in the replies of the
  // answer, which lies in those of the question.
  expect((await comments())[0]!.replies[0]!.replies[0]!.content).toEqual(says('Thanks').content)
  const told = async (client: typeof author) =>
    (await client('GET /user/notifications', { cat: 'interact' })).list[0]
  // The author wrote both the post and the answer that "Thanks" replies to, and the reader who
  // wrote it is not told of it.
  expect(await told(author)).toMatchObject({ type: 'post_reply', refId: id, content: 'Thanks' })
  expect(await told(reader)).toMatchObject({ title: 'Someone answered you' })

  // Each takes away only what is their own.
  await expect(
    author('DELETE /common/post/comments/:commentId', { commentId: question!.id }),
  ).rejects.toMatchObject({ code: 65 })
  // The question already has an answer below it, so it must go without tearing the thread apart:
  // the next line still reaches the thanks by way of it.
  await reader('DELETE /common/post/comments/:commentId', { commentId: question!.id })
  const [thanks] = (await comments())[0]!.replies[0]!.replies
  await author('DELETE /common/post/comments/:commentId', { commentId: answer!.id })
  // With the last words gone, nothing holds the two emptied comments above any more, so the list
  // is expected to be empty and not to show two blanks.
  await reader('DELETE /common/post/comments/:commentId', { commentId: thanks!.id })
  expect(await comments()).toEqual([])
  // Kept as functions, so that a request starts only when its turn comes and its failure is
  // awaited at once. Someone else's post gives the same code 65 as a post that is gone.
  for (const change of [
    () => reader('PUT /common/post/posts/:id', { id }, post),
    () => reader('DELETE /common/post/posts/:id', { id }),
  ])
    await expect(change()).rejects.toMatchObject({ code: 65 })
  const ownPosts = async (client: typeof author) =>
    (await client('GET /common/post/my/posts')).list.map((own) => own.id)
  expect([await ownPosts(author), await ownPosts(reader)]).toEqual([
    expect.arrayContaining([id]),
    expect.not.arrayContaining([id]),
  ])

  // Other people of the sample data take an interest as well.
  pass(60)
  // Adding the post planned a reader's comment with a delay of 40, which the 60 covers. That
  // comment is written only because the thread is empty again by now. The length counts comments
  // on the post itself, not answers below them.
  expect(await comments()).toHaveLength(1)

  await author('DELETE /common/post/posts/:id', { id })
  await expect(reader('GET /common/post/posts/:id', { id })).rejects.toMatchObject({ code: 65 })
})

// Tries the two bounds of a thread: how deep it nests, with a chain of 3000 answers, and how many
// bytes of answers are read, with 700 long ones.
test('comments can be read however many answers stand below each other', async () => {
  const { backend, guest } = await startWorld()
  const id = 1
  const { total } = await guest('GET /common/post/posts/:id/comments', { id })
  // More than the 500 levels that are nested, yet fewer than the 5000 answers that are read, so
  // none may be missing.
  const answers = 3000
  backend.db.transaction(() => {
    const row = { postId: id, userId: 1, content: says('No').content, createdAt: '2027-01-01' }
    const rootId = backend.db.insert('postComments', { ...row, parentId: 0, rootId: 0 })
    // Moves down with each insert, so that every answer replies to the one before it, while rootId
    // stays that of the first comment.
    let parentId = rootId
    for (let count = 0; count < answers; count++)
      parentId = backend.db.insert('postComments', { ...row, parentId, rootId })
  })
  const page = await guest('GET /common/post/posts/:id/comments', { id })
  // The whole chain adds just one, as the total counts comments on the post and not their answers.
  expect(page.total).toBe(total + 1)
  // Starts at 1 for the comment itself and adds what its replies count. The recursion stays
  // shallow because the nesting is bounded.
  const countOf = ({ replies }: PostComment): number =>
    replies.reduce((count, reply) => count + countOf(reply), 1)
  expect(countOf(page.list[0]!)).toBe(1 + answers)

  // Somebody fills the page with more than a phone could take.
  const [{ id: parentId }] = page.list as [PostComment]
  // These answer the first comment directly, so they add width and no depth.
  const flood = { postId: id, userId: 1, parentId, rootId: parentId, createdAt: '2027-01-02' }
  // 6000 times three characters make 18,000 for each answer. 700 of them come to 12.6 million,
  // above the 12 million allowed below; fewer than 600 fit into the 10,485,760 bytes that are
  // read.
  const content = says('No '.repeat(6000)).content
  backend.db.transaction(() => {
    for (let count = 0; count < 700; count++)
      backend.db.insert('postComments', { ...flood, content })
  })
  const [flooded] = (await guest('GET /common/post/posts/:id/comments', { id })).list
  // Answers are read by ascending id, so the short chain comes first and is kept whole, followed
  // by as much of the flood as fits.
  expect(countOf(flooded!)).toBeGreaterThan(1 + answers)
  // Leaves room above the bound on contents for the author, title and dates that go with each
  // comment.
  expect(JSON.stringify(flooded).length).toBeLessThan(12e6)
})

test('a post needs a title, a section and words, and pictures that its writer has uploaded', async () => {
  const { signIn } = await startWorld()
  const author = signIn('alexey@example.com')
  const image = { type: 'image' as const, data: { url: 'https://tracker.example/pixel.png' } }
  // Each entry spoils one field of a post that is otherwise accepted, so the message can come from
  // that field alone.
  const refused: [Partial<PostCreateRequest>, string][] = [
    [{ title: ' ' }, 'Please add a title'],
    [{ categoryId: 101 }, 'Please choose a category'],
    [says(' '), 'Please write something first'],
    [{ content: [image] }, 'The file is not there. Please upload it again'],
  ]
  for (const [change, message] of refused)
    await expect(author('POST /common/post/posts', { ...post, ...change })).rejects.toMatchObject({
      message,
    })
  // All blocks together hold what the app lets one text be.
  const [long, longer] = [10_000, 10_001].map((length) => says('x'.repeat(length)).content)
  // Two blocks of 10,000 reach 20,000 characters and still pass. One character more in the second
  // is refused below, though neither block is too long by itself.
  await author('POST /common/post/posts', { ...post, content: [...long!, ...long!] })
  const tooLong = author('POST /common/post/posts', { ...post, content: [...long!, ...longer!] })
  await expect(tooLong).rejects.toMatchObject({ code: 400 })
})

test('a post is found by what stands in it together, however often it repeats a letter', async () => {
  const { signIn } = await startWorld()
  const buyer = signIn('alexey@example.com')
  // The title stays the same for both posts, so only their text can tell them apart.
  const write = (text: string) => buyer('POST /common/post/posts', { ...post, ...says(text) })
  // "Zurb" and "rbaran" together hold every run of three letters in "zurbaran" (zur, urb, rba,
  // bar, ara, ran) but not the word, so a search by such pieces alone would find this post too.
  await write('Zurb rbaran')
  const whole = await write(`zurbaran ${'a'.repeat(10_000)}`)
  // A keyword in capitals, a long run of one letter, and two words that must both occur: the first
  // post has "ran" but no "aaaa".
  for (const keyword of ['Zurbaran', 'a'.repeat(200), 'ran aaaa'])
    expect((await buyer('GET /common/post/posts', { keyword })).list.map(({ id }) => id)).toEqual([
      whole.id,
    ])
})

test('a reported post reaches the operators', async () => {
  const { backend, signIn } = await startWorld()
  const report = { subject: 'Report · Spam', content: 'Reported post: ID 7', name: '', contact: '' }
  await signIn('omar@example.com')('POST /common/contact-message', report)
  // The newest mail comes first, which is the one that the report has just caused.
  const mail = backend.db.one<{ body: string }>('select body from outbox order by id desc')
  // `[^]*` runs across line breaks, which a dot would not.
  expect(mail?.body).toMatch(/Reported post: ID 7[^]*omar@example\.com/)
})

test('articles, videos and posts fill several pages, and every filter finds some of them', async () => {
  const { guest } = await startWorld()
  // A full second page of 20 needs at least 40 articles in the sample data.
  const page = await guest('GET /common/articles', { page: 2, pageSize: 20 })
  expect(page).toMatchObject({ page: 2, pageSize: 20 })
  expect(page.list).toHaveLength(20)
  for (const query of [
    { categoryId: 103 },
    { tagId: 503 },
    { tagType: 'daily_hot_list' },
    { tagType: 'latest_deals' },
    { tagType: 'heavyweight_new_cars' },
    { keyword: 'vladivostok' },
  ] as const) {
    const { total } = await guest('GET /common/articles', query)
    // The query is the message of the check, so that a failure names the filter that found too
    // little or too much.
    expect(total, JSON.stringify(query)).toBeGreaterThan(1)
    expect(total, JSON.stringify(query)).toBeLessThan(page.total)
  }
  const posts = await guest('GET /common/post/posts', { sort: 'reply' })
  expect(posts.total).toBeGreaterThan(40)
  const most = { id: posts.list[0]!.id }
  // Answers are not part of this total, so the busiest post needs more than 20 comments of its
  // own.
  expect((await guest('GET /common/post/posts/:id/comments', most)).total).toBeGreaterThan(20)

  const { groups } = await guest('GET /common/search', { keyword: 'dolphin' })
  expect([groups?.article?.total, groups?.video?.total]).not.toContain(0)
})

test('an article is HTML with pictures that open, and counts its readers', async () => {
  const { guest, server } = await startWorld()
  const { content, viewCount, prevArticle, nextArticle } = await guest('GET /common/articles/:id', {
    id: 1,
  })
  // List items must stand inside one `ul`, which articleHtml puts around them after turning the
  // lines into elements one by one.
  expect(content).toMatch(/<h2>[^]*<ul>\n<li>[^]*<\/ul>/)
  const [, picture] = /src="([^"]+)"/.exec(content)!
  expect((await server.inject(picture!)).headers['content-type']).toBe('image/webp')
  expect([prevArticle?.title, nextArticle?.title]).not.toContain(undefined)
  // Reading counts by itself: the second reading must show one more than the first.
  expect((await guest('GET /common/articles/:id', { id: 1 })).viewCount).toBe(viewCount + 1)
})

test('a video plays from any place', async () => {
  const { guest, server } = await startWorld()
  const { videoSources, prevVideo } = (await guest('GET /common/videos/:id', { id: 3 }))!
  const { url } = videoSources[0]!
  const whole = await server.inject(url)
  expect(whole.headers['content-type']).toBe('video/webm')
  // An open range: everything from byte 1000 to the end, as a player asks for when somebody jumps
  // ahead.
  const part = await server.inject({ url, headers: { range: 'bytes=1000-' } })
  expect(part.statusCode).toBe(206)
  // Compared byte by byte with the tail of the whole file, so a part that starts one byte off
  // would fail.
  expect(part.rawPayload).toEqual(whole.rawPayload.subarray(1000))
  expect(prevVideo?.title).toBeTruthy()
})
