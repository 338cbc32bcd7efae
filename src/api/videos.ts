import { optional, orNull } from '@/utils/record'
import { endpoint } from './endpoints'
import { PageResult, type PageQuery } from './paging'

/** The previous or next article or video. */
export const AdjacentItem = {
  id: 0,
  title: '',
}
export type AdjacentItem = typeof AdjacentItem

export const VideoListItem = {
  id: 0,
  title: '',
  author: '',
  summary: '',
  coverUrl: '',
  /** Seconds. */
  duration: 0,
  categoryId: 0,
  /** Category names, joined by ">". */
  categoryPath: '',
  viewCount: 0,
  publishedAt: '',
}
export type VideoListItem = typeof VideoListItem

/** A page of videos, or of articles. */
export interface VideoPage<T = VideoListItem> extends PageResult<T> {
  pageSize: number
}
export const VideoPage = <T>(row: T): VideoPage<T> => ({ ...PageResult(row), pageSize: 0 })

export const VideoSource = {
  url: '',
  /** The quality of the picture. */
  label: '',
}
export type VideoSource = typeof VideoSource

export const VideoDetail = {
  ...VideoListItem,
  description: '',
  /** The player takes the first one that it can open. */
  videoSources: [VideoSource],
  ...optional({
    prevVideo: AdjacentItem,
    nextVideo: AdjacentItem,
  }),
}
export type VideoDetail = typeof VideoDetail

export interface VideoQuery extends PageQuery {
  keyword?: string
  categoryId?: number
  sort?: 'hot'
}

export interface VideoEndpoints {
  'GET /common/videos': { query: VideoQuery; reply: VideoPage }
  /** No data when the video is gone. */
  'GET /common/videos/:id': { reply: VideoDetail | null }
}

export const fetchVideos = endpoint('GET /common/videos', VideoPage(VideoListItem))
export const fetchVideo = endpoint('GET /common/videos/:id', orNull(VideoDetail))
