/*
 * Checks useRecordLoader by what a caller sees of it: the record, the loading and failure state,
 * the promised boolean and the number and times of the reads. One helper leaves replies pending
 * until the test settles them, so that they can come late or in the wrong order; the other takes a
 * script of failures and logs the reads on a fake clock. Guest and sight are refs shared by the
 * tests and the loaders.
 */
import { afterEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { effectScope, nextTick, ref, shallowRef, type Ref } from 'vue'
import { ApiError } from '@/api/api-error'
import { isBegunQuietly } from '@/api/error-toast'
import { noteRequest } from '@/platform/network/network-return'
import { useInSight } from '@/platform/pages/use-in-sight'
import { isGuest } from '@/stores/session'
import { useRecordLoader } from './use-record-loader'

// The mock is hoisted above the imports, so its factory fetches ref itself. A plain ref lets a
// test sign the user in and out by assignment.
vi.mock('@/stores/session', async () => {
  const { ref } = await import('vue')
  return { isGuest: ref(false), sessionHasToken: ref(true) }
})
vi.mock('@/platform/pages/use-in-sight', async () => {
  const { ref } = await import('vue')
  const inSight = ref(true)
  return { useInSight: () => inSight }
})
const guest = isGuest as Ref<boolean>

/** A backend that answers when it is told to, in any order. */
function startLoader() {
  // One entry for each read, in the order they began, whoever started it: a reload after a change
  // of language takes an index too.
  const calls: { resolve: (found: string) => void; reject: (failure: Error) => void }[] = []
  const language = ref('en')
  const loader = effectScope().run(() =>
    useRecordLoader(
      () => new Promise<string>((resolve, reject) => calls.push({ resolve, reject })),
      { needs: 'user', reloadOn: [language] },
    ),
  )!
  return { ...loader, calls, language }
}

test('a late reply brings back neither an older language nor an older failure', async () => {
  const { record, loading, failed, load, calls, language } = startLoader()
  const first = load()
  language.value = 'ru'
  await nextTick()
  calls[1]!.resolve('Машина')
  await expect.poll(() => record.value).toBe('Машина')
  calls[0]!.resolve('Car')
  expect(await first).toBe(false)
  expect([record.value, loading.value, failed.value]).toEqual(['Машина', false, false])
})

test('a failed load shows nothing, a failed refresh leaves what is there', async () => {
  const { record, loading, failed, load, refresh, calls } = startLoader()
  const loaded = load()
  calls[0]!.resolve('Car')
  expect(await loaded).toBe(true)

  const refreshed = refresh()
  expect(loading.value).toBe(false)
  calls[1]!.reject(new ApiError(-1, ''))
  expect(await refreshed).toBe(false)
  expect([record.value, failed.value]).toEqual(['Car', false])

  const reloaded = load()
  calls[2]!.reject(new ApiError(-1, ''))
  expect(await reloaded).toBe(false)
  expect([record.value, loading.value, failed.value]).toEqual([undefined, false, true])

  const asked = load()
  // This failure is an answer: there is no such record. So the load counts as come through, with
  // neither a record nor a failure to show.
  calls[3]!.reject(new ApiError(65, 'Not found'))
  expect(await asked).toBe(true)
  expect([record.value, failed.value]).toEqual([undefined, false])
})

test('what the user may not see any more is gone, and there again once he may', async () => {
  const { record, failure, load, refresh, calls } = startLoader()
  void load()
  calls[0]!.resolve('Order')
  await expect.poll(() => record.value).toBe('Order')
  const refused = refresh()
  // Unlike the code -1 in the test before, a refusal takes the record away even on a refresh.
  calls[1]!.reject(new ApiError(403, 'No permission'))
  expect(await refused).toBe(false)
  expect([record.value, failure.value]).toEqual([undefined, expect.objectContaining({ code: 403 })])
  const granted = refresh()
  calls[2]!.resolve('Order')
  expect(await granted).toBe(true)
  expect([record.value, failure.value]).toEqual(['Order', undefined])
})

test('a refresh that found no network is tried again, and nothing else is', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const answers: (string | ApiError)[] = ['on sale', new ApiError(-1, ''), 'off sale']
  const read = vi.fn(async () => {
    const answer = answers.shift() ?? new ApiError(-1, '')
    if (answer instanceof ApiError) throw answer
    return answer
  })
  const { record, load, refresh, reload } = effectScope().run(() => useRecordLoader(read))!
  await load()
  await refresh()
  expect(record.value).toBe('on sale')
  await vi.advanceTimersByTimeAsync(2000)
  expect(record.value).toBe('off sale')

  // Three reads are done by now, and these make seven. Load comes last: had a failed refresh still
  // a try planned, the 100 s would bring an eighth.
  for (const run of [refresh, reload, refresh, load]) await run()
  await vi.advanceTimersByTimeAsync(100_000)
  expect(read).toHaveBeenCalledTimes(7)
})

