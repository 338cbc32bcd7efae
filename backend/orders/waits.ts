import type { Backend } from '../core/backend'
import { DAY, HOUR, timeText } from '../core/clock'
import { texts, type Lang, type Texts } from '../core/texts'

// Orders that wait for somebody end on a day that their people have read.

/** An hour in Greenwich at which all buyers, from Mexico to Kamchatka, have the same day: none reads a wrong one. */
const SAME_DAY_EVERYWHERE = 11 * HOUR

/** When a wait ends that has begun at that time and lasts so many days at least. */
export function endOfWait(since: string, days: number): string {
  const earliest = Date.parse(since) / 1000 + days * DAY
  const wholeDays = Math.ceil((earliest - SAME_DAY_EVERYWHERE) / DAY)
  return timeText((wholeDays * DAY + SAME_DAY_EVERYWHERE) * 1000)
}

export const secondsUntil = ({ clock }: Backend, time: string): number =>
  (Date.parse(time) - clock.now()) / 1000

/**
 * Whether the backend was off when a wait ended: nobody could act in its last hours. It is put off for that only once, as
 * the backend may be off at that hour of every day.
 */
export const isMissed = (backend: Backend, endsAt: string): boolean =>
  secondsUntil(backend, endsAt) < -HOUR

/** The day of a time, as texts name it. */
export function dayText(time: string): Texts {
  const format = { day: 'numeric', month: 'long', timeZone: 'UTC' } as const
  const dayIn = (lang: Lang) => new Intl.DateTimeFormat(lang, format).format(Date.parse(time))
  // Figures stand apart from Chinese letters, as in all texts.
  return texts(dayIn('zh').replace(/\d+/g, ' $& '), dayIn('en'), dayIn('ru'))
}
