import type { CSSProperties } from 'vue'

/** Heights in px of the words for a line of text. */
const LINES: Record<string, number> = {
  caption: 12,
  body: 14,
  subtitle: 16,
  title: 18,
  num: 24,
  hero: 34,
}

/** Sizes in px of what has one of its own, in the shape of what comes in its place. */
const BOXES: Record<string, readonly [width: number, height: number]> = {
  'avatar-sm': [36, 36],
  avatar: [48, 48],
  'mine-avatar': [56, 56],
  'mine-shop-avatar': [48, 48],
  'contact-tap': [44, 44],
  'cart-logo': [24, 24],
  'thumb-sm': [64, 48],
  'rank-thumb': [80, 60],
  'row-thumb': [80, 60],
  'cart-thumb': [88, 66],
  'order-cover': [104, 78],
  'news-thumb': [112, 75],
  'video-rel-thumb': [112, 75],
  'post-cover': [120, 88],
  'row-cover': [120, 90],
}

/** Pictures as wide as their place. */
const RATIOS: Record<string, string> = {
  'card-card': '3 / 2',
  'card-wide': '16 / 10',
  banner: '358 / 148',
  'list-hero': '390 / 132',
  gallery: '750 / 482',
  'media-hero': '750 / 422',
  'partner-hero': '750 / 420',
}

/** A pill stands for a tag or, with the height "action", for a button. */
const PILL_HEIGHTS: Record<string, number> = { caption: 22, action: 48 }

/** "w62" is 62 % of the place. */
const share = (word: string) => (/^w\d+$/.test(word) ? `${word.slice(1)}%` : '100%')

const px = (length: number) => `${length}px`

/** The size of a placeholder from its kind and the words for its height and width. */
export function skeletonSize(kind: string, height: string, width = 'full'): CSSProperties {
  const box = BOXES[height]
  if (box) return { width: width === 'full' ? '100%' : px(box[0]), height: px(box[1]) }
  if (kind === 'media') return { width: '100%', aspectRatio: RATIOS[height] ?? '4 / 3' }
  const heights = kind === 'pill' ? PILL_HEIGHTS : LINES
  return { width: share(width), height: px(heights[height] ?? LINES.body!) }
}
