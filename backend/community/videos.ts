/*
 * Lists videos and reads one of them: the shared functions for published rows do the querying, and
 * only the columns, sources and file addresses of videos are handled here.
 */
import type { PageResult } from '../../src/api/paging'
import type { VideoDetail, VideoListItem, VideoQuery, VideoSource } from '../../src/api/videos'
import { notFound } from '../core/failures'
import type { Call } from '../core/route'
import { pictureAddress } from '../files/keys'
import { listPublished, publishedColumns, readPublished } from './published'

export const videosSchema = `
  create table videos (${publishedColumns},
    description text,
    -- A list of {url, label}, the urls being object keys, '' while a quality is still being made.
    sources text,
    duration integer
  );
`

export const listVideos = (call: Call, query: VideoQuery): PageResult<VideoListItem> =>
  listPublished<{ duration: number }>(call, 'videos', 'duration', query)

export function readVideo(call: Call, id: number): VideoDetail {
  // The description is JSON by language, and `->>` takes one language out as text; nothing here
  // passes :lang, so readPublished has to bind it.
  const found = readPublished<{ duration: number; sources: string; description: string }>(
    call,
    'videos',
    'duration, sources, description ->> :lang as description',
    id,
  )
  if (!found) throw notFound()
  // The raw JSON of the sources is kept out of the answer, which carries the parsed list instead.
  const { sources, ...video } = found.record
  const address = pictureAddress(call)
  return {
    ...video,
    videoSources: (JSON.parse(sources) as VideoSource[]).map(({ url, label }) => ({
      url: address(url),
      label,
    })),
    prevVideo: found.previous,
    nextVideo: found.next,
  }
}
