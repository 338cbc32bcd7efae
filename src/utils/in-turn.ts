/**
 * Runs a task one run after the other. Whoever asks during a run gets the next one, which they share: its result is
 * never older than the question.
 */
export function inTurn<T>(task: () => Promise<T>): () => Promise<T> {
  let current: Promise<T> | undefined
  let next: Promise<T> | undefined

  function run(): Promise<T> {
    next = undefined
    const own = task().finally(() => {
      if (current === own) current = undefined
    })
    current = own
    return own
  }

  return () => next ?? (current ? (next = current.then(run, run)) : run())
}
