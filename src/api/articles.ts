import type { Tag } from './dictionaries'
import { endpoint } from './endpoints'
import type { PageQuery } from './paging'
import type { AdjacentItem, VideoPage } from './videos'

export interface NewsListItem {
  id: number
  title: string
  /** Shown as the source. */
  author: string
  summary: string
  coverUrl: string
  categoryId: number
  /** Category names, joined by ">". */
  categoryPath: string
  tags: Tag[]
  viewCount: number
  publishedAt: string
}

export interface NewsArticle extends NewsListItem {
  /** HTML. */
  content: string
  prevArticle?: AdjacentItem | null
  nextArticle?: AdjacentItem | null
}

export interface ArticleQuery extends PageQuery {
  keyword?: string
  categoryId?: number
  tagId?: number
  /** An editorial list. */
  tagType?: 'daily_hot_list' | 'latest_deals' | 'heavyweight_new_cars'
  sort?: 'hot'
}

export interface ArticleEndpoints {
  'GET /common/articles': { query: ArticleQuery; reply: VideoPage<NewsListItem> }
  'GET /common/articles/:id': { reply: NewsArticle }
}

export const fetchArticles = endpoint('GET /common/articles')
export const fetchArticle = endpoint('GET /common/articles/:id')
