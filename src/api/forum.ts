/*
 * Declares the shapes of the forum's posts, comments and attachable vehicles, and builds a caller
 * for each forum endpoint. A reply shape is a constant with sample values, and its type is taken
 * from it with `typeof`, so the two cannot drift apart; the recursive `PostComment` is the
 * exception. `ForumEndpoints` maps a method and path to query, body and reply, and the `endpoint`
 * calls at the end repeat those keys beside the matching constant. Creating a post and writing a
 * comment are functions of `WriteFlags`; the other callers are built once, when the module loads.
 */
import { optional, orNull } from '@/utils/record'
import { CreatedRecord } from './create-once'
import { Tag } from './dictionaries'
import { endpoint } from './endpoints'
import type { WriteFlags } from './http'
import { type PageQuery, PageResult, PlainList } from './paging'

/** Writers give `text`, `url` (an object key) or `vehicleId`; the backend adds the rest of a card. */
export const ContentBlockData = optional({
  text: '',
  url: '',
  vehicleId: 0,
  title: '',
  cover: '',
  price: 0,
  year: 0,
  mileage: 0,
})
export type ContentBlockData = typeof ContentBlockData

/** One block of the rich body of a post or a comment. */
export const ContentBlock = {
  type: '' as 'text' | 'image' | 'card',
  ...optional({ data: ContentBlockData }),
}
export type ContentBlock = typeof ContentBlock

export const PostAuthor = {
  id: 0,
  nickname: '',
  avatar: '',
  userType: '',
}
export type PostAuthor = typeof PostAuthor

export const PostCategory = {
  id: 0,
  name: '',
}
export type PostCategory = typeof PostCategory

/** What the list and the page of a post have in common. */
const PostHead = {
  id: 0,
  title: '',
  tags: [Tag],
  replyCount: 0,
  viewCount: 0,
  /** 1 when pinned. */
  isTop: 0,
  status: 0,
  createdAt: '',
  ...optional({
    category: PostCategory,
    author: PostAuthor,
  }),
}
type PostHead = typeof PostHead

export const PostListItem = {
  ...PostHead,
  summary: '',
  cover: '',
  isDeleted: false,
  lastReplyAt: '',
}
export type PostListItem = typeof PostListItem

export const PostDetail = {
  ...PostHead,
  content: [ContentBlock],
  updatedAt: '',
  canEdit: false,
  canDelete: false,
}
export type PostDetail = typeof PostDetail

const CommentFields = {
  id: 0,
  parentId: 0,
  postId: 0,
  postTitle: '',
  status: 0,
  /** It was taken back: a text of the backend's says so in its place, above the answers to it. */
  isDeleted: false,
  ...optional({ author: PostAuthor }),
  content: [ContentBlock],
  createdAt: '',
  canEdit: false,
  canDelete: false,
}

/**
 * An interface can extend a named type but not a `typeof` expression, so `PostComment` needs this
 * alias to build on the constant.
 */
type CommentFields = typeof CommentFields

export interface PostComment extends CommentFields {
  /** To any depth. */
  replies: PostComment[]
}
/**
 * The annotation is required: the constant refers to itself, and TypeScript cannot infer a type
 * from an initializer that contains it.
 */
export const PostComment: PostComment = {
  ...CommentFields,
  // A getter puts off reading `PostComment` until someone asks for `replies`. A plain property
  // would read the constant while it is still being initialised and throw a ReferenceError on
  // load. The sample has no bottom, so code that walks it must follow the real data and not the
  // sample itself.
  get replies() {
    return [PostComment]
  },
}

export const MyPost = {
  id: 0,
  title: '',
  status: 0,
  replyCount: 0,
  viewCount: 0,
  createdAt: '',
}
export type MyPost = typeof MyPost

/** A vehicle that a dealer can attach to a comment or a message. */
export const QuickVehicleCard = {
  id: 0,
  title: '',
  cover: '',
  price: 0,
  year: 0,
  mileage: 0,
}
export type QuickVehicleCard = typeof QuickVehicleCard

export interface PostListQuery extends PageQuery {
  categoryId?: number
  tagId?: number
  keyword?: string
  sort?: 'latest' | 'hot' | 'reply'
}

export interface PostCreateRequest {
  title: string
  content: ContentBlock[]
  categoryId: number
  tagIds: number[]
}

/**
 * An edit sends the whole post: title, content, category and tags are all required, even when just
 * one of them has changed.
 */
export type PostUpdateRequest = PostCreateRequest

export interface PostCommentRequest {
  content: ContentBlock[]
}

export interface ForumEndpoints {
  'GET /common/post/posts': { query: PostListQuery; reply: PageResult<PostListItem> }
  /** No data when the post is gone. */
  'GET /common/post/posts/:id': { reply: PostDetail | null }
  'POST /common/post/posts': { body: PostCreateRequest; reply: CreatedRecord }
  'PUT /common/post/posts/:id': { body: PostUpdateRequest }
  'DELETE /common/post/posts/:id': { reply: void }
  'GET /common/post/my/posts': { query: PageQuery; reply: PageResult<MyPost> }
  'GET /common/post/tags': { reply: PlainList<Tag> }
  'GET /common/post/posts/:id/comments': { query: PageQuery; reply: PageResult<PostComment> }
  'POST /common/post/posts/:id/comments': { body: PostCommentRequest }
  'POST /common/post/posts/:id/comments/:commentId/reply': { body: PostCommentRequest }
  'DELETE /common/post/comments/:commentId': { reply: void }
  'GET /common/post/quick-select-vehicles': { reply: PlainList<QuickVehicleCard> }
}

export const fetchForumPosts = endpoint('GET /common/post/posts', PageResult(PostListItem))
/**
 * `orNull` matches the `PostDetail | null` of the map, so a caller has to handle null before it
 * reads a field.
 */
export const fetchForumPost = endpoint('GET /common/post/posts/:id', orNull(PostDetail))
/** For `createOnce`. */
export const createForumPost = (flags: WriteFlags) =>
  endpoint('POST /common/post/posts', CreatedRecord, flags)
export const updateForumPost = endpoint('PUT /common/post/posts/:id')
export const deleteForumPost = endpoint('DELETE /common/post/posts/:id')
export const fetchMyForumPosts = endpoint('GET /common/post/my/posts', PageResult(MyPost))
export const fetchForumTags = endpoint('GET /common/post/tags', PlainList(Tag))
export const fetchPostComments = endpoint(
  'GET /common/post/posts/:id/comments',
  PageResult(PostComment),
)
/** For `sendOnce`, as the next one. */
export const addPostComment = (flags: WriteFlags) =>
  endpoint('POST /common/post/posts/:id/comments', undefined, flags)
/**
 * The path needs both ids: `:id` is the post, `:commentId` the comment that is answered.
 */
export const replyPostComment = (flags: WriteFlags) =>
  endpoint('POST /common/post/posts/:id/comments/:commentId/reply', undefined, flags)
/**
 * Here the comment's id is enough; the path does not name the post.
 */
export const deletePostComment = endpoint('DELETE /common/post/comments/:commentId')
export const fetchQuickSelectVehicles = endpoint(
  'GET /common/post/quick-select-vehicles',
  PlainList(QuickVehicleCard),
)
