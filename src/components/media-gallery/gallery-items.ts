/** A picture or a video of the thing that a page shows. */
export interface GalleryItem {
  kind: 'image' | 'video'
  /** The picture; for a video, what shows before it plays. "" when there is none. */
  url: string
  title: string
  durationText: string
  /** The video at `videoUrl` can be played in its place. */
  playable: boolean
  videoUrl: string
}

export function imageUrlsToMediaItems(urls: readonly string[]): GalleryItem[] {
  return urls.map((url) => {
    return { kind: 'image', url, title: '', durationText: '', playable: false, videoUrl: '' }
  })
}
