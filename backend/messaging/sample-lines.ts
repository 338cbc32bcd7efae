import { texts, type Texts } from '../core/texts'
import type { CarView } from '../pictures'

export interface Line {
  by: 'buyer' | 'dealer'
  /** Minutes since the line before. */
  after: number
  text?: Texts
  /** Of another kind: the view of the talk's car that a picture shows, a clip, a scanned paper, spoken words. */
  photo?: CarView
  video?: string
  paper?: string
  voice?: true
  /** A card: of a car, of the dealer's first service, of the order of that car, of its contract. */
  card?: number
  service?: true
  order?: number
  contract?: number
  /** A call of so many seconds. */
  call?: { kind: 'audio' | 'video'; seconds: number }
  isRecalled?: true
}

/** What was said without a longer break. */
export interface Talk {
  /** The buyer's nickname. */
  buyer: string
  dealerId: number
  /** A member of the staff in place of the dealer's own account. */
  staff?: string
  vehicleId?: number
  /** When the last line was said. */
  hoursAgo: number
  lines: Line[]
}

const says =
  (by: Line['by']) =>
  (after: number, zh: string, en: string, ru: string): Line => ({
    by,
    after,
    text: texts(zh, en, ru),
  })

export const buyer = says('buyer')
export const dealer = says('dealer')
