/** One entry of a list, as the swiper draws it. */
export interface SwiperSlide<Item> {
  readonly order: number
  readonly item: Item
  readonly source: string
  readonly media: 'image' | 'video'
  /** The picture before a video begins. */
  readonly poster: string
  readonly caption: string
}

const SWIPER_VIDEO_EXTENSIONS = new Set(
  'ogm webm ogv asx m4v mp4 mpg mpeg dat asf avi rm rmvb mov wmv flv mkv video'.split(' '),
)

const fieldText = (entry: unknown, key: string) =>
  entry && typeof entry === 'object' ? String((entry as Record<string, unknown>)[key] ?? '') : ''

/** An entry's address: an object's field, or a plain entry itself. */
export const readItemString = (entry: unknown, key: string) =>
  typeof entry === 'object' ? fieldText(entry, key) : String(entry ?? '')

/** An entry's own word "video" or "image" decides, else what its file is called. */
export function isSwiperVideo(entry: unknown, valueKey: string): boolean {
  const type = fieldText(entry, 'type')
  if (type === 'video' || type === 'image') return type === 'video'
  const path = readItemString(entry, valueKey).replace(/[?#].*$/s, '')
  const extension = path.slice(path.lastIndexOf('.') + 1)
  return extension !== path && SWIPER_VIDEO_EXTENSIONS.has(extension.toLowerCase())
}

export function toSwiperSlides<Item>(
  list: readonly Item[],
  valueKey: string,
  textKey: string,
): SwiperSlide<Item>[] {
  return list.map((item, order) => {
    const media = isSwiperVideo(item, valueKey) ? 'video' : 'image'
    return {
      order,
      item,
      source: readItemString(item, valueKey),
      media,
      poster: media === 'video' ? fieldText(item, 'poster') : '',
      caption: fieldText(item, textKey),
    }
  })
}

/** An index beyond one end of a list is the other end in a loop, else that end. */
export function clampIndex(index: number, count: number, loop: boolean): number {
  const [first, last] = [0, Math.max(0, count - 1)]
  if (index < first) return loop ? last : first
  if (index > last) return loop ? first : last
  return index
}
