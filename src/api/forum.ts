import type { Tag } from './dictionaries'
import { endpoint } from './endpoints'
import type { PageQuery, PageResult, PlainList } from './paging'

/** One block of the rich body of a post or a comment. */
export interface ContentBlock {
  type: 'text' | 'image' | 'card'
  data?: ContentBlockData | null
}

/** Writers give `text`, `url` (an object key) or `vehicleId`; the backend adds the rest of a card. */
export interface ContentBlockData {
  text?: string | null
  url?: string | null
  vehicleId?: number | null
  title?: string | null
  cover?: string | null
  price?: number | null
  year?: number | null
  mileage?: number | null
}

export interface PostAuthor {
  id: number
  nickname: string
  avatar: string
  userType: string
}

export interface PostCategory {
  id: number
  name: string
}

/** What the list and the page of a post have in common. */
interface PostHead {
  id: number
  title: string
  category?: PostCategory | null
  tags: Tag[]
  author?: PostAuthor | null
  replyCount: number
  viewCount: number
  /** 1 when pinned. */
  isTop: number
  status: number
  createdAt: string
}

export interface PostListItem extends PostHead {
  summary: string
  cover: string
  isDeleted: boolean
  lastReplyAt: string
}

export interface PostDetail extends PostHead {
  content: ContentBlock[]
  updatedAt: string
  canEdit: boolean
  canDelete: boolean
}

export interface PostComment {
  id: number
  parentId: number
  postId: number
  postTitle: string
  status: number
  isDeleted: boolean
  author?: PostAuthor | null
  content: ContentBlock[]
  createdAt: string
  canEdit: boolean
  canDelete: boolean
  /** To any depth. */
  replies: PostComment[]
}

export interface MyPost {
  id: number
  title: string
  status: number
  replyCount: number
  viewCount: number
  createdAt: string
}

/** A vehicle that a dealer can attach to a comment or a message. */
export interface QuickVehicleCard {
  id: number
  title: string
  cover: string
  price: number
  year: number
  mileage: number
}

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

export type PostUpdateRequest = PostCreateRequest

export interface PostCommentRequest {
  content: ContentBlock[]
}

export interface ForumEndpoints {
  'GET /common/post/posts': { query: PostListQuery; reply: PageResult<PostListItem> }
  'GET /common/post/posts/:id': { reply: PostDetail }
  'POST /common/post/posts': { body: PostCreateRequest }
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

export const fetchForumPosts = endpoint('GET /common/post/posts')
export const fetchForumPost = endpoint('GET /common/post/posts/:id')
export const createForumPost = endpoint('POST /common/post/posts')
export const updateForumPost = endpoint('PUT /common/post/posts/:id')
export const deleteForumPost = endpoint('DELETE /common/post/posts/:id')
export const fetchMyForumPosts = endpoint('GET /common/post/my/posts')
export const fetchForumTags = endpoint('GET /common/post/tags')
export const fetchPostComments = endpoint('GET /common/post/posts/:id/comments')
export const addPostComment = endpoint('POST /common/post/posts/:id/comments')
export const replyPostComment = endpoint('POST /common/post/posts/:id/comments/:commentId/reply')
export const deletePostComment = endpoint('DELETE /common/post/comments/:commentId')
export const fetchQuickSelectVehicles = endpoint('GET /common/post/quick-select-vehicles')
