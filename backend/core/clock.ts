/** The time that the backend lives in, in milliseconds. */
export interface Clock {
  now(): number
  /** A clock that stands still until it is moved: planned events wait for `passTime`. */
  moveTo?(time: number): void
}

export const systemClock: Clock = { now: Date.now }

export function standingClock(start = Date.parse('2026-10-15T08:00:00Z')): Clock {
  let time = start
  return { now: () => time, moveTo: (next) => void (time = next) }
}

export const MINUTE = 60
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** A time as records carry it: 2026-10-15T08:00:00Z. Such texts sort by time. */
export const timeText = (milliseconds: number): string =>
  `${new Date(milliseconds).toISOString().slice(0, 19)}Z`

/** The time some seconds from now, or before now. */
export const timeFromNow = ({ clock }: { clock: Clock }, seconds = 0): string =>
  timeText(clock.now() + seconds * 1000)

/** The day on which a time falls in China, as "2026-10-15". SQL says date(createdAt, '+8 hours'). */
export const chineseDayOf = (time: string): string =>
  timeText(Date.parse(time) + 8 * HOUR * 1000).slice(0, 10)

/** The day that it is for the dealers in China. */
export const dayInChina = (backend: { clock: Clock }): string => chineseDayOf(timeFromNow(backend))