test('a record in the old language comes in the new one, also when the user has pulled it in vain', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { record, load, reload, calls, language } = startLoader()
  void load()
  calls[0]!.resolve('Car')
  await vi.advanceTimersByTimeAsync(0)
  language.value = 'ru'
  await nextTick()
  void reload()
  // Two reads are pending, the one for the new language and the user's own reload. Both fail, yet
  // the new language is still owed, so a fourth read comes 2 s later, and none follows once it has
  // been answered.
  for (const call of calls.slice(1)) call.reject(new ApiError(-1, ''))
  await vi.advanceTimersByTimeAsync(2000)
  calls[3]!.resolve('Машина')
  await vi.advanceTimersByTimeAsync(100_000)
  expect([record.value, calls.length]).toEqual(['Машина', 4])
})

test('who reloads what is shown is told of a failure, and nobody else', async () => {
  const quiet: boolean[] = []
  const read = vi.fn(async () => {
    quiet.push(isBegunQuietly())
    // The first read succeeds so that there is something to keep: a failed reload leaves the
    // record, where a failed load would drop it.
    if (quiet.length > 1) throw new ApiError(-1, '')
    return 'Car'
  })
  const { record, failed, load, refresh, reload } = effectScope().run(() => useRecordLoader(read))!
  for (const run of [load, refresh, reload]) await run()
  expect(quiet).toEqual([false, true, false])
  expect([record.value, failed.value]).toEqual(['Car', false])
})

test('a change is not undone by what was asked for before it', async () => {
  const { record, load, refresh, update, calls } = startLoader()
  const loaded = load()
  calls[0]!.resolve('plain')
  await loaded

  const refreshed = refresh()
  update(() => 'starred')
  calls[1]!.resolve('plain')
  expect(await refreshed).toBe(false)
  expect(record.value).toBe('starred')
  // The test did not ask for this third read: the refresh that the change has overtaken is asked
  // for again.
  calls[2]!.resolve('starred and seen')
  await expect.poll(() => record.value).toBe('starred and seen')
})

test('another language is read behind what is shown, another user sees nothing of it', async () => {
  const { record, loading, load, calls, language } = startLoader()
  language.value = 'zh'
  await nextTick()
  expect(calls).toHaveLength(0)
  const loaded = load()
  calls[0]!.resolve('Car')
  await loaded
  language.value = 'ru'
  await nextTick()
  expect([record.value, loading.value]).toEqual(['Car', false])

  guest.value = true
  await nextTick()
  // This reply was asked for by the user who has left. It must not show, and a guest causes no
  // read, so the count stays at 2.
  calls[1]!.resolve('Машина')
  await nextTick()
  expect([record.value, loading.value, calls.length]).toEqual([undefined, true, 2])
  guest.value = false
  await nextTick()
  calls[2]!.resolve('Another car')
  await expect.poll(() => record.value).toBe('Another car')
})

test('what is written anew with the same value loads nothing', async () => {
  const language = shallowRef('en')
  const permissions = shallowRef(['publish'])
  const read = vi.fn(async () => 'shop')
  // The getter makes a string of the array: a new array with the same entry still gives 'publish',
  // while a second entry gives 'publish,edit'.
  const reloadOn = [language, () => permissions.value.join()]
  const { load } = effectScope().run(() => useRecordLoader(read, { reloadOn }))!
  await load()
  permissions.value = ['publish']
  await nextTick()
  expect(read).toHaveBeenCalledOnce()
  permissions.value = ['publish', 'edit']
  await nextTick()
  expect(read).toHaveBeenCalledTimes(2)
})

