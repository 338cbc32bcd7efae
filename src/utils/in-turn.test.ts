/*
 * Checks that inTurn keeps runs from overlapping and that callers who arrive during a run share
 * the one after it.
 */
import { expect, test } from 'vitest'
import { inTurn } from './in-turn'

test('who asks during a run shares the next one, also after a failure', async () => {
  const ends: ((failure?: Error) => void)[] = []
  const ask = inTurn(
    () =>
      new Promise<number>((resolve, reject) => {
        // A run's result is its index, which shows below who got which run.
        const run = ends.length
        ends.push((failure) => (failure ? reject(failure) : resolve(run)))
      }),
  )
  const first = ask()
  const [second, third] = [ask(), ask()]
  expect(ends).toHaveLength(1)
  ends[0]!(new Error('lost'))
  await expect(first).rejects.toThrow('lost')
  // The queued run starts in a promise callback after the rejection, hence the poll.
  await expect.poll(() => ends).toHaveLength(2)
  ends[1]!()
  expect(await Promise.all([second, third])).toEqual([1, 1])

  // Nothing is running or queued by now, so the task starts within the call itself.
  void ask()
  expect(ends).toHaveLength(3)
})

test('who asks as soon as a run ends does not start another one beside the next', async () => {
  let [runs, running, most] = [0, 0, 0]
  const ask = inTurn(async () => {
    runs++
    most = Math.max(most, ++running)
    await Promise.resolve()
    running--
  })
  // This callback was attached before the queued run's own, so it still finds that run waiting and
  // joins it: two runs for three calls.
  const again = ask().then(ask)
  await Promise.all([again, ask()])
  expect([runs, most]).toEqual([2, 1])
})
