import { computed, shallowReactive } from 'vue'
import { showErrorToast } from '@/api/error-toast'
import { reportMistake } from './report-mistake'

type Task = (...args: never[]) => Promise<unknown>

/** What the caller gets for a task: true when it came through. It never rejects. */
type Action<T extends Task> = (...args: Parameters<T>) => Promise<boolean>

export interface ActionOptions<Subject> {
  /** Names the row that an action is about. Each row is then busy for itself. */
  keyOf?: (subject: Subject) => string | number
}

/** A tap that comes so soon after the action has ended belongs to the one that started it. */
const SECOND_TAP_MS = 350

/**
 * What the user can do, once at a time: while one of the actions runs, a tap on any of them counts for nothing, and so
 * does the second of two quick taps. Actions that may run side by side go into calls of their own.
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
  /** The rows that an action runs for; undefined stands for all where rows don't matter. */
  const running = shallowReactive(new Set<string | number | undefined>())
  let lastDone: { task?: Task; key?: string | number; at: number } = { at: 0 }

  function once<T extends Task>(task: T): Action<T> {
    return async (...args) => {
      const key = keyOf?.(args[0] as never)
      const isSecondTap =
        lastDone.task === task &&
        lastDone.key === key &&
        performance.now() - lastDone.at < SECOND_TAP_MS
      if (running.has(key) || isSecondTap) return false
      running.add(key)
      try {
        if ((await task(...args)) === false) return false
        lastDone = { task, key, at: performance.now() }
        return true
      } catch (error) {
        if (reportMistake(error)) showErrorToast('')
        return false
      } finally {
        running.delete(key)
      }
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
