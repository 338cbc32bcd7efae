import { setTimeout as wait } from 'node:timers/promises'
import type { Backend, LaterEvent } from './backend'
import { cannotStore } from './database'

export type { LaterEvent }

export const laterSchema = `
  create table later (id integer primary key, at integer, name text, data text);
  create index later_at on later (at);
`

// A timer cannot wait longer than 24.8 days.
const LONGEST_WAIT_MS = 24 * 60 * 60 * 1000
/** Until an event is tried again that could not be stored. */
const RETRY_MS = 10_000

/** Lets an event happen in so many seconds of the simulated world. */
export const plan = <Data extends object>(
  backend: Backend,
  event: LaterEvent<Data>,
  data: Data,
  seconds: number,
): void => planInRealTime(backend, event, data, seconds * backend.settings.pace)

/** The same for what a real person takes part in, as a call: it lasts as long at any pace. */
export function planInRealTime<Data extends object>(
  backend: Backend,
  event: LaterEvent<Data>,
  data: Data,
  seconds: number,
): void {
  const { clock, db, events, wakeLater } = backend
  if (events.get(event.name) !== event) throw new Error(`No domain lists the event ${event.name}`)
  const at = clock.now() + seconds * 1000
  db.insert('later', { at, name: event.name, data })
  db.whenStored(wakeLater)
}

/** Takes as long as a service elsewhere would. A standing clock waits for nobody. */
export async function takeTime({ clock, settings }: Backend, seconds: number): Promise<void> {
  if (!clock.moveTo) await wait(seconds * settings.pace * 1000)
}

interface Planned {
  id: number
  at: number
  name: string
  data: string
}

const nextPlanned = ({ db }: Backend) =>
  db.one<Planned>('select id, at, name, data from later order by at, id limit 1')

/** Lets an event happen, once; false when nothing can be stored now, so that it is still to come. */
function happen(backend: Backend, { id, name, data }: Planned): boolean {
  const { db, events } = backend
  const takeAway = () => db.run('delete from later where id = :id', { id }).changes > 0
  try {
    // Two processes may share a state file: who takes the event away lets it happen.
    db.transaction(() => takeAway() && events.get(name)?.run(backend, JSON.parse(data) as never))
  } catch (error) {
    console.error(`[later] ${name} failed`, error)
    if (cannotStore(error)) return false
    takeAway()
  }
  return true
}

/** Lets events happen whenever they are due; gives the functions that look again and that end it. */
export function startLater(backend: Backend): { wake: () => void; stop: () => void } {
  let timer: NodeJS.Timeout | undefined
  let stopped = false

  function wake() {
    clearTimeout(timer)
    if (stopped || backend.clock.moveTo) return
    const next = nextPlanned(backend)
    if (next) timer = setTimeout(run, Math.min(next.at - backend.clock.now(), LONGEST_WAIT_MS))
  }

  function run() {
    const next = nextPlanned(backend)
    // One at a time, so that requests get their turn between events.
    const isStuck = next && next.at <= backend.clock.now() && !happen(backend, next)
    if (isStuck) timer = setTimeout(run, RETRY_MS)
    else wake()
  }

  return {
    wake,
    stop() {
      stopped = true
      clearTimeout(timer)
    },
  }
}

/** Moves a standing clock on; what was planned for that time happens in its order. */
export function passTime(backend: Backend, seconds: number): void {
  const { clock } = backend
  if (!clock.moveTo) throw new Error('Only a standing clock can be moved')
  const end = clock.now() + seconds * 1000
  for (let next = nextPlanned(backend); next && next.at <= end; next = nextPlanned(backend)) {
    clock.moveTo(Math.max(next.at, clock.now()))
    if (!happen(backend, next)) break
  }
  clock.moveTo(end)
}
