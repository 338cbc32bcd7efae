import type { NewsListItem } from '@/api/articles'
import type { VideoListItem } from '@/api/videos'
import { relativeDayText } from '@/composables/texts/relative-day-text'
import { translate, type MessageKey } from '@/locale/locale'
import { formatCount, formatDuration } from '@/utils/number-format'
import { joinWithDots } from '@/utils/text'

/** An article or a video in a row. Empty texts are left out. */
export interface SearchMediaRow {
  /** Other than those of all articles and videos. */
  key: string
  id: number
  kind: 'article' | 'video'
  title: string
  /** As the record holds it. */
  cover: string
  durationText: string
  /** Who it is from, since when it is there and how many have seen it. */
  metaText: string
}

function metaOf(item: NewsListItem | VideoListItem, viewsKey: MessageKey): string {
  const views = formatCount(item.viewCount)
  return joinWithDots([
    item.author,
    relativeDayText(item.publishedAt),
    views && translate(viewsKey, [views]),
  ])
}

export const buildArticleRow = (article: NewsListItem): SearchMediaRow => ({
  key: `ar${article.id}`,
  id: article.id,
  kind: 'article',
  title: article.title,
  cover: article.coverUrl,
  durationText: '',
  get metaText() {
    return metaOf(article, 'common.reads')
  },
})

export const buildVideoRow = (video: VideoListItem): SearchMediaRow => ({
  key: `vd${video.id}`,
  id: video.id,
  kind: 'video',
  title: video.title,
  cover: video.coverUrl,
  durationText: formatDuration(video.duration),
  get metaText() {
    return metaOf(video, 'common.playCount')
  },
})
