/*
 * Drives the object that `useQuestion` returns without mounting a dialog: the tests call `ask`,
 * `onOk` and `onClose` as a page would and look at `show`, `busy` and `subject`. `openQuestion`
 * hands out a promise that the test settles itself, so the state while an answer is under way can
 * be checked. The signed-in user is a plain ref, shared by the tests and set back after each.
 */
import { effectScope, nextTick, type Ref } from 'vue'
import { afterEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { sessionUserId } from '@/stores/session'
import { useQuestion, type QuestionOptions } from './use-question'

// The factory imports Vue itself because `vi.mock` is hoisted above the imports of this file.
vi.mock('@/stores/session', async () => ({ sessionUserId: (await import('vue')).ref(1) }))

const scope = effectScope()
afterEach(() => void ((sessionUserId as Ref<number>).value = 1))

/** A question whose answer is dealt with when the test says so. */
function openQuestion(options?: QuestionOptions) {
  const answered = vi.fn()
  let settle: (failure?: Error) => void
  const question = scope.run(() =>
    useQuestion((id: number, text) => {
      answered(id, text)
      return new Promise<void>((resolve, reject) => {
        settle = (failure) => (failure ? reject(failure) : resolve())
      })
    }, options),
  )!
  question.ask(7)
  // `settle` has no value yet, since only `onOk` runs the answer; the wrapper looks it up when it
  // is called.
  return { ...question, answered, settle: (failure?: Error) => settle(failure) }
}

test('the question stays while its answer is dealt with, and cannot be called off then', async () => {
  const { dialog, ask, subject, answered, settle } = openQuestion()
  dialog.onClose()
  expect(dialog.show).toBe(false)
  ask(8)
  const done = dialog.onOk('Too late')
  void dialog.onOk('Too late')
  dialog.onClose()
  ask(9)
  expect([dialog.show, dialog.busy, subject.value]).toEqual([true, true, 8])
  expect(answered.mock.calls).toEqual([[8, 'Too late']])
  settle()
  expect([await done, dialog.show, subject.value]).toEqual([true, false, 8])
  // The action may still be busy for the rest of its 300 ms, but `ask` refuses only while the
  // dialog is shown as well.
  ask(9)
  expect([dialog.show, subject.value]).toEqual([true, 9])
})

test.each([
  { retry: false, code: -1, stays: false },
  { retry: true, code: -1, stays: true },
  { retry: true, code: 409, stays: false },
])('after failure $code, with retry $retry, it stays: $stays', async ({ retry, code, stays }) => {
  const { dialog, settle } = openQuestion({ retry })
  const done = dialog.onOk('')
  settle(new ApiError(code, ''))
  expect([await done, dialog.show]).toEqual([false, stays])
})

test('an answer that will not do leaves the question open', async () => {
  const { ask, dialog } = scope.run(() => useQuestion(async (_, text) => text !== ''))!
  ask()
  await dialog.onOk('')
  expect(dialog.show).toBe(true)
  // Goes through at once: an answer of false ends the action without the 300 ms that a finished
  // one is held for.
  await dialog.onOk('Sold')
  expect(dialog.show).toBe(false)
})

test('it goes with the user who was asked', async () => {
  const { dialog } = openQuestion()
  ;(sessionUserId as Ref<number>).value = 0
  // The watcher on the session runs with the next flush, not at the assignment.
  await nextTick()
  expect(dialog.show).toBe(false)
})
