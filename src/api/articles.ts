/*
 * Declares the calls that list news articles and fetch a single one. The constants hold default
 * values and go to `endpoint` as reply shapes; the types of the same names are derived from them,
 * so a field is added in one place.
 */
import { optional } from '@/utils/record'
import { Tag } from './dictionaries'
import { endpoint } from './endpoints'
import type { PageQuery } from './paging'
import { AdjacentItem, VideoPage } from './videos'

export const NewsListItem = {
  id: 0,
  title: '',
  /** Shown as the source. */
  author: '',
  summary: '',
  coverUrl: '',
  categoryId: 0,
  /** Category names, joined by ">". */
  categoryPath: '',
  tags: [Tag],
  viewCount: 0,
  publishedAt: '',
}
export type NewsListItem = typeof NewsListItem

export const NewsArticle = {
  ...NewsListItem,
  /** HTML. */
  content: '',
  ...optional({
    prevArticle: AdjacentItem,
    nextArticle: AdjacentItem,
  }),
}
export type NewsArticle = typeof NewsArticle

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

export const fetchArticles = endpoint('GET /common/articles', VideoPage(NewsListItem))
/**
 * No cache rule matches `/common/articles/12`: the list's pattern has two segments, not three, so
 * `cacheTtlFor` gives 0.
 */
export const fetchArticle = endpoint('GET /common/articles/:id', NewsArticle)
