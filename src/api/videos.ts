import { endpoint } from './endpoints'
import type { PageQuery, PageResult } from './paging'

/** A page of videos, or of articles. */
export interface VideoPage<T = VideoListItem> extends PageResult<T> {
  pageSize: number
}

/** The previous or next article or video. */
export interface AdjacentItem {
  id: number
  title: string
}

export interface VideoListItem {
  id: number
  title: string
  author: string
  summary: string
  coverUrl: string
  /** Seconds. */
  duration: number
  categoryId: number
  /** Category names, joined by ">". */
  categoryPath: string
  viewCount: number
  publishedAt: string
}

export interface VideoSource {
  url: string
  /** The quality of the picture. */
  label: string
}

export interface VideoDetail extends VideoListItem {
  description: string
  /** The player takes the first one that it can open. */
  videoSources: VideoSource[]
  prevVideo?: AdjacentItem | null
  nextVideo?: AdjacentItem | null
}

export interface VideoQuery extends PageQuery {
  keyword?: string
  categoryId?: number
  sort?: 'hot'
}

export interface VideoEndpoints {
  'GET /common/videos': { query: VideoQuery; reply: VideoPage }
  'GET /common/videos/:id': { reply: VideoDetail }
}

export const fetchVideos = endpoint('GET /common/videos')
export const fetchVideo = endpoint('GET /common/videos/:id')
