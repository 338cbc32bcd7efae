/*
 * Checks how useActions guards its actions: one at a time, deaf to a quick second tap, and
 * separate for each row if a key is given. Each action resolves to true when it has come through
 * and to false when it was refused or failed. Time is faked, so the slow call and the pause after
 * a quick action can be stepped through exactly.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { setLocale } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { useActions } from './use-actions'

vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
/**
 * Replaces the global function, so that a reported mistake is counted here instead of surfacing as
 * an uncaught error.
 */
const reportError = vi.fn()
vi.stubGlobal('reportError', reportError)

beforeAll(() => setLocale('en'))
beforeEach(() => void vi.useFakeTimers())
// The reset also takes away what the mocks do, which is why the slow call is set up again before
// each test.
afterEach(() => {
  vi.useRealTimers()
  vi.resetAllMocks()
})

/** Takes a second, as a slow call does. */
const call = vi.fn<(subject: unknown) => Promise<void>>()
beforeEach(() => void call.mockImplementation(() => new Promise((done) => setTimeout(done, 1000))))

// The first tap wins; the others resolve to false at once and are not queued. After the second
// that the call took, the next action may start without a further pause.
test('actions given together run one at a time', async () => {
  const { busy, send, save } = useActions({ send: () => call('send'), save: () => call('save') })
  const taps = [send(), send(), save()]
  expect(busy.value).toBe(true)
  await vi.advanceTimersByTimeAsync(1000)
  expect([await Promise.all(taps), busy.value]).toEqual([[true, false, false], false])
  void save()
  expect(call.mock.calls).toEqual([['send'], ['save']])
})

// The action ends immediately, yet it stays busy for a while, so that the second half of a double
// tap finds it closed. After 300 ms it is open again.
test('a second quick tap counts for nothing, also when the first has come through', async () => {
  const { busy, add, send } = useActions({ add: async () => {}, send: () => call('send') })
  expect([await add(), busy.value, await add()]).toEqual([true, true, false])
  await vi.advanceTimersByTimeAsync(300)
  expect([busy.value, await add()]).toEqual([false, true])
  // Another button is another matter, and not done before its time.
  void send()
  // The same 300 ms do not release an action whose call still runs: this one takes 1000 ms.
  await vi.advanceTimersByTimeAsync(300)
  expect([call.mock.calls, busy.value]).toEqual([[['send']], true])
})

// The second tap on row 7 is refused while row 8 goes ahead. The common busy flag is true as long
// as some row is at work.
test('each row is busy for itself', async () => {
  const { busy, isBusy, follow } = useActions(
    { follow: ({ id }: { id: number }) => call(id) },
    { keyOf: ({ id }) => id },
  )
  void follow({ id: 7 })
  void follow({ id: 7 })
  void follow({ id: 8 })
  expect([call.mock.calls, isBusy(7), isBusy(9), busy.value]).toEqual([
    [[7], [8]],
    true,
    false,
    true,
  ])
})

// Only a mistake in the code gives a toast and a report here. A failed call stays silent, since
// the user has been told of it elsewhere, and so does an action that returns false.
test.each([
  { ends: 'with nothing to do', task: async () => false, toasts: 0, reports: 0 },
  {
    ends: 'with a failed call',
    task: () => Promise.reject(new ApiError(65, 'Gone')),
    toasts: 0,
    reports: 0,
  },
  {
    ends: 'with a mistake in the code',
    // Reads a property of undefined, so it rejects with a TypeError, not an ApiError.
    task: async () => (undefined as never as string).length,
    toasts: 1,
    reports: 1,
  },
])(
  'an action that ends $ends has not come through and can be tried again at once',
  async ({ task, toasts, reports }) => {
    const { busy, run } = useActions({ run: task })
    // Not busy right after the end: the pause against double taps follows success alone, so a
    // retry need not wait.
    expect([await run(), busy.value]).toEqual([false, false])
    expect([vi.mocked(showToast).mock.calls.length, reportError.mock.calls.length]).toEqual([
      toasts,
      reports,
    ])
    if (toasts) expect(showToast).toHaveBeenCalledWith('Network error, please try again')
  },
)
