/** Gives the function that runs tasks, so many at once and the others in the order in which they came. */
export function createQueue(mostAtOnce: number) {
  let underWay = 0
  const waiting: (() => void)[] = []

  return async function inTurn<T>(task: () => Promise<T>): Promise<T> {
    if (underWay < mostAtOnce) underWay++
    else await new Promise<void>((start) => waiting.push(start))
    try {
      return await task()
    } finally {
      const startNext = waiting.shift()
      if (startNext) startNext()
      else underWay--
    }
  }
}
