import type { PageResult } from '../../src/api/paging'
import type { VideoDetail, VideoListItem, VideoQuery } from '../../src/api/videos'
import { notFound } from '../core/failures'
import type { Call } from '../core/route'
import { pictureAddress } from '../files/keys'
import { listPublished, publishedColumns, readPublished } from './published'

export const videosSchema = `
  create table videos (${publishedColumns},
    description text,
    -- An object key.
    file text,
    duration integer
  );
`

export const listVideos = (call: Call, query: VideoQuery): PageResult<VideoListItem> =>
  listPublished<{ duration: number }>(call, 'videos', 'duration', query)

export function readVideo(call: Call, id: number): VideoDetail {
  const found = readPublished<{ duration: number; file: string; description: string }>(
    call,
    'videos',
    'duration, file, description ->> :lang as description',
    id,
  )
  if (!found) throw notFound()
  const { file, ...video } = found.record
  return {
    ...video,
    videoSources: [{ url: pictureAddress(call)(file), label: '360p' }],
    prevVideo: found.previous,
    nextVideo: found.next,
  }
}