describe('a part that is read until there is an answer', () => {
  const NO_NETWORK = new ApiError(-1, '')
  // Shared by the tests of this block and stopped by the last one. A stopped scope runs nothing,
  // so that test has to stay last.
  const scope = effectScope()
  const inSight = useInSight() as Ref<boolean>

  function startPart(...failures: unknown[]) {
    vi.useFakeTimers()
    inSight.value = true
    guest.value = false
    /** When it was read, and whether the user would be told of a failure. */
    const reads: [number, 'told' | 'quiet'][] = []
    const start = Date.now()
    const read = async () => {
      reads.push([Date.now() - start, isBegunQuietly() ? 'quiet' : 'told'])
      // An undefined entry in the script, or its end, means success.
      const failure = failures.shift()
      if (failure) throw failure
      return 'brands'
    }
    const part = scope.run(() => useRecordLoader(read, { needs: 'user', untilAnswered: true }))!
    return { ...part, reads, times: () => reads.map(([time]) => time) }
  }
  const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)

  afterEach(() => vi.useRealTimers())

  test('stays loading and is read again ever later; only the first failure is told', async () => {
    // With the one before them these make six failures. The waits are 2, 4, 8, 16, 30 and 30 s,
    // which puts the seventh read, the one that succeeds, at 90 s.
    const busy = [50, 51, 429, 500, 503].map((code) => new ApiError(code, ''))
    const { record, loading, failed, load, reads } = startPart(NO_NETWORK, ...busy)
    await load()
    expect([loading.value, failed.value]).toEqual([true, false])
    await pass(89_999)
    expect([loading.value, record.value]).toEqual([true, undefined])
    await pass(1)
    expect([loading.value, record.value]).toEqual([false, 'brands'])
    await pass(100_000)
    expect(reads).toEqual([
      [0, 'told'],
      ...[2000, 6000, 14_000, 30_000, 60_000, 90_000].map((time) => [time, 'quiet']),
    ])
  })

  // These are not waited out: 430 ends it after one read, whereas 429 in the test above is tried
  // again.
  test.each([400, 401, 403, 430])('the code %i is an answer', async (code) => {
    const { loading, failed, load, times } = startPart(new ApiError(code, ''))
    await load()
    await pass(100_000)
    expect([loading.value, failed.value, times()]).toEqual([false, true, [0]])
  })

  test('waits for eyes, and is read at once for a pull or a new network, but not twice within 2 s', async () => {
    const { load, times } = startPart(...Array.from({ length: 5 }, () => NO_NETWORK))
    const returnNetwork = () => {
      noteRequest(false, 0)
      noteRequest(true, Infinity)
    }
    await load()
    await pass(500)
    await load()
    // Only 500 ms have passed since the read began, so neither the pull nor the network may start
    // another; the next try stays at 2000.
    returnNetwork()
    expect(times()).toEqual([0])
    await pass(1500)
    expect(times()).toEqual([0, 2000])
    await pass(3000)
    // The second failure put the next try at 6000. At 5000 the last one is 3 s old, so the
    // network's return may bring it forward.
    returnNetwork()
    await pass(0)
    expect(times()).toEqual([0, 2000, 5000])
    await pass(2500)
    await load()
    expect(times()).toEqual([0, 2000, 5000, 7500])
    inSight.value = false
    await pass(60_000)
    expect(times()).toHaveLength(4)
    // The try fell due out of sight and was held back. It begins within this assignment, without a
    // tick to wait for.
    inSight.value = true
    expect(times()).toHaveLength(5)
  })

  test('keeps what it shows when it is brought up to date in vain, and goes on until that is done', async () => {
    const { record, loading, load, refresh, times } = startPart(undefined, NO_NETWORK, NO_NETWORK)
    await load()
    await refresh()
    expect([record.value, loading.value]).toEqual(['brands', false])
    // This pull comes within 2 s of the failed refresh and reads nothing itself. The try at 2000
    // fails, the one at 6000 succeeds.
    await load()
    await pass(100_000)
    expect(times()).toEqual([0, 0, 2000, 6000])
    expect([record.value, loading.value]).toEqual(['brands', false])
  })

  test('ends with the session, and with its page', async () => {
    const { load, times } = startPart(NO_NETWORK, NO_NETWORK)
    await load()
    guest.value = true
    await pass(100_000)
    expect(times()).toEqual([0])
    guest.value = false
    // Signing in again reads at once, at 100 000 ms. That read fails too, and the try that would
    // follow it is what stopping the scope has to prevent.
    await pass(0)
    scope.stop()
    await pass(100_000)
    expect(times()).toEqual([0, 100_000])
  })
})
