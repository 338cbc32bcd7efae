/*
 * Fills the database with the sample community: articles, then videos, then posts with their
 * comments and the notices these would have caused. Seeds give ages instead of dates, and
 * timeFromNow turns them into times relative to the present. Users and vehicles have to exist
 * before sampleCommunity runs, because posts look up their authors by nickname and some articles
 * are drawn from cars on sale.
 */
import type { ContentBlock } from '../../src/api/forum'
import { CLIP_SECONDS, clipCover, clipKey } from '../clips'
import type { Backend } from '../core/backend'
import { DAY, HOUR, MINUTE, timeFromNow } from '../core/clock'
import { spread } from '../core/lists'
import { searchText, texts } from '../core/texts'
import { addPastNotice } from '../notices/notify'
import { carKey } from '../pictures'
import { articleHtml } from './html'
import { ARTICLES, type ArticleSeed } from './sample-articles'
import { carArticles } from './sample-car-articles'
import { noticesOf } from './post-comments'
import { DIARY } from './sample-diary'
import { POSTS, type CommentSeed, type PostSeed } from './sample-posts'
import { VIDEOS } from './sample-videos'

function addArticle(backend: Backend, seed: ArticleSeed): void {
  const { category, topics, author, views, daysAgo, title, summary, text } = seed
  const { look, view, scene } = seed.cover ?? {}
  // The picture for the article's body. With no view given for the cover it shows the rear,
  // otherwise the front; without a look there is none.
  const photo = look ? carKey(look, view ? 'front34' : 'rear34', scene ?? 'street') : ''
  backend.db.insert('articles', {
    categoryId: category,
    tagIds: topics,
    author,
    title,
    summary,
    content: texts(
      articleHtml(text.zh, photo),
      articleHtml(text.en, photo),
      articleHtml(text.ru, photo),
    ),
    coverUrl: look ? carKey(look, view, scene) : '',
    viewCount: views,
    search: searchText(title, summary),
    publishedAt: timeFromNow(backend, -daysAgo * DAY),
  })
}

const VIDEO_AUTHOR = texts('Velmor 视频', 'Velmor Video', 'Velmor Видео')

/** Videos come out in turns, so that the newest are of all sections. */
const addVideos = (backend: Backend) =>
  VIDEOS.forEach(({ clip, category, title, description, isMade }, index) => {
    // Cover angles rotate by position. A video that is 'not yet' made gets an empty list of
    // sources, one made 'in part' gets a 1080p entry ahead of the 360p one.
    backend.db.insert('videos', {
      categoryId: category,
      author: VIDEO_AUTHOR,
      title,
      summary: description,
      description,
      coverUrl: clipCover(clip, (['front34', 'side', 'rear34'] as const)[index % 3]),
      sources: [
        ...(isMade === 'in part' ? [{ url: '', label: '1080p' }] : []),
        ...(isMade === 'not yet' ? [] : [{ url: clipKey(clip), label: '360p' }]),
      ],
      duration: CLIP_SECONDS,
      viewCount: 300 + spread(title.en, 24_000),
      search: searchText(title),
      publishedAt: timeFromNow(backend, -(spread(title.zh, 60 * 24) + 2) * HOUR),
    })
  })

function addPosts(backend: Backend): void {
  const { db } = backend
  const users = new Map(
    db
      .all<{ id: number; nickname: string }>('select id, nickname from users where isSample')
      .map(({ id, nickname }) => [nickname, id]),
  )
  const userId = (nickname: string) => {
    // Stops at a misspelt nickname instead of storing a post without an owner.
    const id = users.get(nickname)
    if (!id) throw new Error(`No sample account is called ${nickname}`)
    return id
  }
  const blocks = (text: string, pictures: string[] = [], vehicleId = 0): ContentBlock[] => [
    { type: 'text', data: { text } },
    ...pictures.map((url): ContentBlock => ({ type: 'image', data: { url } })),
    ...(vehicleId ? [{ type: 'card' as const, data: { vehicleId } }] : []),
  ]

  function addPost({ by, category, topics, title, text, ...post }: PostSeed) {
    const createdAt = timeFromNow(backend, -post.hoursAgo * HOUR)
    const authorId = userId(by)
    const postId = db.insert('posts', {
      userId: authorId,
      categoryId: category,
      tagIds: topics,
      title,
      content: blocks(text, post.pictures),
      isTop: post.isTop ?? false,
      viewCount: post.views,
      search: searchText(title, text),
      createdAt,
      updatedAt: createdAt,
    })
    // The answers came one after another between the post and now.
    const comments = post.comments ?? []
    // Dividing by one more than the number of comments keeps the last one in the past. A post 3
    // hours old with 5 comments gets steps of 30 minutes, the last being 30 minutes ago; longer
    // steps are cut to 50 minutes.
    const step = (post.hoursAgo * HOUR) / (count(comments) + 1)
    let secondsAgo = post.hoursAgo * HOUR
    // Walks depth first: the answers to a comment are written before the next comment beside it.
    // All levels share secondsAgo, so times and ids rise together within a post.
    const addComments = (
      seeds: CommentSeed[],
      answered = { id: 0, rootId: 0, userId: authorId },
    ) => {
      for (const [author, said, ...answers] of seeds) {
        secondsAgo -= Math.min(step, 50 * MINUTE)
        const { text: words, pictures, car } = typeof said === 'string' ? { text: said } : said
        const comment = {
          userId: userId(author),
          content: blocks(words, pictures, car),
          createdAt: timeFromNow(backend, -secondsAgo),
        }
        // Comments directly under the post store 0 for both. Their answers take the comment's id
        // as root, and deeper ones inherit it: if 8 answers 7 and 9 answers 8, then 9 has parent 8
        // and root 7.
        const { id: parentId, rootId } = answered
        const id = db.insert('postComments', { ...comment, postId, parentId, rootId })
        const written = { id, post: { id: postId, userId: authorId, title }, ...comment }
        for (const [reader, notice] of noticesOf({
          ...written,
          answeredUserId: parentId ? answered.userId : undefined,
        }))
          addPastNotice(backend, reader, notice, comment.createdAt)
        addComments(answers, { id, rootId: rootId || id, userId: comment.userId })
      }
    }
    addComments(comments)
  }
  // The oldest first, so that ids follow the time.
  ;[...POSTS, ...DIARY].sort((a, b) => b.hoursAgo - a.hoursAgo).forEach(addPost)
}

/**
 * Counts answers at every depth, matching the walk of addComments. Counting the top level alone
 * would make the steps too long and could date answers in the future.
 */
const count = (comments: CommentSeed[]): number =>
  comments.reduce((sum, [, , ...answers]) => sum + 1 + count(answers), 0)

export function sampleCommunity(backend: Backend): void {
  ;[...ARTICLES, ...carArticles(backend)].forEach((seed) => addArticle(backend, seed))
  addVideos(backend)
  addPosts(backend)
}
