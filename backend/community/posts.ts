/*
 * Keeps the posts of the forum: lists and searches them, shows one in full, and lets their writers
 * add, change and remove them. Input for a new or changed post goes through keepPost, which
 * refuses or tidies it and also makes the text that searches run on. Reading goes the other way:
 * rows from selectPosts are given their section, topics and author by headOf, to which a list adds
 * an excerpt and a single post its blocks. Other people's posts are reported as not found when
 * someone tries to change them.
 */
import type {
  MyPost,
  PostAuthor,
  PostCreateRequest,
  PostDetail,
  PostListItem,
  PostListQuery,
} from '../../src/api/forum'
import type { PageQuery, PageResult } from '../../src/api/paging'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import type { Values } from '../core/database'
import { notFound, refusal } from '../core/failures'
import { fitsGiven, selectPage } from '../core/paging'
import type { Call } from '../core/route'
import { inThrees, isFound, textIndex, textQuery } from '../core/text-index'
import { wordsOf } from '../core/spelling'
import { searchText } from '../core/texts'
import type { User } from '../core/who'
import { categoryPath, categoryWithin } from '../dictionaries/categories'
import { pictureAddress } from '../files/keys'
import { takeBackComments } from '../notices/taken-comments'
import { excerptOf, keepBlocks, showBlocks } from './content'
import { postTopics, topicsOf } from './topics'

/**
 * Three of the indexes match the three ORDERS, id included, so a change to one calls for a change
 * to the other. replyCount is kept by triggers on the table of comments and is not to be written
 * here.
 */
export const postsSchema = `
  create table posts (
    id integer primary key autoincrement,
    userId integer,
    categoryId integer,
    tagIds text,
    title text,
    content text,
    isTop integer default 0,
    viewCount integer default 0,
    -- Counted with each comment.
    replyCount integer default 0,
    search text,
    createdAt text,
    updatedAt text
  );
  create index posts_user on posts (userId);
  create index posts_latest on posts (isTop desc, id desc);
  create index posts_hot on posts (viewCount desc, id desc);
  create index posts_reply on posts (replyCount desc, id desc);
  ${textIndex('posts')}
`

const PUBLISHED = 1

/**
 * tagIds and content hold JSON text. lastReplyAt is null as long as nobody has commented.
 */
interface PostRow {
  id: number
  userId: number
  nickname: string
  avatar: string
  userType: string
  categoryId: number
  tagIds: string
  title: string
  content: string
  isTop: number
  viewCount: number
  replyCount: number
  lastReplyAt: string | null
  createdAt: string
  updatedAt: string
}

/** Looked up for the posts of a page alone; a join would do so for all that are counted. */
const ofAuthor = (column: string) => `(select ${column} from users where id = posts.userId)`

const selectPosts = `
  select id, userId, categoryId, tagIds, title, content, isTop, viewCount, replyCount, createdAt, updatedAt,
    ${ofAuthor('nickname')} as nickname, ${ofAuthor('avatar')} as avatar,
    ${ofAuthor('type')} as userType,
    (select max(createdAt) from postComments where postId = posts.id) as lastReplyAt
  from posts`

/**
 * These go into the SQL as they stand, so they must remain fixed texts chosen by key. Ending in
 * the id settles ties: without it, posts with equal counts could appear on two pages or on none.
 */
const ORDERS = {
  latest: 'isTop desc, posts.id desc',
  hot: 'viewCount desc, posts.id desc',
  reply: 'replyCount desc, posts.id desc',
}

export const authorOf = (
  call: Call,
  {
    userId,
    nickname,
    avatar,
    userType,
  }: Pick<PostRow, 'userId' | 'nickname' | 'avatar' | 'userType'>,
): PostAuthor => ({ id: userId, nickname, avatar: pictureAddress(call)(avatar), userType })

const headOf = (call: Call, row: PostRow) => {
  // The path runs down to the section of the post, so its last entry is the one to show. An empty
  // path leaves the category undefined.
  const [category] = categoryPath('post', row.categoryId, call.lang).slice(-1)
  return {
    id: row.id,
    title: row.title,
    category: category && { id: category.id, name: category.name },
    tags: topicsOf(call.lang, JSON.parse(row.tagIds)),
    author: authorOf(call, row),
    replyCount: row.replyCount,
    viewCount: row.viewCount,
    isTop: row.isTop,
    status: PUBLISHED,
    createdAt: row.createdAt,
  }
}

/**
 * The names match those in `wanted`, where a value left undefined drops its condition. `found`
 * asks the text index, and `words` then makes sure that each word really stands in the text: "Zurb
 * rbaran" has the pieces of "zurbaran" but not the word.
 */
const conditions = {
  categories: 'categoryId in (select value from json_each(:categories))',
  tagId: ':tagId in (select value from json_each(tagIds))',
  found: isFound('posts'),
  words: 'not exists (select 1 from json_each(:words) where not instr(search, value))',
}

