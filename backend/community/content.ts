import type { ContentBlock, ContentBlockData } from '../../src/api/forum'
import { refusal } from '../core/failures'
import { list, nullable, number, oneOf, record, text, whole, type Reader } from '../core/readers'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { DRAWN, fileKey, pictureAddress } from '../files/keys'
import { ownFile } from '../files/own-file'
import { findVehicle } from '../used-cars/detail'

// Posts and comments are written in blocks. Those of pictures are kept with the object key, those of cars with the
// car's id alone, so that a reader sees it as it stands now.

const MOST_BLOCKS = 30

const blockData = record<ContentBlockData>({
  text: nullable(text),
  url: nullable(text),
  vehicleId: nullable(whole),
  title: nullable(text),
  cover: nullable(text),
  price: nullable(number),
  year: nullable(number),
  mileage: nullable(number),
})

const blocks = list(
  record<ContentBlock>({ type: oneOf('text', 'image', 'card'), data: nullable(blockData) }),
  MOST_BLOCKS,
)

/** All blocks together hold what one text may. */
export const contentBlocks: Reader<ContentBlock[]> = (value, name) => {
  const content = blocks(value, name)
  text(content.map(({ data }) => data?.text ?? '').join(''), name)
  return content
}

/** The sample posts have drawn pictures, which come back when their authors edit them. */
function ownPicture(call: Call<User>, keyOrAddress: string): string {
  const key = fileKey(keyOrAddress)
  return key.startsWith(DRAWN) ? key : ownFile(call, key)
}

function keepBlock(call: Call<User>, { type, data }: ContentBlock): ContentBlock[] {
  const { text, url, vehicleId } = data ?? {}
  if (type === 'text') return text?.trim() ? [{ type, data: { text } }] : []
  if (type === 'image') return url ? [{ type, data: { url: ownPicture(call, url) } }] : []
  if (!vehicleId || !findVehicle(call, vehicleId))
    throw refusal(
      '所选车辆目前未在售',
      'The chosen car is not on offer at the moment',
      'Выбранный автомобиль сейчас не продаётся',
    )
  return [{ type, data: { vehicleId } }]
}

/** What somebody has written, as it is kept; refuses a text that says nothing. */
export function keepBlocks(call: Call<User>, blocks: ContentBlock[]): ContentBlock[] {
  const kept = blocks.flatMap((block) => keepBlock(call, block))
  if (!kept.length)
    throw refusal('请输入内容', 'Please write something first', 'Напишите что-нибудь')
  return kept
}

/** Turns kept blocks into those that readers get. A car that is no longer shown takes its card with it. */
export function showBlocks(call: Call): (kept: string) => ContentBlock[] {
  const address = pictureAddress(call)
  /** A thousand comments may all show the same one. */
  const cards = new Map<number, ContentBlock[]>()

  function cardOf(vehicleId: number): ContentBlock[] {
    const car = findVehicle(call, vehicleId)
    if (!car) return []
    const { title, coverImage, price, year, mileage } = car
    const cover = address(coverImage)
    return [{ type: 'card', data: { vehicleId, title, cover, price, year, mileage } }]
  }

  return (kept) =>
    (JSON.parse(kept) as ContentBlock[]).flatMap(({ type, data }): ContentBlock[] => {
      if (type === 'image') return [{ type, data: { url: address(data!.url!) } }]
      if (type === 'text') return [{ type, data }]
      const id = data!.vehicleId!
      const card = cards.get(id) ?? cardOf(id)
      cards.set(id, card)
      return card
    })
}

const LONGEST_SUMMARY = 300

/** What a list shows of a post: how it begins, and its first picture. */
export function excerptOf(call: Call, kept: string): { summary: string; cover: string } {
  const blocks = JSON.parse(kept) as ContentBlock[]
  const summary = blocks.flatMap(({ data }) => data?.text ?? []).join('\n')
  const picture = blocks.find(({ type }) => type === 'image')
  return {
    // An emoji has the length of two letters. To take the whole post apart held everybody up with each list.
    summary: [...summary.slice(0, 2 * LONGEST_SUMMARY)].slice(0, LONGEST_SUMMARY).join(''),
    cover: pictureAddress(call)(picture?.data?.url ?? ''),
  }
}
