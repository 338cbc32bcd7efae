import type { ContentBlock } from '@/api/forum'

/** A car that somebody points to; what is unknown is empty or 0. */
export interface CardBlock {
  kind: 'card'
  cardTitle: string
  cardCover: string
  /** CNY. */
  cardPrice: number
  cardVehicleId: number
}

/** A block of a post or a comment as it is drawn. Pictures stand as the record holds them, by key or address. */
export type RenderedBlock =
  | { kind: 'text'; text: string }
  | { kind: 'image'; imageUrl: string }
  | { kind: 'gallery'; imageUrls: readonly string[] }
  | CardBlock

/** What somebody has written, as the backend takes it: the text as typed, then the pictures, then the car. */
export function buildContentBlocks(
  text: string,
  imageKeys: readonly string[],
  vehicleId = 0,
): ContentBlock[] {
  return [
    ...(text ? [{ type: 'text' as const, data: { text } }] : []),
    ...imageKeys.filter(Boolean).map((url) => ({ type: 'image' as const, data: { url } })),
    ...(vehicleId > 0 ? [{ type: 'card' as const, data: { vehicleId } }] : []),
  ]
}

function renderBlock({ type, data }: ContentBlock): RenderedBlock[] {
  if (type === 'text' && data?.text) return [{ kind: 'text', text: data.text }]
  if (type === 'image' && data?.url) return [{ kind: 'image', imageUrl: data.url }]
  if (type !== 'card' || !data) return []
  const { title, cover, price, vehicleId } = data
  return [
    {
      kind: 'card',
      cardTitle: title ?? '',
      cardCover: cover ?? '',
      cardPrice: price ?? 0,
      cardVehicleId: vehicleId ?? 0,
    },
  ]
}

/** The blocks of a stored body that can be shown, in their order. */
export const resolveContentBlocks = (content: readonly ContentBlock[]): RenderedBlock[] =>
  content.flatMap(renderBlock)

/** Pictures that follow one another become a gallery. */
export function foldPictures(blocks: readonly RenderedBlock[]): RenderedBlock[] {
  const folded: RenderedBlock[] = []
  for (const block of blocks) {
    const last = folded.at(-1)
    if (block.kind === 'image' && last?.kind === 'image') {
      folded.splice(-1, 1, { kind: 'gallery', imageUrls: [last.imageUrl, block.imageUrl] })
    } else if (block.kind === 'image' && last?.kind === 'gallery') {
      folded.splice(-1, 1, { ...last, imageUrls: [...last.imageUrls, block.imageUrl] })
    } else {
      folded.push(block)
    }
  }
  return folded
}