export function listPosts(
  call: Call,
  { categoryId, tagId, keyword, sort = 'latest', ...paging }: PostListQuery,
): PageResult<PostListItem> {
  const words = wordsOf(keyword)
  // Without words the entry is undefined and not an empty list, so that no needless condition is
  // added.
  const wanted = {
    categories: categoryId ? categoryWithin('post', categoryId) : undefined,
    tagId,
    found: textQuery(call, 'posts', words.flatMap(inThrees)),
    words: words.length ? words : undefined,
  }
  // ORDERS is read by a sort that the route limits to its three keys.
  const page = selectPage<PostRow>(
    call,
    `${selectPosts} where true ${fitsGiven(conditions, wanted)} order by ${ORDERS[sort]}`,
    wanted,
    paging,
  )
  return {
    ...page,
    list: page.list.map((row) => ({
      ...headOf(call, row),
      ...excerptOf(call, row.content),
      isDeleted: false,
      lastReplyAt: row.lastReplyAt ?? '',
    })),
  }
}

export function readPost(call: Call, id: number): PostDetail {
  // Stands before the select, so that the count shown can include this very reading.
  call.db.tally('posts', id, 'viewCount')
  const row = call.db.one<PostRow>(`${selectPosts} where posts.id = :id`, { id })
  if (!row) throw notFound()
  // A guest has no id, so this is false for them whoever wrote the post.
  const isOwn = row.userId === call.user?.id
  return {
    ...headOf(call, row),
    content: showBlocks(call)(row.content),
    updatedAt: row.updatedAt,
    canEdit: isOwn,
    canDelete: isOwn,
  }
}

export const listMyPosts = (call: Call<User>, query: PageQuery): PageResult<MyPost> =>
  selectPage(
    call,
    `select id, title, ${PUBLISHED} as status, viewCount, createdAt, replyCount
     from posts where userId = :userId order by id desc`,
    { userId: call.user.id },
    query,
  )

/** A title and the longest text. Some signs, as "ﷺ", are spelled out as a whole sentence. */
const MOST_SEARCHED = 21_000

/**
 * Checks and tidies a post before anything is written, for adding and changing alike. The first
 * fault found is the one reported: title, then section, then content.
 */
function keepPost(call: Call<User>, { title, content, categoryId, tagIds }: PostCreateRequest) {
  if (!title.trim()) throw refusal('请填写标题', 'Please add a title', 'Добавьте заголовок')
  if (!categoryPath('post', categoryId, call.lang).length)
    throw refusal('请选择分类', 'Please choose a category', 'Выберите раздел')
  // Topics that do not exist are dropped without an error: [505, 9] is kept as [505].
  const known = postTopics(call.lang).map(({ id }) => id)
  return {
    title: title.trim(),
    content: keepBlocks(call, content),
    categoryId,
    tagIds: tagIds.filter((id) => known.includes(id)),
    search: searchText(title, ...content.flatMap(({ data }) => data?.text ?? [])).slice(
      0,
      MOST_SEARCHED,
    ),
    updatedAt: timeFromNow(call),
  }
}

export function addPost(call: Call<User>, post: PostCreateRequest): number {
  const row = keepPost(call, post)
  // Both dates come from one reading of the clock, so an unchanged post has them equal.
  return call.db.insert('posts', { ...row, userId: call.user.id, createdAt: row.updatedAt })
}

const isOwnPost = ({ db, user }: Call<User>, id: number) =>
  db.one('select 1 from posts where id = :id and userId = :userId', { id, userId: user.id })

export function changePost(call: Call<User>, id: number, post: PostCreateRequest): void {
  // Checked before the content, so that a stranger learns nothing but "not found", even when what
  // they sent would be refused.
  if (!isOwnPost(call, id)) throw notFound()
  // keepPost returns neither the writer, the day of creation nor the counts, so these survive a
  // change.
  call.db.update('posts', id, keepPost(call, post))
}

/** Takes posts away with all that was said about them. */
function removePosts(backend: Backend, where: string, values: Values): boolean {
  // `where` is put into two statements as text; callers pass fixed conditions and give the ids
  // through `values`.
  const isAbout = `postId in (select id from posts where ${where})`
  // Must come before the delete: the condition looks the posts up, and once they are gone it would
  // match no comments and leave them behind.
  takeBackComments(backend, 'post_reply', isAbout, values)
  return backend.db.run(`delete from posts where ${where}`, values).changes > 0
}

export function removePost(call: Call<User>, id: number): void {
  const own = { id, userId: call.user.id }
  // No row deleted means that the post does not exist or belongs to someone else; the two are not
  // told apart.
  if (!removePosts(call, 'id = :id and userId = :userId', own)) throw notFound()
}

/**
 * Unlike removePost, finds it no error if the user has no posts.
 */
export const removePostsOf = (backend: Backend, userId: number): void =>
  void removePosts(backend, 'userId = :userId', { userId })
