import { computed, shallowReactive } from 'vue'
import { showErrorToast } from '@/api/error-toast'
import { tapCameBefore } from '@/platform/use-stray-tap'
import { reportMistake } from './report-mistake'

type Task = (...args: never[]) => Promise<unknown>

/** What the caller gets for a task: true when it came through. It never rejects. */
type Action<T extends Task> = (...args: Parameters<T>) => Promise<boolean>

export interface ActionOptions<Subject> {
  /** Names the row that an action is about. Each row is then busy for itself. */
  keyOf?: (subject: Subject) => string | number
}

type Key = string | number | undefined

/** So long an action is busy at least: of two quick taps, the second one finds it so, however fast the backend is. */
const SHORTEST_MS = 300

/**
 * What the user can do, once at a time: while one of the actions runs, a tap on any of them counts for nothing, and so
 * does the second of two quick taps. Actions that may run side by side go into calls of their own. Bind `busy` to the
 * button.
 *
 * A task says what happens from top to bottom. It returns false when there was nothing to do; a failed call ends it and
 * has been toasted by the HTTP client.
 *
 * @example
 * const { busy: sending, submit } = useActions({
 *   async submit() {
 *     if (!text.value) return refuse('buyerContact.requiredContent')
 *     if (!requireLogin()) return false
 *     await postComment({ content: text.value })
 *     text.value = ''
 *     showToast(translate('common.sent'))
 *   },
 * })
 *
 * @example
 * const { isBusy, follow } = useActions(
 *   { follow: (dealer: DealerRow) => followDealer(dealer.id) },
 *   { keyOf: (dealer) => dealer.id },
 * )
 * // <u-button :loading="isBusy(dealer.id)" @click="follow(dealer)" />
 */
export function useActions<Tasks extends Record<string, Task>>(
  tasks: Tasks,
  { keyOf }: ActionOptions<Parameters<Tasks[keyof Tasks]>[0]> = {},
) {
  /** What keeps each row busy; undefined stands for all where rows don't matter. */
  const running = shallowReactive(new Map<Key, { task: Task; isDone: boolean }>())
  /** What came through last: a tap that came while it was busy may be told only now. */
  let last: { key: Key; task: Task; endedAt: number } | undefined

  function once<T extends Task>(task: T): Action<T> {
    return async (...args) => {
      const key = keyOf?.(args[0] as never)
      const current = running.get(key)
      if (current && (!current.isDone || current.task === task)) return false
      if (last && last.key === key && last.task === task && tapCameBefore(last.endedAt))
        return false

      const own = { task, isDone: false }
      const end = () => {
        if (running.get(key) === own) running.delete(key)
        if (own.isDone) last = { key, task, endedAt: performance.now() }
      }
      const start = performance.now()
      running.set(key, own)
      try {
        own.isDone = (await task(...args)) !== false
      } catch (error) {
        if (reportMistake(error)) showErrorToast('')
      }
      const rest = SHORTEST_MS - (performance.now() - start)
      if (own.isDone && rest > 0) setTimeout(end, rest)
      else end()
      return own.isDone
    }
  }

  const actions = Object.fromEntries(
    Object.entries(tasks).map(([name, task]) => [name, once(task)]),
  ) as { [Name in keyof Tasks]: Action<Tasks[Name]> }

  return {
    ...actions,
    /** One of the actions runs, for whatever row. */
    busy: computed(() => running.size > 0),
    /** One of them runs for this row. */
    isBusy: (key: string | number) => running.has(key),
  }
}
