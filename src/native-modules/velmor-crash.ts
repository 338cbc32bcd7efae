import { readText, removeText, writeText } from '@/platform/storage'

/** How the device is connected. */
export { networkType } from '@/platform/network/network-type'

const DUMP_KEY = 'velmor-crash.dump'
const TRAIL_LENGTH = 20

/** The way to a crash, one "time|page|action" a line. */
let trail: string[] = []

/** In a browser no native code runs that could crash; script errors reach the app itself. */
export function install(): void {}

export function note(at: number, page: string, action: string): void {
  trail = [...trail, `${at}|${page}|${action}`].slice(-TRAIL_LENGTH)
}

export function clearBreadcrumbs(): void {
  trail = []
}

/** What the last crash left, handed over once; "" when there was none. */
export function takeDump(): string {
  const dump = readText(DUMP_KEY)
  if (dump) removeText(DUMP_KEY)
  return dump
}

/** Leaves a dump as a crash does, for the next start to find. */
export function selfTest(): void {
  const dump = [
    'kind=selftest',
    'reason=self test',
    `time=${Date.now()}`,
    '--- stack ---',
    new Error('self test').stack,
    '--- breadcrumb (oldest first) ---',
    ...trail,
  ]
  writeText(DUMP_KEY, dump.join('\n'))
}
